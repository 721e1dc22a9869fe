#pragma once

#include <algorithm>
#include <array>
#include <bit>

namespace engine {

// Any animated value as plain numbers: a float, a vector, a color.
using Numbers = std::array<float, 4>;

template <class V> using PartsOf = std::array<float, sizeof(V) / sizeof(float)>;

template <class V> Numbers ToNumbers(const V& value) {
    Numbers numbers{};
    std::ranges::copy(std::bit_cast<PartsOf<V>>(value), numbers.begin());
    return numbers;
}

template <class V> V FromNumbers(const Numbers& numbers) {
    PartsOf<V> parts;
    std::copy_n(numbers.begin(), parts.size(), parts.begin());
    return std::bit_cast<V>(parts);
}

// The end is met exactly.
inline Numbers Blend(const Numbers& from, const Numbers& to, float amount) {
    if (amount == 1) return to;
    Numbers blend;
    for (size_t i = 0; i < blend.size(); i++) blend[i] = from[i] + (to[i] - from[i]) * amount;
    return blend;
}

} // namespace engine
