/*
 * Runs reverb and echo one sample at a time over circular delay lines. Each call reads the oldest
 * value at the current place before overwriting it, so a line's length is its delay.
 */
#include "engine/audio/filters.h"

namespace engine {

Reverb::Reverb(float seconds) {
    static constexpr int k_lengths[] = {1117, 1327, 1523, 1741, 1949, 2203, 2411, 2677}; // primes
    for (size_t i = 0; i < m_ways.size(); i++) {
        m_ways[i].line.resize(size_t(k_lengths[i]));
        // Each pass loses the share of 60 dB that its length takes of the whole time, so long and
        // short ways die away together.
        m_ways[i].feedback = FromDecibels(-60 * float(k_lengths[i]) / k_sampleRate / seconds);
    }
}

StereoSample Reverb::Next(StereoSample in) {
    std::array<float, 8> heard;
    float sum = 0;
    for (size_t i = 0; i < 8; i++) {
        Way& way = m_ways[i];
        way.dull += 0.55f * (way.line[way.at] - way.dull);
        heard[i] = way.dull * way.feedback;
        sum += heard[i];
    }
    // Each way leads on into all others, mirrored at the plane of their common sum: nothing is
    // lost.
    for (size_t i = 0; i < 8; i++) {
        Way& way = m_ways[i];
        // The sum must be complete before any way is written. A lone 1 goes back as 0.75 to its
        // own way and -0.25 to the seven others, whose squares again add up to 1.
        way.line[way.at] = (i % 2 ? in.right : in.left) + heard[i] - sum / 4;
        way.at = way.at + 1 < way.line.size() ? way.at + 1 : 0;
    }
    return {0.35f * (heard[0] - heard[2] + heard[4] - heard[6]),
            0.35f * (heard[1] - heard[3] + heard[5] - heard[7])};
}

Echo::Echo(float seconds, float feedback)
    : m_line(std::max(size_t(seconds * k_sampleRate), size_t(1))), m_feedback(feedback) {}

StereoSample Echo::Next(StereoSample in) {
    const StereoSample repeat = m_line[m_at] * m_feedback;
    // Sides cross on being stored, so each further repeat changes sides again.
    m_line[m_at] = {in.left + repeat.right, in.right + repeat.left};
    m_at = m_at + 1 < m_line.size() ? m_at + 1 : 0;
    return repeat;
}

} // namespace engine
