#include "engine/audio/sound_clip.h"
#include "engine/content/catalogue.h"
#include "engine/register.h"
#include "game/register.h"

#include <fmt/format.h>
#include <fstream>

using namespace engine;

static void WriteWav(const std::filesystem::path& path, const Samples& samples) {
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    const auto number = [&](size_t value, int bytes) {
        for (; bytes > 0; bytes--, value >>= 8) file.put(char(value & 255));
    };
    const size_t size = samples.values.size() * 2;
    const auto channels = size_t(samples.channels);
    file << "RIFF";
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
}

// render_sounds OUT [KEY]: writes sounds and music as WAV files, to listen to and to measure.
int main(int count, char** arguments) {
    if (count < 2) return 2;
    RegisterEngine();
    RegisterAllFolders();
    if (Catalogue::Get().AddFolder("content") > 0) return 1;
    for (const SoundClip* clip : Catalogue::Get().WithLabels<SoundClip>({})) {
        if (count > 2 && clip->Key().find(arguments[2]) == std::string::npos) continue;
        for (int take = 0; take < clip->Takes(); take++)
            WriteWav(fmt::format("{}/{}.{}.wav", arguments[1], clip->Key(), take + 1),
                     clip->MakeSamples(take));
        fmt::print("{:6.2f} s  {}\n", clip->Length(), clip->Key());
    }
}
