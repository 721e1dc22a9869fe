/*
 * Collects what a mixer puts out and writes samples as a 16-bit WAV file. Constructing a recording
 * makes the output mix by hand; from then on each call of Listen pulls the next stretch from the
 * mixer and appends it, and Save hands all of it to WriteWav.
 */
#include "engine/audio/recording.h"

#include "engine/audio/mastering.h"
#include "engine/audio/sound_output.h"

#include <fmt/format.h>
#include <fstream>

namespace engine {

Recording::Recording(SoundOutput& output) : m_mixer(output.Mixer()) { output.MixByHand(); }

void Recording::Listen(float seconds) {
    m_seconds += double(seconds);
    // Counted from the total time, less what is there already, so that fractions of a sample carry
    // over to the next call.
    Waveform heard(size_t(m_seconds * k_sampleRate) - m_samples.Count());
    m_mixer.Mix(heard);
    const Samples more = ToSamples(heard, m_samples.channels);
    m_samples.values.insert(m_samples.values.end(), more.values.begin(), more.values.end());
}

void Recording::Save(const std::filesystem::path& path) const { WriteWav(path, m_samples); }

void WriteWav(const std::filesystem::path& path, const Samples& samples) {
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    const auto number = [&](size_t value, int bytes) {
        for (; bytes > 0; bytes--, value >>= 8) file.put(char(value & 255));
    };
    const size_t size = samples.values.size() * 2;
    const auto channels = size_t(samples.channels);
    file << "RIFF";
    // What follows this field: 4 bytes of "WAVE", 24 of the format, 8 that begin the data, then
    // the data.
    number(36 + size, 4);
    file << "WAVEfmt ";
    number(16, 4);
    number(1, 2);
    number(channels, 2);
    number(k_sampleRate, 4);
    number(k_sampleRate * channels * 2, 4);
    number(channels * 2, 2);
    number(16, 2);
    file << "data";
    number(size, 4);
    for (int16_t value : samples.values) number(uint16_t(value), 2);
    // Stream errors stick, so this one look also notices a file that never opened.
    if (!file.flush()) throw std::runtime_error(fmt::format("can't write {}", path.string()));
}

} // namespace engine
