#pragma once

#include "engine/class_info.h"
#include "foundation/conversion/type_code.h"

#include <algorithm>
#include <array>
#include <bit>
#include <span>
#include <stdexcept>

namespace Kelvane::Core {

using Bytes = std::span<const uint8_t>;

template <class T>
concept Arithmetic = std::is_arithmetic_v<T>;

// A number of a class of its own. One that is to be made by its ClassInfo names this as its base in
// its field list.
class INumeric {
public:
    static void Describe(engine::Fields<INumeric>&) {}

    virtual ~INumeric() = default;
    virtual std::vector<uint8_t> ToByteArray() const = 0;
    virtual void FromByteArray(Bytes arr) = 0;
    virtual TypeCode GetUnderlyingTypeCode() const = 0;
    virtual void FromLong(int64_t value) = 0;
    virtual void FromDouble(double value) = 0;
};

// Numbers as bytes, the most significant one first.
namespace Numerics {

static_assert(std::endian::native == std::endian::little);

template <Arithmetic T> std::vector<uint8_t> GetBytes(T value) {
    const auto bytes = std::bit_cast<std::array<uint8_t, sizeof(T)>>(value);
    return {bytes.rbegin(), bytes.rend()};
}

// Of more bytes than it needs it takes the last ones.
template <class T> T FromBytes(Bytes arr) {
    std::array<uint8_t, sizeof(T)> bytes;
    if (arr.size() < bytes.size()) throw std::out_of_range("too few bytes for that number");
    std::ranges::reverse_copy(arr.last(bytes.size()), bytes.begin());
    return std::bit_cast<T>(bytes);
}

inline float ToSingle(Bytes arr) { return FromBytes<float>(arr); }
inline double ToDouble(Bytes arr) { return FromBytes<double>(arr); }
inline int16_t ToInt16(Bytes arr) { return FromBytes<int16_t>(arr); }
inline int32_t ToInt32(Bytes arr) { return FromBytes<int32_t>(arr); }
inline int64_t ToInt64(Bytes arr) { return FromBytes<int64_t>(arr); }
inline uint16_t ToUInt16(Bytes arr) { return FromBytes<uint16_t>(arr); }
inline uint32_t ToUInt32(Bytes arr) { return FromBytes<uint32_t>(arr); }
inline uint64_t ToUInt64(Bytes arr) { return FromBytes<uint64_t>(arr); }

namespace detail {

inline void Fill(INumeric& numeric, Bytes data) { numeric.FromByteArray(data); }
void Fill(INumeric& numeric, std::integral auto data) { numeric.FromLong(int64_t(data)); }
void Fill(INumeric& numeric, std::floating_point auto data) { numeric.FromDouble(double(data)); }

std::unique_ptr<INumeric> Construct(const engine::ClassInfo* tp);

} // namespace detail

// From bytes, a whole number or a floating one.
template <std::derived_from<INumeric> T> T CreateNumeric(const auto& data) {
    T numeric;
    detail::Fill(numeric, data);
    return numeric;
}

std::unique_ptr<INumeric> CreateNumeric(const engine::ClassInfo* tp, const auto& data) {
    auto numeric = detail::Construct(tp);
    detail::Fill(*numeric, data);
    return numeric;
}

} // namespace Numerics
} // namespace Kelvane::Core

namespace Kelvane {
using namespace Core;
}
