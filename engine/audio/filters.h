#pragma once

#include "engine/audio/waveform.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace engine {

inline float FromDecibels(float db) { return std::pow(10.0f, db / 20); }

// Low- and high-pass at once, 12 dB an octave. The cut-off may move while it works.
class Filter {
public:
    // Less damping lets the cut-off itself ring.
    void SetCutoff(float hertz, float damping = 1.41f) {
        const float g = std::tan(std::numbers::pi_v<float> *
                                 std::clamp(hertz, 10.0f, 0.45f * k_sampleRate) / k_sampleRate);
        m_damping = damping;
        m_a1 = 1 / (1 + g * (g + damping));
        m_a2 = g * m_a1;
        m_a3 = g * m_a2;
    }

    float LowPass(float in) {
        Step(in);
        return m_low;
    }
    float HighPass(float in) {
        Step(in);
        return in - m_damping * m_band - m_low;
    }

private:
    void Step(float in) {
        const float v = in - m_state2;
        m_band = m_a1 * m_state1 + m_a2 * v;
        m_low = m_state2 + m_a2 * m_state1 + m_a3 * v;
        m_state1 = 2 * m_band - m_state1;
        m_state2 = 2 * m_low - m_state2;
    }

    float m_damping = 1;
    float m_a1 = 1, m_a2 = 0, m_a3 = 0;
    float m_state1 = 0, m_state2 = 0;
    float m_band = 0, m_low = 0;
};

struct StereoFilter {
    Filter left, right;

    void SetCutoff(float hertz, float damping = 1.41f) {
        left.SetCutoff(hertz, damping);
        right.SetCutoff(hertz, damping);
    }
    StereoSample LowPass(StereoSample s) { return {left.LowPass(s.left), right.LowPass(s.right)}; }
    StereoSample HighPass(StereoSample s) {
        return {left.HighPass(s.left), right.HighPass(s.right)};
    }
};

// A room: eight ways of different lengths that feed each other and grow dull.
class Reverb {
public:
    // The time in which it dies away by 60 dB.
    explicit Reverb(float seconds = 1.4f);

    StereoSample Next(StereoSample in); // the room alone, without what it was given

private:
    struct Way {
        std::vector<float> line;
        size_t at = 0;
        float feedback = 0;
        float dull = 0;
    };
    std::array<Way, 8> m_ways;
};

// Repeats that change sides.
class Echo {
public:
    Echo(float seconds, float feedback);

    StereoSample Next(StereoSample in); // the repeats alone

private:
    Waveform m_line;
    size_t m_at = 0;
    float m_feedback;
};

// Holds a mix below a ceiling: turns it down at once where it is too loud, and back up slowly.
class Limiter {
public:
    StereoSample Next(StereoSample in) {
        const float peak = std::max(std::abs(in.left), std::abs(in.right));
        m_peak = std::max(peak, m_peak * k_release);
        return m_peak > k_ceiling ? in * (k_ceiling / m_peak) : in;
    }

private:
    static constexpr float k_ceiling = 0.89f;   // -1 dB
    static constexpr float k_release = 0.9998f; // back by 20 dB in a quarter of a second
    float m_peak = 0;
};

} // namespace engine
