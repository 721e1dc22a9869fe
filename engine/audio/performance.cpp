/*
 * Turns a score into a finished waveform. A Musician lays out the notes of one instrument as
 * events in seconds; Performance renders each instrument into a stem of its own, several at once
 * on threads. The stems are then added on the calling thread, into the sound itself and into what
 * the room hears. The kick's events must be known before the first stem is added, because they
 * push other instruments down. Reverb and loudness follow once everything is summed.
 */
#include "engine/audio/mastering.h"
#include "engine/audio/score.h"

#include <future>
#include <map>

namespace engine {

static constexpr float k_stroke = 0.2f; // seconds by which the level of an instrument is measured
static constexpr size_t k_atATime = 4;  // instruments: more are faster, but need more memory
static constexpr float k_kickSeconds = 0.28f;

// One instrument with its sheet of music, which becomes notes in time.
class Musician {
public:
    struct Event {
        double start;
        Note note;
    };

    // Walks through the song part by part. A part without a pattern for this instrument still
    // moves the time on, which leaves a rest. The score is held by reference and must outlive the
    // musician.
    Musician(const Score& score, std::string_view name, const Score::Instrument& instrument)
        : m_score(score), m_instrument(instrument) {
        double start = 0;
        for (const Score::Part* part : score.m_song) {
            if (const auto line = part->lines.find(name);
                line != part->lines.end() && line->second.pattern)
                PlayPart(*part, line->second, start);
            start += part->bars * score.BarSeconds();
        }
    }

    std::span<const Event> Events() const { return m_events; }

private:
    using Bar = std::vector<Score::Step>;

    void PlayPart(const Score::Part& part, const Score::Line& line, double start);
    void PlayBar(const Bar& bar, const std::vector<Score::Chord>& chords, double start,
                 double seconds, float loudness);
    std::vector<float> PitchesOf(const Score::Tone& tone, const Score::Chord& chord) const;

