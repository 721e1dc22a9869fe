#pragma once

#include "engine/audio/mixer.h"

namespace engine {

// The mean level of the loudest moment.
float LoudestMoment(const Waveform& sound, float momentSeconds);

// Brings that moment to a level in dBFS. Peaks are rounded off below -1 dB.
void SetLoudness(Waveform& sound, float decibels, float momentSeconds = 0.05f);

// Adds what an effect makes of a sound. Where the sound goes round, its end is heard in its
// beginning.
template <class Effect>
void AddEffect(Waveform& to, const Waveform& from, float amount, bool goesRound, Effect effect) {
    if (goesRound)
        for (size_t i = from.size() - std::min(from.size(), size_t(5 * k_sampleRate));
             i < from.size(); i++)
            effect.Next(from[i]);
    for (size_t i = 0; i < from.size(); i++) to[i] += effect.Next(from[i]) * amount;
}

Samples ToSamples(const Waveform& sound, int channels);

} // namespace engine
