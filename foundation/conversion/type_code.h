#pragma once

#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>

namespace Kelvane {

// The plain types, for whoever learns at run time which one is meant.
enum class TypeCode {
    Empty,
    Object, // any other
    Boolean,
    Char,
    SByte,
    Byte,
    Int16,
    UInt16,
    Int32,
    UInt32,
    Int64,
    UInt64,
    Single,
    Double,
    Decimal, // a double, too
    DateTime,
    String
};

constexpr bool IsWhole(TypeCode code) {
    return code >= TypeCode::SByte && code <= TypeCode::UInt64;
}

// Calls the function with a zero of the whole type that the code names.
auto WithWholeType(TypeCode code, auto call) {
    if (code == TypeCode::SByte) return call(int8_t());
    if (code == TypeCode::Byte) return call(uint8_t());
    if (code == TypeCode::Int16) return call(int16_t());
    if (code == TypeCode::UInt16) return call(uint16_t());
    if (code == TypeCode::Int32) return call(int32_t());
    if (code == TypeCode::UInt32) return call(uint32_t());
    return code == TypeCode::Int64 ? call(int64_t()) : call(uint64_t());
}

// Whether a whole number lies within the range of that type.
template <std::integral T> bool Holds(double whole) {
    using Limits = std::numeric_limits<T>;
    return whole >= double(Limits::min()) && whole < std::ldexp(1.0, Limits::digits);
}

} // namespace Kelvane
