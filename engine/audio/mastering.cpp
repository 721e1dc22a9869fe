#include "engine/audio/mastering.h"

namespace engine {

float LoudestMoment(const Waveform& sound, float seconds) {
    const size_t moment = std::min(size_t(seconds * k_sampleRate), sound.size());
    double loudest = 1e-12, sum = 0;
    std::vector<float> power;
    power.reserve(sound.size());
    for (const StereoSample& sample : sound) {
        power.push_back((sample.left * sample.left + sample.right * sample.right) / 2);
        sum += double(power.back());
        if (power.size() > moment) sum -= double(power[power.size() - 1 - moment]);
        loudest = std::max(loudest, sum);
    }
    return float(std::sqrt(loudest / double(moment)));
}

void SetLoudness(Waveform& sound, float decibels, float momentSeconds) {
    const float gain = FromDecibels(decibels) / LoudestMoment(sound, momentSeconds);
    const auto roundOff = [](float level) {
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