    const Score& m_score;
    const Score::Instrument& m_instrument;
    std::vector<Event> m_events;
    // An index rather than a pointer, since the events move in memory as their list grows.
    size_t m_sounding = 0; // from here on they can still be held
};

void Musician::PlayPart(const Score::Part& part, const Score::Line& line, double start) {
    // A hold at the beginning of a part must not lengthen notes of the part before.
    m_sounding = m_events.size();
    const int fillBars = line.fill ? int(line.fill->size()) : 0;
    // A fill takes the last bars: with 8 bars and a fill of 2, the pattern plays bars 0 to 5 and
    // the fill 6 and 7. A fill longer than the part starts at bar 0 and is cut off at the part's
    // end.
    const int fillFrom = std::max(part.bars - fillBars, 0);
    const auto play = [&](const Bar& bar, int number, int length) {
        const float t = float(number) / float(part.bars);
        // Halfway through a part, t is 0.5 and loudness 0.6, for a growth of 1 (rising from 0.2)
        // as for one of -1 (falling from 1).
        const float loudness = line.growth > 0 ? 0.2f + 0.8f * t : 1 + line.growth * 0.8f * t;
        PlayBar(bar, (*part.chords)[size_t(number) % part.chords->size()],
                start + number * m_score.BarSeconds(), length * m_score.BarSeconds(), loudness);
    };
    const auto& pattern = *line.pattern;
    // Each bar of the pattern is drawn out over line.stretch bars: with a stretch of 2 and two
    // pattern bars, bars 0, 2 and 4 play pattern bars 0, 1 and 0.
    for (int bar = 0; bar < fillFrom; bar += line.stretch)
        play(pattern[size_t(bar / line.stretch) % pattern.size()], bar, line.stretch);
    for (int bar = fillFrom; bar < part.bars; bar++)
        play((*line.fill)[size_t(bar - fillFrom)], bar, 1);
}

void Musician::PlayBar(const Bar& bar, const std::vector<Score::Chord>& chords, double start,
                       double seconds, float loudness) {
    const double length = seconds / double(bar.size());
    const double sixteenth = m_score.BarSeconds() / 16;
    for (size_t i = 0; i < bar.size(); i++) {
        const Score::Step& step = bar[i];
        if (step.kind == Score::Step::Hold) {
            // All notes of the last step grow together, so a chord is held as a whole, also across
            // bars of the same part.
            for (size_t k = m_sounding; k < m_events.size(); k++)
                m_events[k].note.seconds += float(length);
            continue;
        }
        // Must be read before this step adds its own notes: a slide starts from the last note
        // before it, even one from an earlier part.
        const float before = m_events.empty() ? 0 : m_events.back().note.pitch;
        // Set for a step without tones too, so a hold after a rest lengthens nothing.
        m_sounding = m_events.size();
        // Swing delays what falls on an odd sixteenth. In a bar of 16 steps that is every second
        // one; in a bar of 8, steps fall on sixteenths 0, 2, 4 and so on, and none is late.
        const bool isLate = std::lround(double(i) * length / sixteenth) % 2 == 1;
        const double at =
            start + double(i) * length + (isLate ? double(m_score.m_swing) * sixteenth : 0);
        // The chords share the bar evenly: with two chords and eight steps, steps 0 to 3 take the
        // first and 4 to 7 the second.
        const Score::Chord& chord = chords[i * chords.size() / bar.size()];
        for (const Score::Tone& tone : step.tones)
            for (float pitch : PitchesOf(tone, chord))
                m_events.push_back({at,
                                    {.pitch = pitch,
                                     .slidesFrom = step.slides ? before : 0,
                                     .seconds = float(length),
                                     .loudness = step.loudness * loudness}});
    }
}

// The notes of a chord stand above its root or, all together, as low as the instrument goes, so
// that a change of chords moves each of them only a little.
std::vector<float> Musician::PitchesOf(const Score::Tone& tone, const Score::Chord& chord) const {
    // Finds the lowest octave of a note that is not below the instrument's range. The remainder is
    // taken twice because it can be negative: for note 60 and a low of 64 it goes from -4 to 8,
    // which gives 72.
    const auto lowest = [&](int note) {
        const int low = int(m_instrument.low);
        return low + ((note - low) % 12 + 12) % 12;
    };
    const int size = int(chord.tones.size());
    std::vector<int> notes;
    switch (tone.kind) {
    case Score::Tone::Hit:
        return {1};
    case Score::Tone::Scale:
        // The step indexes the scale directly and must lie within it, unlike chord tones, which go
        // on into higher octaves.
        notes = {lowest(m_score.m_tonic) + m_score.m_scale[size_t(tone.step)]};
        break;
    case Score::Tone::ChordTone:
        // In a chord of three, step 4 is tone 1 an octave up.
        notes = {lowest(chord.root) + chord.tones[size_t(tone.step % size)] +
                 12 * (tone.step / size)};
        break;
    case Score::Tone::WholeChord:
        for (int halfTones : chord.tones) notes.push_back(lowest(chord.root + halfTones));
        if (size > 3) notes.erase(notes.begin()); // the bass has the root; here it would rub
    }
    std::vector<float> pitches;
    // Pitch is a ratio to note 69: 81 gives 2 and 57 gives 0.5. The tone's own half tones come
    // after the choice of octave, so they can lead below the instrument's range.
    for (int note : notes) pitches.push_back(std::exp2(float(note + tone.halfTones - 69) / 12));
    return pitches;
}

// Plays a score: every instrument alone from beginning to end, then all of them together.
class Performance {
public:
    explicit Performance(const Score& score)
        : m_score(score), m_sound(size_t(score.Seconds() * k_sampleRate)), m_room(m_sound.size()),
          m_pressure(m_sound.size()) {}

    // Works once per object, as the sound is moved out at the end.
    Waveform Play() {
        std::vector<std::pair<const Score::Instrument*, Musician>> band;
        for (const auto& [name, instrument] : m_score.m_instruments) {
            Musician musician(m_score, name, instrument);
            // This happens while the band is gathered, so m_pressure is complete before Add reads
            // it.
            if (name == "kick") FeelKick(musician);
            if (!musician.Events().empty()) band.emplace_back(&instrument, std::move(musician));
        }
        for (size_t first = 0; first < band.size(); first += k_atATime) {
            const size_t end = std::min(first + k_atATime, band.size());
            std::vector<std::future<Waveform>> stems;
            // The tasks refer to elements of band, which therefore must not grow from here on.
            for (size_t i = first; i < end; i++)
                stems.push_back(std::async(std::launch::async, [&, i] {
                    return PlayAlone(*band[i].first, band[i].second.Events());
                }));
            // Only this thread writes to the shared sums, so they need no lock, and the fixed
            // order keeps the result independent of which task ends first. A failure in a task is
            // thrown again here.
            for (size_t i = first; i < end; i++) Add(*band[i].first, stems[i - first].get());
        }
        AddEffect(m_sound, m_room, 1, m_score.m_goesRound, Reverb(2));
        // Comes after the reverb, so that the room counts towards the level.
        SetLoudness(m_sound, m_score.m_level, 1);
        return std::move(m_sound);
    }

private:
    void FeelKick(const Musician& kick) {
        for (const Musician::Event& event : kick.Events()) {
            const size_t start = size_t(event.start * k_sampleRate);
            const size_t length = size_t(k_kickSeconds * k_sampleRate);
            for (size_t i = 0; i < length && start + i < m_pressure.size(); i++) {
                const float left = 1 - float(i) / float(length);
                // Falls from 1 at the stroke to 0.25 halfway and on to 0. Taking the larger value
                // keeps overlapping strokes from exceeding 1.
                m_pressure[start + i] = std::max(m_pressure[start + i], left * left);
            }
        }
    }

