#pragma once

#include "engine/audio/recipe_text.h"
#include "engine/audio/waveform.h"

#include <cstdint>
#include <span>

namespace engine {

enum class WaveForm { Sin, Tri, Saw, Sq, Noise };

// One sounding part of a recipe: "saw 1500>240 .13 c:2.4 v:.55 lp:7000>1400".
struct SoundLayer {
    WaveForm wave = WaveForm::Sin; // noise draws a new level so many times a second
    Two pitch;                     // hertz
    float seconds = 0;             // for a held note: how long it fades after its end

    float volume = 0.5f;   // v
    float attack = 0.002f; // a: seconds
    float curve = 2;       // c: fades like (1 - t)^c
    float hold = 0;        // hold: part of its time that passes before it begins to fade
    float sustain = 0;     // s: the level at which it stays while a note is held
    float decay = 0.15f;   // d: seconds on the way down to that level
    float start = 0;       // w: seconds that it waits
    Two duty{0.5f, 0.5f};  // duty: of a square wave
    Two lowPass;           // lp: hertz
    Two highPass;          // hp: hertz
    float damping = 0.8f;  // q: of the low-pass; less lets it ring
    float tracking = 0;    // key: 1 moves the low-pass along with the note
    float drive = 0;       // dr: overdrives it
    Two vibrato;           // vib: times a second / part of the pitch
    Two tremolo;           // trem: times a second / part of the volume
    Two modulation;        // fm: frequency as a multiple / strength, which fades with the sound
    Two unison{1, 0};      // uni: voices side by side / cents between the outermost
    float pan = 0;         // pan: -1 left, 1 right
};

// How a recipe is to sound this time.
struct Note {
    float pitch = 1;      // as a multiple of what the layers say
    float slidesFrom = 0; // the pitch it comes from; 0 when it begins where it stays
    float seconds = 0;    // how long it is held
    float loudness = 1;   // what is louder is brighter, too
    uint32_t take = 0;    // takes of one recipe differ in their noise
};

// "saw 440 .2 c:2 + sin 220 .2"; throws what it doesn't understand.
std::vector<SoundLayer> ReadLayers(std::string_view text);

// Seconds until the last layer has faded.
float LengthOf(std::span<const SoundLayer> layers, float heldSeconds = 0);

Waveform Render(std::span<const SoundLayer> layers, const Note& note);

} // namespace engine
