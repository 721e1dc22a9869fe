#pragma once

#include "engine/audio/mixer.h"

#include <filesystem>

namespace engine {

class SoundOutput;

// Takes the place of the loudspeakers, and keeps what they would have played.
class Recording {
public:
    explicit Recording(SoundOutput& output);

    void Listen(float seconds); // after each frame
    void Save(const std::filesystem::path& path) const;

private:
    Mixer& m_mixer;
    double m_seconds = 0;
    Samples m_samples{.channels = 2};
};

// Throws when it can't.
void WriteWav(const std::filesystem::path& path, const Samples& samples);

} // namespace engine
