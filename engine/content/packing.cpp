#include "engine/content/packing.h"

#include <algorithm>
#include <bit>
#include <stdexcept>
#include <utility>

namespace engine {

// ---- Pixels: some as they are, then some that have been there before, and so on

namespace {

struct Stretch {
    uint32_t fresh : 6;     // so many pixels follow this word
    uint32_t repeated : 10; // after them, so many are copied
    uint32_t back : 16;     // from so far back
};
constexpr uint32_t k_mostFresh = 63, k_mostRepeated = 1023, k_furthestBack = 65535;

// Knows where each pair of pixels was seen last.
class Repetitions {
public:
    explicit Repetitions(std::span<const uint32_t> pixels) : m_pixels(pixels) {}

    // Of what begins here; none is repeated when it is new.
    Stretch At(size_t at) {
        if (at + 1 >= m_pixels.size()) return {};
        const uint32_t pair = (m_pixels[at] * 0x9e3779b1 + m_pixels[at + 1]) * 0x85ebca6b;
        const size_t seen = std::exchange(m_lastSeen[pair >> (32 - k_bits)], at);

        Stretch longest{};
        for (size_t back : {size_t(1), m_lastBack, at - seen}) {
            if (back == 0 || back > at || back > k_furthestBack) continue;
            const size_t most = std::min<size_t>(k_mostRepeated, m_pixels.size() - at);
            uint32_t length = 0;
            while (length < most && m_pixels[at + length] == m_pixels[at + length - back]) length++;
            if (length > std::max(1u, longest.repeated)) longest = {0, length, uint32_t(back)};
        }
        if (longest.back > 1) m_lastBack = longest.back;
        return longest;
    }

private:
    static constexpr int k_bits = 14;

    std::span<const uint32_t> m_pixels;
    std::vector<size_t> m_lastSeen = std::vector<size_t>(1 << k_bits);
    size_t m_lastBack = 1; // mostly the row above
};

} // namespace

std::vector<uint32_t> PackPixels(std::span<const uint32_t> pixels) {
    std::vector<uint32_t> packed;
    Repetitions repetitions(pixels);
    for (size_t at = 0; at < pixels.size();) {
        const size_t head = packed.size();
        packed.emplace_back();
        uint32_t fresh = 0;
        Stretch stretch = repetitions.At(at);
        for (; stretch.repeated == 0 && fresh < k_mostFresh && at < pixels.size(); fresh++) {
            packed.push_back(pixels[at]);
            stretch = repetitions.At(++at);
        }
        stretch.fresh = fresh;
        packed[head] = std::bit_cast<uint32_t>(stretch);
        at += stretch.repeated;
    }
    return packed;
}

void UnpackPixels(std::span<const uint32_t> packed, std::span<uint32_t> pixels) {
    for (size_t at = 0; at < pixels.size();) {
        const auto stretch = packed.empty() ? Stretch{} : std::bit_cast<Stretch>(packed[0]);
        const size_t fresh = stretch.fresh, end = at + fresh + stretch.repeated;
        if (fresh >= packed.size() || stretch.back > at + fresh || end > pixels.size())
            throw std::runtime_error("its packed pixels are damaged");
        for (uint32_t pixel : packed.subspan(1, fresh)) pixels[at++] = pixel;
        for (; at < end; at++) pixels[at] = pixels[at - stretch.back];
        packed = packed.subspan(1 + fresh);
    }
}

// ---- Sound: each block tells how wide its steps are, then how many lead from value to value

static constexpr size_t k_valuesInBlock = 64;

// The value of the same channel a moment earlier.
static int Before(std::span<const int16_t> values, size_t at, int channels) {
    return at < size_t(channels) ? 0 : values[at - size_t(channels)];
}

static int16_t Stepped(int from, int steps, int power) {
    return int16_t(std::clamp(from + (steps << (power & 15)), INT16_MIN, INT16_MAX));
}

std::vector<int8_t> PackSound(std::span<const int16_t> values, int channels) {
    std::vector<int8_t> packed;
    std::vector<int16_t> heard(values.size()); // steps start from these, or errors would add up
    for (size_t begin = 0; begin < values.size(); begin += k_valuesInBlock) {
        const size_t end = std::min(begin + k_valuesInBlock, values.size());
        int widest = 0;
        for (size_t i = begin; i < end; i++)
            widest = std::max(widest, std::abs(values[i] - Before(values, i, channels)));
        const int power = int(std::bit_width(unsigned(widest / INT8_MAX)));
        packed.push_back(int8_t(power));

        for (size_t i = begin; i < end; i++) {
            const int from = Before(heard, i, channels);
            const int rounded = (values[i] - from + (1 << power) / 2) >> power;
            packed.push_back(int8_t(std::clamp(rounded, INT8_MIN, INT8_MAX)));
            heard[i] = Stepped(from, packed.back(), power);
        }
    }
    return packed;
}

std::vector<int16_t> UnpackSound(std::span<const int8_t> packed, int channels) {
    std::vector<int16_t> values;
    values.reserve(packed.size());
    for (size_t begin = 0; begin < packed.size(); begin += 1 + k_valuesInBlock) {
        const size_t end = std::min(begin + 1 + k_valuesInBlock, packed.size());
        for (size_t i = begin + 1; i < end; i++)
            values.push_back(
                Stepped(Before(values, values.size(), channels), packed[i], packed[begin]));
    }
    return values;
}

} // namespace engine
