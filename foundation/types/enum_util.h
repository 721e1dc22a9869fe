#pragma once

#include "foundation/conversion/value.h"

#include <algorithm>
#include <bit>
#include <stdexcept>

namespace Kelvane {

// Marks something as belonging to the groups of one bit.
struct BitFlagAttribute {
    int BitFlag = 0;

    constexpr bool IsInGroup(int bitFlags) const { return BitFlag & bitFlags; }
};

// Enumerations as sets of flags and as words. They are known from engine::NamesOf, so one with
// members below 0 or above 127 needs a k_enumRange.
namespace Utility::EnumUtil {

template <class E>
concept Enum = std::is_enum_v<E>;

// ---- As numbers

template <Enum E> constexpr auto ToEnumsNumericType(E e) { return std::underlying_type_t<E>(e); }
// Its low bits; null for a type that isn't whole.
Value ToEnumsNumericType(uint64_t v, TypeCode code);

// The exact name of a member, or its number in whatever form.
bool EnumValueIsDefined(const Value& value, const engine::EnumNames& enumType);
template <Enum E> bool EnumValueIsDefined(const Value& value) {
    return EnumValueIsDefined(value, engine::NamesOf<E>());
}

// ---- As flags, which are given as members or as bits

template <Enum E> constexpr bool HasFlag(E e, auto flags) {
    return (uint64_t(e) & uint64_t(flags)) == uint64_t(flags);
}
template <Enum E> constexpr bool HasAnyFlag(E e, auto flags) {
    return uint64_t(e) & uint64_t(flags);
}

template <Enum E> constexpr E AddFlag(E e, E flags) { return E(uint64_t(e) | uint64_t(flags)); }
template <Enum E> constexpr E RedactFlag(E e, E flags) { return E(uint64_t(e) & ~uint64_t(flags)); }
template <Enum E> constexpr E SetFlag(E e, E flags, bool isSet) {
    return isSet ? AddFlag(e, flags) : RedactFlag(e, flags);
}

// The members that are a single bit, the lowest first.
template <Enum E> std::vector<E> GetUniqueEnumFlags() {
    using Bits = std::make_unsigned_t<E>;
    std::vector<E> flags;
    for (const auto& [name, value] : engine::NamesOf<E>().entries)
        if (std::has_single_bit(Bits(value))) flags.push_back(E(value));
    std::ranges::sort(flags, {}, [](E flag) { return Bits(flag); }); // the sign bit is the highest
    return flags;
}

// Those of them that are set.
template <Enum E> std::vector<E> EnumerateFlags(E e) {
    for (const auto& [name, value] : engine::NamesOf<E>().entries)
        if (value < 0)
            throw std::overflow_error(std::string(name) + " is negative, and so no flag");
    std::vector<E> flags = GetUniqueEnumFlags<E>();
    std::erase_if(flags, [e](E flag) { return !HasFlag(e, flag); });
    return flags;
}

// ---- As words: "Space Station"

std::vector<std::string> GetFriendlyNames(const engine::EnumNames& enumType); // by value
std::string GetFriendlyName(const Value& value); // throws for one that is no member

} // namespace Utility::EnumUtil

using namespace Utility;

} // namespace Kelvane
