#pragma once

#include "engine/audio/synth.h"

#include <functional>
#include <map>
#include <string>

namespace engine {

// A piece of music, read from a text:
//
//     use Band                                  what another score defines counts here, too
//     tempo 132                                 quarters a minute; four of them are a bar
//     key e minor
//     level -18                                 of its loudest second in dBFS
//     inst lead -12 low:e4 room:.2 = saw 440 .2 s:.6     its level and lowest note; then a recipe
//                                               (synth.h), written for the note a4
//     chords dark = Em | C | G D | Am
//     pat theme = 1 - 5 - | 4 3 1 -             a bar is shared evenly by all that stands in it
//     part verse 8 = chords:dark lead:theme     eight bars; what is shorter is repeated
//     part chorus 8 = verse kick:four+fill      as before, and the last bars are the fill
//     song = verse chorus verse                 and round again; "song once" has an end
//
// In a pattern . rests and - holds on. 1 to 7 are steps of the scale (#4 is raised), a b c d the
// notes of the chord from its root up, * is all of it, x a hit; (135) sound together. After a note
// ' and , lead an octave up and down, ! and ? make it loud and soft; ~ before it slides into it.
// % repeats the bar before.
// In a part, lead:theme*2 plays at half the speed, lead:theme< grows louder, lead:- is silent.
class Score {
public:
    using FindFile = std::function<TextFile(std::string_view name)>; // for "use"

    // Throws ContentError.
    Score(const TextFile& file, const FindFile& findFile) { Read(file, findFile); }

    float Seconds() const;
    Waveform Play() const;

private:
    friend class Performance;
    friend class Musician;

    struct Instrument {
        float level = 0; // of its loudest moment in dBFS
        float low = 48;  // its lowest note, in half-tones where a4 is 69
        float pan = 0;
        float room = 0;
        float duck = 0; // how far each stroke of the kick presses it down
        Two echo;       // sixteenths / feedback
        std::vector<SoundLayer> layers;
    };
    struct Chord {
        int root = 0; // half-tones above c
        std::vector<int> tones;
    };
    struct Tone {
        enum Kind { Hit, Scale, ChordTone, WholeChord };
        Kind kind = Hit;
        int step = 0;      // of the scale or chord, from 0
        int halfTones = 0; // on top of that
    };
    struct Step {
        enum Kind { Rest, Hold, Play };
        Kind kind = Rest;
        std::vector<Tone> tones;
        float loudness = 1;
        bool slides = false;
    };
    using Pattern = std::vector<std::vector<Step>>; // bars
    struct Line {
        const Pattern* pattern = nullptr;
        const Pattern* fill = nullptr;
        int stretch = 1;
        float growth = 0; // 1 grows from silence, -1 fades away
    };
    using Chords = std::vector<std::vector<Chord>>; // bars

    struct Part {
        int bars = 0;
        const Chords* chords = nullptr;
        std::map<std::string, Line, std::less<>> lines; // by instrument
    };

    double BarSeconds() const { return 240 / double(m_tempo); }

    void Read(const TextFile& file, const FindFile& findFile);
    void ReadStatement(std::string_view text, const FindFile& findFile);
    void ReadInstrument(std::string_view name, std::span<const std::string_view> options,
                        std::string_view layers);
    static Chords ReadChords(std::string_view text);
    static Pattern ReadPattern(std::string_view text);
    static Step TakeStep(std::string_view& text);
    static Tone TakeTone(std::string_view& text);
    void ReadPart(std::string_view name, int bars, std::string_view body);
    Line ReadLine(std::string_view text) const;

    float m_tempo = 120;
    float m_level = -20;
    float m_swing = 0; // part of a sixteenth by which every second one comes late
    int m_tonic = 0;   // half-tones above c
    std::vector<int> m_scale{0, 2, 4, 5, 7, 9, 11}; // major, unless the text names another key
    std::map<std::string, Instrument, std::less<>> m_instruments;
    std::map<std::string, Chords, std::less<>> m_chords;
    std::map<std::string, Pattern, std::less<>> m_patterns;
    std::map<std::string, Part, std::less<>> m_parts;
    std::vector<const Part*> m_song;
    bool m_goesRound = true;
};

} // namespace engine
