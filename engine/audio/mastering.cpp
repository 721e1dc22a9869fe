/*
 * Measures a finished sound, scales it to a wanted loudness and turns it into 16-bit values.
 * SetLoudness takes its gain from LoudestMoment, then bends whatever the gain pushes too high.
 */
#include "engine/audio/mastering.h"

namespace engine {

float LoudestMoment(const Waveform& sound, float seconds) {
    // The added 1 keeps the step above zero, without which the loop would never end.
    const size_t half = std::min(size_t(seconds * k_sampleRate), sound.size()) / 2 + 1;
    // The tiny start value keeps the level above zero, as SetLoudness divides by it even for
    // silence.
    float loudest = 1e-9f, before = 0;
    for (size_t begin = 0; begin < sound.size(); begin += half) {
        float power = 0;
        for (size_t i = begin; i < std::min(begin + half, sound.size()); i++)
            power += sound[i].left * sound[i].left + sound[i].right * sound[i].right;
        // Windows overlap by half, so a loud moment across a border still counts in full.
        loudest = std::max(loudest, before + power);
        before = power;
    }
    return std::sqrt(loudest / float(4 * half)); // two halves of two channels
}

void SetLoudness(Waveform& sound, float decibels, float momentSeconds) {
    const float gain = FromDecibels(decibels) / LoudestMoment(sound, momentSeconds);
    const auto roundOff = [](float level) {
        // Levels up to 0.6 pass unchanged. A 1.0 lies 0.4 above and becomes 0.6 + 0.29 * tanh(0.4
        // / 0.29), about 0.855; nothing gets beyond 0.89.
        static constexpr float k_knee = 0.6f, k_most = 0.89f;
        const float above = std::abs(level) - k_knee;
        if (above <= 0) return level;
        constexpr float room = k_most - k_knee;
        return std::copysign(k_knee + room * std::tanh(above / room), level);
    };
    for (StereoSample& sample : sound)
        sample = {roundOff(sample.left * gain), roundOff(sample.right * gain)};
}

Samples ToSamples(const Waveform& sound, int channels) {
    const auto whole = [](float level) {
        // Clamping comes first, since a larger value would not fit into 16 bits.
        return int16_t(std::lround(std::clamp(level, -1.0f, 1.0f) * 32767));
    };
    Samples samples{channels, {}};
    samples.values.reserve(sound.size() * size_t(channels));
    for (const StereoSample& sample : sound) {
        if (channels == 1) {
            samples.values.push_back(whole((sample.left + sample.right) / 2));
            continue;
        }
        samples.values.push_back(whole(sample.left));
        samples.values.push_back(whole(sample.right));
    }
    return samples;
}

} // namespace engine
