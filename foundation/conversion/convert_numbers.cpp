#include "foundation/conversion/convert_util.h"

#include "foundation/text/string_util.h"

#include <charconv>
#include <utility>

namespace Kelvane::Utility::ConvertUtil {

// ---- Numbers in texts

// All of the text, or nothing.
template <class Number, class Form>
static std::optional<Number> Read(std::string_view text, Form form) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, form);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

static size_t LengthOfHexPrefix(std::string_view text) {
    for (const std::string_view prefix : {"#", "0x", "&H"})
        if (StringUtil::StartsWith(text, prefix, true)) return prefix.size();
    return 0;
}

// Whole numbers stay whole: a double would lose the last digits of a long one.
static Value ReadHexadecimal(std::string_view digits, bool isNegative) {
    const size_t point = std::min(digits.find('.'), digits.size());
    const auto whole = Read<uint64_t>(digits.substr(0, point), 16);
    if (!whole) return {};
    if (point == digits.size() && !isNegative) return *whole;

    // "1F.8" gives 31 + 8 / 16 = 31.5. A negative number without a point comes here as well, with
    // "0" for its places, and leaves as a double.
    const std::string_view places = point < digits.size() ? digits.substr(point + 1) : "0";
    const auto fraction = Read<uint64_t>(places, 16);
    if (!fraction) return {};
    const double amount = double(*whole) + double(*fraction) / std::pow(16, places.size());
    return isNegative ? -amount : amount;
}

// Null when it is none.
static Value ReadNumber(std::string_view text, NumberStyles style) {
    text = StringUtil::Trim(text);
    if (style == NumberStyles::HexNumber) return ReadHexadecimal(text, false);

    const bool isNegative = text.starts_with('-');
    const std::string_view amount = text.substr(isNegative || text.starts_with('+'));
    // Unsigned first, so that numbers up to 2^64 - 1 fit. from_chars takes no plus, so "+5" is
    // read from amount, as "5"; "-5" goes on to the signed reading, which needs its sign.
    if (const auto whole = Read<uint64_t>(amount, 10); whole && !isNegative) return *whole;
    if (const auto whole = Read<int64_t>(text, 10)) return *whole;
    if (style == NumberStyles::Integer || text.empty()) return {};

    if (const size_t prefix = LengthOfHexPrefix(amount))
        return ReadHexadecimal(amount.substr(prefix), isNegative);
    try {
        return StringExtensions::ToDouble(text);
    } catch (const std::logic_error&) {
        return {};
    }
}

// ---- Numbers in everything else

static uint32_t Packed(Color32 color) {
    // The alpha is widened before the shift, since 255 << 24 would overflow an int.
    return uint32_t(color.a) << 24 | uint32_t(color.r << 16 | color.g << 8 | color.b);
}

static bool IsColor(const Value& value) { return value.Is<engine::Color>() || value.Is<Color32>(); }

// An int64_t, an uint64_t or a double; null when there is no number in it.
static Value NumberIn(const Value& value, NumberStyles style) {
    if (IsColor(value)) return Packed(ToColor32(value));
    return std::visit(
        [&]<class T>(const T& held) -> Value {
            if constexpr (std::floating_point<T>)
                return double(held);
            else if constexpr (std::integral<T>)
                return +held; // a truth or a character turns into its number
            else if constexpr (Text<T>)
                return ReadNumber(held, style);
            else if constexpr (requires { held.number; })
                return held.number;
            else if constexpr (requires { held.x; })
                return double(held.x);
            else
                return {};
        },
        value.held);
}

double ToDouble(const Value& value, NumberStyles style) {
    const Value number = NumberIn(value, style);
    if (const auto* whole = number.As<int64_t>()) return double(*whole);
    if (const auto* whole = number.As<uint64_t>()) return double(*whole);
    // Relies on NumberIn giving no fourth type: As would find no double, and this would
    // dereference null.
    return number.IsNull() ? 0 : *number.As<double>();
}

