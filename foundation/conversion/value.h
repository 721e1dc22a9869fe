/*
 * Holds one value out of a fixed set of types, so that functions can take and compare values whose
 * type is known only at run time. The constructor lets in what FitsInto allows and passes it
 * through Widened, which reduces the many C++ types to the few alternatives of the variant.
 * Readers then ask with Is or As for the widened type, not for the one that was passed.
 */
#pragma once

#include "engine/base/color.h"
#include "engine/enum_names.h"
#include "foundation/conversion/type_code.h"
#include "foundation/numeric/vectors.h"

#include <chrono>
#include <string>
#include <variant>
#include <vector>

namespace Kelvane {

using Date = std::chrono::local_seconds; // counted like engine::LocalTime()
using TimeSpan = std::chrono::seconds;

struct Color32 {
    uint8_t r = 0, g = 0, b = 0, a = 0;

    bool operator==(const Color32&) const = default;
};

// A value of any enumeration.
struct EnumValue {
    // Not owned. It takes part in the comparison, so equal numbers with different names are not
    // equal.
    const engine::EnumNames* names = nullptr;
    int64_t number = 0;

    bool operator==(const EnumValue&) const = default;
};

template <class T>
concept Text = std::convertible_to<const T&, std::string_view>;

template <class T, class Variant> inline constexpr bool k_isAlternative = false;
template <class T, class... All>
inline constexpr bool k_isAlternative<T, std::variant<All...>> = (std::same_as<T, All> || ...);

// Floating-point types pass only as alternatives of the variant, so a long double is refused at
// compile time.
template <class T, class Variant>
concept FitsInto = std::integral<T> || std::is_enum_v<T> || Text<T> || k_isAlternative<T, Variant>;

// Anything that ConvertUtil can turn into something else, or nothing. All of it converts to a Value
// by itself, so one function stands for a whole family of overloads.
struct Value {
    using List = std::vector<Value>;
    using Variant = std::variant<std::monostate, bool, char32_t, int64_t, uint64_t, float, double,
                                 std::string, Date, TimeSpan, EnumValue, Vector2, Vector3, Vector4,
                                 Quaternion, engine::Color, Color32, List>;

    Value() = default;
    template <FitsInto<Variant> T> Value(const T& value) : held(Widened(value)) {}

    bool IsNull() const { return Is<std::monostate>(); }
    template <class T> bool Is() const { return std::holds_alternative<T>(held); }
    // Null if another type is held: a Value made from an int answers to int64_t, not to int. The
    // pointer leads into held and ends with its content.
    template <class T> const T* As() const { return std::get_if<T>(&held); }
    bool operator==(const Value& other) const;

    Variant held;

private:
    template <class T> static auto Widened(const T& value) {
        // bool and the characters are integral as well, so they have to be tested before the
        // numbers. An int8_t of -5 becomes an int64_t, a uint8_t of 200 a uint64_t.
        if constexpr (std::same_as<T, bool>)
            return value;
        else if constexpr (std::same_as<T, char> || std::same_as<T, char32_t>)
            return char32_t(value);
        else if constexpr (std::integral<T>)
            return std::conditional_t<std::is_signed_v<T>, int64_t, uint64_t>(value);
        else if constexpr (std::is_enum_v<T>)
            return EnumValue{&engine::NamesOf<T>(), int64_t(value)};
        else if constexpr (Text<T>)
            return std::string(value);
        else
            return value;
    }
};

// Different alternatives are never equal: Value(1) holds an int64_t and Value(1u) a uint64_t.
inline bool Value::operator==(const Value& other) const { return held == other.held; }

} // namespace Kelvane
