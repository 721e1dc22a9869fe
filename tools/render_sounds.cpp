/*
 * Renders each take of the sound clips in the content folder to its own WAV file and prints each
 * clip's length.
 */
#include "engine/audio/recording.h"
#include "engine/audio/sound_clip.h"
#include "engine/content/catalogue.h"
#include "engine/register.h"
#include "game/register.h"

#include <fmt/format.h>

using namespace engine;

// render_sounds OUT [KEY]: writes sounds and music as WAV files, to listen to and to measure.
int main(int count, char** arguments) {
    if (count < 2) return 2;
    RegisterEngine();
    RegisterAllFolders();
    if (Catalogue::Get().AddFolder("content") > 0) return 1;
    for (const SoundClip* clip : Catalogue::Get().WithLabels<SoundClip>({})) {
        // The word may stand anywhere in the key, and its case counts.
        if (count > 2 && clip->Key().find(arguments[2]) == std::string::npos) continue;
        // Takes count from 0 in the clip but from 1 in the file name.
        for (int take = 0; take < clip->Takes(); take++)
            WriteWav(fmt::format("{}/{}.{}.wav", arguments[1], clip->Key(), take + 1),
                     clip->MakeSamples(take));
        fmt::print("{:6.2f} s  {}\n", clip->Length(), clip->Key());
    }
}