std::optional<Value> TryToWhole(const Value& value, TypeCode code, NumberStyles style) {
    const Value number = NumberIn(value, style);
    if (number.IsNull()) return std::nullopt;
    return WithWholeType(code, [&]<class T>(T) -> std::optional<Value> {
        const auto ifInRange = [](auto whole) {
            return std::in_range<T>(whole) ? std::optional<Value>(T(whole)) : std::nullopt;
        };
        if (const auto* whole = number.As<int64_t>()) return ifInRange(*whole);
        // A colour's number is a bit pattern: opaque white, 0xFFFFFFFF, becomes -1 as an int32_t,
        // while the same number from a text is out of range and gives nothing.
        if (const auto* whole = number.As<uint64_t>())
            return IsColor(value) && sizeof(T) == 4 ? T(*whole) : ifInRange(*whole); // its bits
        // In the default rounding mode 2.5 gives 2 and 3.5 gives 4. The range is checked before
        // the cast, because casting a double that doesn't fit is undefined.
        const double rounded = std::nearbyint(ToDouble(number));
        return Holds<T>(rounded) ? std::optional<Value>(T(rounded)) : std::nullopt;
    });
}

std::unique_ptr<INumeric> ToNumeric(const engine::ClassInfo* tp, const Value& value) {
    // An int64_t is passed on whole; everything else goes through a double, which is exact for
    // whole numbers up to 2^53.
    if (const auto* whole = value.As<int64_t>()) return Numerics::CreateNumeric(tp, *whole);
    return Numerics::CreateNumeric(tp, ToDouble(value));
}

std::vector<uint8_t> ToByteArray(const std::vector<bool>& bits) {
    // Ten bits need (10 + 7) / 8 = 2 bytes, and bit 9 lands in bit 1 of the second. The bytes
    // start as zero, so unused high bits stay 0.
    std::vector<uint8_t> bytes((bits.size() + 7) / 8);
    for (size_t i = 0; i < bits.size(); i++) bytes[i / 8] |= uint8_t(bits[i] << i % 8);
    return bytes;
}

// ---- Questions

bool IsHex(std::string_view value) {
    value.remove_prefix(std::min(value.find_first_not_of(" +-"), value.size()));
    return value.size() >= 2 && LengthOfHexPrefix(value) > 0;
}

// Objects must be turned away before IsHex sees their text: a Color32 writes itself as
// "#RRGGBBAA", which would pass for a number. Null counts as blank, like an empty text.
bool IsNumeric(const Value& value, NumberStyles style, bool bBlankIsZero) {
    if (ValueIsNumericType(value)) return true;
    const std::string text = ToString(value);
    if (text.empty()) return bBlankIsZero;
    if (TypeCodeOf(value) == TypeCode::Object) return false; // the vector "1,2" is not twelve
    return IsHex(StringUtil::Trim(text)) || !ReadNumber(text, style).IsNull();
}

bool IsInteger(const Value& value) {
    return IsNumeric(value) && std::fmod(ToDouble(value), 1) == 0;
}

// ---- Enumerators

std::optional<EnumValue> TryToEnum(const engine::EnumNames& enumType, const Value& value) {
    // A number is rounded first, so 1.6 looks for 2; what gives no int64_t is looked up by name.
    // The result keeps the address of enumType, which must outlive it.
    const auto number = IsNumeric(value) ? TryToWhole(value, TypeCode::Int64) : std::nullopt;
    const auto* entry = number ? enumType.Find(ToLong(*number)) : enumType.Find(ToString(value));
    if (!entry) return std::nullopt;
    return EnumValue{&enumType, entry->value};
}

EnumValue ToEnumOfType(const engine::EnumNames& enumType, const Value& value) {
    // Taking the front as the least relies on the entries being sorted by value.
    const int64_t least = enumType.entries.empty() ? 0 : enumType.entries.front().value;
    return TryToEnum(enumType, value).value_or(EnumValue{&enumType, least});
}

} // namespace Kelvane::Utility::ConvertUtil
