#pragma once

#include "foundation/conversion/value.h"
#include "foundation/numeric/numerics.h"

#include <optional>

// Turns any value into any other, as well as it can: what makes no sense or doesn't fit gives zero.
// For the cells of tables, where that is to be noticed, there are the StringExtensions.
namespace Kelvane::Utility::ConvertUtil {

// ---- Questions

// How a text may write a number. Any: "-1,000.5e3", and "0x1F", "#1F" or "&H1F.8" too.
enum class NumberStyles { Any, Integer, HexNumber /* without a prefix */ };

TypeCode TypeCodeOf(const Value& value); // a Value holds all whole numbers in 64 bits
constexpr bool IsNumericType(TypeCode code) {
    return code >= TypeCode::SByte && code <= TypeCode::Decimal;
}
constexpr bool IsSupportedType(TypeCode code) { return code > TypeCode::Object; } // by ToPrim
inline bool ValueIsNumericType(const Value& value) { return IsNumericType(TypeCodeOf(value)); }

bool IsHex(std::string_view value); // by its prefix alone
bool IsNumeric(const Value& value, NumberStyles style = {}, bool bBlankIsZero = false);
bool IsInteger(const Value& value);

// ---- Numbers. A vector counts as its x, a colour as 0xAARRGGBB.

double ToDouble(const Value& value, NumberStyles style = {});
inline double ToDecimal(const Value& value) { return ToDouble(value); }
inline float ToSingle(const Value& value) { return float(ToDouble(value)); }

// Rounded half to even. Absent when there is no number in it, or the type is too small.
std::optional<Value> TryToWhole(const Value& value, TypeCode code, NumberStyles style = {});

namespace detail {

template <std::integral T> constexpr TypeCode CodeOfWhole() {
    return TypeCode(int(TypeCode::SByte) + 2 * std::countr_zero(sizeof(T)) + std::is_unsigned_v<T>);
}

} // namespace detail

template <std::integral T> T ToWhole(const Value& value, NumberStyles style = {}) {
    using Wide = std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t>;
    const auto whole = TryToWhole(value, detail::CodeOfWhole<T>(), style);
    return whole ? T(*whole->template As<Wide>()) : 0;
}

inline int8_t ToSByte(const Value& v, NumberStyles s = {}) { return ToWhole<int8_t>(v, s); }
inline uint8_t ToByte(const Value& v, NumberStyles s = {}) { return ToWhole<uint8_t>(v, s); }
inline int16_t ToShort(const Value& v, NumberStyles s = {}) { return ToWhole<int16_t>(v, s); }
inline uint16_t ToUShort(const Value& v, NumberStyles s = {}) { return ToWhole<uint16_t>(v, s); }
inline int32_t ToInt(const Value& v, NumberStyles s = {}) { return ToWhole<int32_t>(v, s); }
inline uint32_t ToUInt(const Value& v, NumberStyles s = {}) { return ToWhole<uint32_t>(v, s); }
inline int64_t ToLong(const Value& v, NumberStyles s = {}) { return ToWhole<int64_t>(v, s); }
inline uint64_t ToULong(const Value& v, NumberStyles s = {}) { return ToWhole<uint64_t>(v, s); }

std::unique_ptr<INumeric> ToNumeric(const engine::ClassInfo* tp, const Value& value);
template <std::derived_from<INumeric> T> T ToNumeric(const Value& value) {
    return Numerics::CreateNumeric<T>(ToDouble(value));
}

std::vector<uint8_t> ToByteArray(const std::vector<bool>& bits); // the first one is the lowest

// ---- Truth

// Every text is true, "no" as well, but for "", "false", "0" and "off"...
bool IsTrueText(std::string_view text);
bool ToBool(const Text auto& text) { return IsTrueText(text); }
// ... while of the texts that come as a Value only "true" is.
bool ToBool(const Value& value);
bool ToBoolInverse(const auto& value) { return !ToBool(value); }

// ---- Texts: "True", "1.5", "1,2,3" for a vector, "2026-01-31 18:00:00", "1.02:30:00" for a span

std::string ToString(const Value& value);
std::string ToString(bool value, std::string_view sFormat); // "yes;no"
inline std::string Stringify(const Value& value) { return ToString(value); }
char32_t ToChar(const Value& value); // the first one of a text, or the one with that code

// ---- Vectors, rotations and colours, also from texts such as "1,2,3" and "#FFD84A"
// Missing components are 0, but a colour is opaque. One number stands for all components of a
// vector, and for a colour as 0xAARRGGBB. Two or three components turn by Euler angles.

Vector4 ToVector4(const Value& value);
Vector3 ToVector3(const Value& value);
inline Vector2 ToVector2(const Value& value) { return ToVector3(value).XY(); }
Quaternion ToQuaternion(const Value& value);
engine::Color ToColor(const Value& value);
Color32 ToColor32(const Value& value);

// ---- Dates and times. Numbers are seconds; of a date, ToTime takes the time of day.

Date ToDate(const Value& value);
Date ToDate(const Value& day, const Value& secondsIntoDay);
TimeSpan ToTime(const Value& value);

int TimeOfDayToSeconds(const Value& value);
inline double TimeOfDayToMinutes(const Value& value) { return TimeOfDayToSeconds(value) / 60.0; }
inline double TimeOfDayToHours(const Value& value) { return TimeOfDayToSeconds(value) / 3600.0; }

// ---- Enumerators, by name or number

std::optional<EnumValue> TryToEnum(const engine::EnumNames& enumType, const Value& value);
EnumValue ToEnumOfType(const engine::EnumNames& enumType, const Value& value); // or the least one

template <class E> std::optional<E> TryToEnum(const Value& value) {
    const auto found = TryToEnum(engine::NamesOf<E>(), value);
    return found ? std::optional(E(found->number)) : std::nullopt;
}
template <class E> E ToEnum(const Value& value) {
    return E(ToEnumOfType(engine::NamesOf<E>(), value).number);
}

// ---- Whichever of the above the type asks for

// Absent for a code that is not supported, and for what is no number where one is wanted.
std::optional<Value> TryToPrim(const Value& value, TypeCode code);
Value ToPrim(const Value& value, TypeCode code);

template <class T> T ToPrim(const Value& value) {
    using std::same_as;
    // clang-format off
    if constexpr (same_as<T, bool>)                    return ToBool(value);
    else if constexpr (same_as<T, char32_t>)           return ToChar(value);
    else if constexpr (std::integral<T>)               return ToWhole<T>(value);
    else if constexpr (std::floating_point<T>)         return T(ToDouble(value));
    else if constexpr (std::is_enum_v<T>)              return ToEnum<T>(value);
    else if constexpr (same_as<T, Date>)               return ToDate(value);
    else if constexpr (same_as<T, TimeSpan>)           return ToTime(value);
    else if constexpr (same_as<T, Vector2>)            return ToVector2(value);
    else if constexpr (same_as<T, Vector3>)            return ToVector3(value);
    else if constexpr (same_as<T, Vector4>)            return ToVector4(value);
    else if constexpr (same_as<T, Quaternion>)         return ToQuaternion(value);
    else if constexpr (same_as<T, engine::Color>)      return ToColor(value);
    else if constexpr (same_as<T, Color32>)            return ToColor32(value);
    else if constexpr (std::derived_from<T, INumeric>) return ToNumeric<T>(value);
    else                                               return ToString(value);
    // clang-format on
}

} // namespace Kelvane::Utility::ConvertUtil

namespace Kelvane {
using namespace Utility;
}