    void Add(const Score::Instrument& instrument, const Waveform& stem) {
        // Measuring the stem first makes the instrument's level mean the same however loud its
        // layers come out.
        const float gain = FromDecibels(instrument.level) / LoudestMoment(stem, k_stroke);
        // Pan only takes away from the far side: 0.5 leaves the left at half and the right at full
        // gain.
        const StereoSample sides{gain * std::min(1.0f, 1 - instrument.pan),
                                 gain * std::min(1.0f, 1 + instrument.pan)};
        for (size_t i = 0; i < stem.size(); i++) {
            // With a duck of 0.8, a fifth is left at the moment of the stroke. The room is fed
            // from the lowered sound, so it gives way as well.
            const StereoSample heard = stem[i] * sides * (1 - instrument.duck * m_pressure[i]);
            m_sound[i] += heard;
            m_room[i] += heard * instrument.room;
        }
    }

    Waveform PlayAlone(const Score::Instrument& instrument,
                       std::span<const Musician::Event> events) const {
        Waveform stem(m_sound.size());
        std::map<std::array<int, 5>, Waveform> notes; // many come again
        int count = 0;
        for (const Musician::Event& event : events) {
            Note note = event.note;
            // Takes go round in threes and are part of the key, so equal notes are rendered at
            // most three times.
            note.take = uint32_t(count++ % 3);
            const auto thousandths = [](float value) { return int(std::lround(value * 1000)); };
            const int loudness = int(std::lround(note.loudness * 16));
            // The note itself gets the rounded loudness, so one rendering fits all that share its
            // key: 0.8 becomes 13 sixteenths, 0.8125.
            note.loudness = float(loudness) / 16;
            Waveform& sound = notes[{thousandths(note.pitch), thousandths(note.slidesFrom),
                                     thousandths(note.seconds), loudness, int(note.take)}];
            // A key not seen before has just been given an empty waveform by the map.
            if (sound.empty()) sound = Render(instrument.layers, note);
            size_t at = size_t(event.start * k_sampleRate);
            for (const StereoSample& sample : sound) {
                if (at >= stem.size() && !m_score.m_goesRound) break;
                // In a piece that goes round, what rings past the end is added to the beginning.
                stem[at++ % stem.size()] += sample;
            }
        }
        const auto [sixteenths, feedback] = instrument.echo;
        // The stem can be both source and target, because AddEffect reads each sample before it
        // changes it. With bars of 2 seconds, 3 sixteenths are a delay of 0.375 seconds.
        if (sixteenths > 0)
            AddEffect(stem, stem, 1, m_score.m_goesRound,
                      Echo(sixteenths * float(m_score.BarSeconds()) / 16, feedback));
        return stem;
    }

    const Score& m_score;
    // Must stay declared before the two below, whose sizes are taken from it.
    Waveform m_sound;
    Waveform m_room;               // what the room hears
    std::vector<float> m_pressure; // of the kick on all that gives way to it, 0 to 1
};

float Score::Seconds() const {
    // What has an end rings on: the next piece comes in 50 ms before it is over, or a frame later.
    static constexpr double k_ringsOn = 0.04;
    double bars = 0;
    for (const Part* part : m_song) bars += part->bars;
    // A piece that goes round gets no extra time, or there would be a gap at each return.
    return float(bars * BarSeconds() + (m_goesRound ? 0 : k_ringsOn));
}

Waveform Score::Play() const { return Performance(*this).Play(); }

} // namespace engine
