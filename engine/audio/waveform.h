/*
 * Defines stereo sound as a row of left and right samples, with the arithmetic that mixing needs.
 */
#pragma once

#include <vector>

namespace engine {

inline constexpr int k_sampleRate = 44100;

struct StereoSample {
    float left = 0;
    float right = 0;

    constexpr StereoSample& operator+=(StereoSample s) {
        return *this = {left + s.left, right + s.right};
    }
};
constexpr StereoSample operator+(StereoSample a, StereoSample b) { return a += b; }
constexpr StereoSample operator*(StereoSample s, float f) { return {s.left * f, s.right * f}; }
// Side by side, so a pair of gains can pan a sample.
constexpr StereoSample operator*(StereoSample s, StereoSample t) {
    return {s.left * t.left, s.right * t.right};
}

using Waveform = std::vector<StereoSample>;

} // namespace engine
