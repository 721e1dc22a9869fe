/*
 * Turns the text of a score into instruments, chords, patterns, parts and a song, kept in maps by
 * name. Each line is split at its "=": the first word of the head chooses the reader, and the body
 * goes to it. Names are looked up while reading, so a line can refer only to what stands before it
 * or in a file used before it. Parts and the song hold pointers into the maps, whose elements stay
 * where they are when others are added. Problems are thrown as plain errors deep inside, and Read
 * adds the file and the line to them.
 */
#include "engine/audio/score.h"

#include "engine/content/json.h"

#include <algorithm>
#include <cctype>

namespace engine {

static constexpr float k_loud = 1.35f;
static constexpr float k_soft = 0.55f;

namespace {

// Gives a reference to the element itself, const if the map is, so callers may keep its address.
// An unknown name throws and is never added.
template <class Map> auto& Named(Map& map, std::string_view name) {
    const auto found = map.find(name);
    if (found == map.end()) throw std::runtime_error(fmt::format("nobody knows \"{}\"", name));
    return found->second;
}

// "f#" at the beginning of a text; gives half-tones above c.
int TakeNoteName(std::string_view& text) {
    static constexpr int k_halfTones[] = {9, 11, 0, 2, 4, 5, 7}; // a to g
    const int letter = text.empty() ? -1 : std::tolower(text[0]) - 'a';
    if (letter < 0 || letter > 6)
        throw std::runtime_error(fmt::format("\"{}\" should begin with a note", text));
    text.remove_prefix(1);
    // The sum is wrapped into 0 to 11: "cb" is 0 - 1 + 12 = 11, and "b#" is 12 + 12, which leaves
    // 0. What follows the name stays in the text for the caller, such as the "m7" of a chord or
    // the 4 of "e4".
    int note = k_halfTones[letter];
    if (text.starts_with('#')) note++;
    if (text.starts_with('b')) note--;
    if (text.starts_with('#') || text.starts_with('b')) text.remove_prefix(1);
    return (note + 12) % 12;
}

using HalfTones = std::vector<int>; // above the first note

const std::map<std::string_view, HalfTones>& Modes() {
    static const std::map<std::string_view, HalfTones> modes = {
        {"major", {0, 2, 4, 5, 7, 9, 11}},    {"minor", {0, 2, 3, 5, 7, 8, 10}},
        {"dorian", {0, 2, 3, 5, 7, 9, 10}},   {"phrygian", {0, 1, 3, 5, 7, 8, 10}},
        {"harmonic", {0, 2, 3, 5, 7, 8, 11}}, {"mixolydian", {0, 2, 4, 5, 7, 9, 10}},
        {"lydian", {0, 2, 4, 6, 7, 9, 11}},
    };
    return modes;
}

const std::map<std::string_view, HalfTones>& ChordKinds() {
    static const std::map<std::string_view, HalfTones> kinds = {
        {"", {0, 4, 7}},
        {"m", {0, 3, 7}},
        {"5", {0, 7}},
        {"dim", {0, 3, 6}},
        {"sus2", {0, 2, 7}},
        {"sus4", {0, 5, 7}},
        {"6", {0, 4, 7, 9}},
        {"7", {0, 4, 7, 10}},
        {"m7", {0, 3, 7, 10}},
        {"maj7", {0, 4, 7, 11}},
        {"add9", {0, 4, 7, 14}},
        {"madd9", {0, 3, 7, 14}},
        {"m9", {0, 3, 7, 10, 14}},
        {"maj9", {0, 4, 7, 11, 14}},
    };
    return kinds;
}

} // namespace

// A used file comes back here through ReadStatement and fills the same score, so its tempo, key
// and names count from that line on, until a later line replaces them.
void Score::Read(const TextFile& file, const FindFile& findFile) {
    for (const Statement& statement : Statements(file.text)) {
        try {
            ReadStatement(statement.text, findFile);
        } catch (const ContentError&) {
            throw; // from a file that this one uses
        } catch (const std::exception& problem) {
            throw ContentError(file.path, statement.line, problem.what());
        }
    }
}

void Score::ReadStatement(std::string_view text, const FindFile& findFile) {
    const size_t equals = text.find('=');
    const auto head = Words(text.substr(0, equals));
    // Without "=" the head is the whole line and the body is empty.
    const std::string_view body = equals == text.npos ? "" : text.substr(equals + 1);
    if (head.empty()) throw std::runtime_error("a line begins with what it is");
    const std::string_view kind = head[0];
    const auto argument = [&](size_t i) {
        if (i >= head.size()) throw std::runtime_error(fmt::format("{} needs more", kind));
        return head[i];
    };

    if (kind == "use")
        Read(findFile(argument(1)), findFile);
    else if (kind == "tempo") {
        m_tempo = ReadNumber(argument(1));
        // Written as a negation so that NaN is refused as well. BarSeconds divides by the tempo.
        if (!(m_tempo >= 1)) throw std::runtime_error("the tempo is at least 1");
    } else if (kind == "level")
        m_level = ReadNumber(argument(1));
    else if (kind == "swing")
        m_swing = ReadNumber(argument(1));
    else if (kind == "key") {
        std::string_view tonic = argument(1);
        m_tonic = TakeNoteName(tonic);
        m_scale = Named(Modes(), argument(2));
    } else if (kind == "inst")
        ReadInstrument(argument(1), std::span(head).subspan(2), body);
    else if (kind == "chords")
        m_chords[std::string(argument(1))] = ReadChords(body);
    else if (kind == "pat")
        m_patterns[std::string(argument(1))] = ReadPattern(body);
    else if (kind == "part")
        ReadPart(argument(1), int(ReadNumber(argument(2))), body);
    else if (kind == "song") {
        m_goesRound = head.size() < 2 || argument(1) != "once";
        // Appends, so a second "song" line goes on where the first one ended.
        for (std::string_view part : Words(body)) m_song.push_back(&Named(m_parts, part));
    } else
        throw std::runtime_error(fmt::format("nobody knows \"{}\"", kind));
}

void Score::ReadInstrument(std::string_view name, std::span<const std::string_view> options,
                           std::string_view layers) {
    static constexpr RecipeKey<Instrument> k_keys[] = {
        {"pan", &Instrument::pan},
        {"room", &Instrument::room},
        {"duck", &Instrument::duck},
        {"echo", &Instrument::echo},
    };
    Instrument instrument;
    for (std::string_view word : options)
        if (word.starts_with("low:")) {
            word.remove_prefix(4);
            const int note = TakeNoteName(word);
            // Octaves begin at c, and c4 is 60: "e4" gives 4 + 12 * 5 = 64, "a4" gives 9 + 60 =
            // 69.
            instrument.low = note + 12 * (int(ReadNumber(word)) + 1);
        } else if (word.find(':') == word.npos)
            instrument.level = ReadNumber(word);
        else
            ReadKey(word, k_keys, instrument);
    instrument.layers = ReadLayers(layers);
    m_instruments[std::string(name)] = std::move(instrument);
}

// Passes bars through, but refuses an empty list and a bar without content, so that whoever
// divides a bar among its steps finds at least one.
template <class Bars> static Bars Checked(Bars bars) {
    if (bars.empty() || std::ranges::any_of(bars, [](const auto& bar) { return bar.empty(); }))
        throw std::runtime_error("there is nothing in this bar");
    return bars;
}

// "C G" shares a bar, "|" begins the next.
Score::Chords Score::ReadChords(std::string_view text) {
    Chords bars;
    for (std::string_view bar : Words(text, "|")) {
        auto& chords = bars.emplace_back();
        for (std::string_view name : Words(bar)) {
            const int root = TakeNoteName(name);
            // TakeNoteName has cut off the root, and the rest is the kind: "Em" leaves "m" on root
            // 4, while "C" leaves nothing, which is the major triad.
            chords.push_back({root, Named(ChordKinds(), name)});
        }
    }
    return Checked(std::move(bars));
}

Score::Pattern Score::ReadPattern(std::string_view text) {
    std::string marks(text);
    // Spaces only help the eye. The bars below are views into this copy, so it has to live as long
    // as the loop.
    std::erase(marks, ' ');
    Pattern bars;
    for (std::string_view bar : Words(marks, "|")) {
        // In the first bar there is nothing to repeat; "%" then reaches TakeTone, which throws.
        if (bar == "%" && !bars.empty()) {
            bars.push_back(bars.back());
            continue;
        }
        auto& steps = bars.emplace_back();
        while (!bar.empty()) steps.push_back(TakeStep(bar));
    }
    return Checked(std::move(bars));
}

static bool Take(std::string_view& text, char mark) {
    if (!text.starts_with(mark)) return false;
    text.remove_prefix(1);
    return true;
}

// Cuts one step off the front of the text, so the caller's loop ends when nothing is left. The
// order is fixed: slide, tones, loudness. "~(13)!" slides into steps 0 and 2 of the scale at
// loudness 1.35.
Score::Step Score::TakeStep(std::string_view& text) {
    if (Take(text, '.')) return {Step::Rest};
    if (Take(text, '-')) return {Step::Hold};
    Step step{Step::Play};
    step.slides = Take(text, '~');
    // A bracket that is never closed ends with an error, too, as TakeTone throws once the text has
    // run out.
    if (Take(text, '('))
        while (!Take(text, ')')) step.tones.push_back(TakeTone(text));
    else
        step.tones.push_back(TakeTone(text));
    if (Take(text, '!')) step.loudness = k_loud;
    if (Take(text, '?')) step.loudness = k_soft;
    return step;
}

Score::Tone Score::TakeTone(std::string_view& text) {
    const bool isRaised = Take(text, '#');
    if (text.empty()) throw std::runtime_error("something is missing at the end of a bar");
    const char mark = text[0];
    text.remove_prefix(1);
    Tone tone;
    if (mark == 'x')
        tone.kind = Tone::Hit;
    else if (mark == '*')
        tone.kind = Tone::WholeChord;
    else if (mark >= '1' && mark <= '7')
        tone = {Tone::Scale, mark - '1'};
    else if (mark >= 'a' && mark <= 'h')
        tone = {Tone::ChordTone, mark - 'a'};
    else
        throw std::runtime_error(fmt::format("nobody knows the note \"{}\"", mark));
    // Only now, since choosing the kind above replaces the whole tone. "#4'" becomes step 3 with 1
    // + 12 = 13 half-tones on top.
    if (isRaised) tone.halfTones++;
    while (Take(text, '\'')) tone.halfTones += 12;
    while (Take(text, ',')) tone.halfTones -= 12;
    return tone;
}

// "verse lead:theme*2< drums:four+fill": what another part plays, and what differs.
void Score::ReadPart(std::string_view name, int bars, std::string_view body) {
    // Words count from left to right. The name of another part copies all of that part over what
    // has been gathered so far, so it belongs in front; a later line for the same instrument
    // replaces the copied one.
    Part part;
    for (std::string_view word : Words(body)) {
        const size_t colon = word.find(':');
        const std::string_view value = word.substr(colon + 1);
        if (colon == word.npos)
            part = Named(m_parts, word);
        else if (word.starts_with("chords:"))
            part.chords = &Named(m_chords, value);
        else {
            // Looked up only for the error that it throws when there is no such instrument.
            Named(m_instruments, word.substr(0, colon));
            part.lines[std::string(word.substr(0, colon))] = ReadLine(value);
        }
    }
    // After the loop, because a copied part brings its own number of bars along.
    part.bars = bars;
    if (bars < 1) throw std::runtime_error("a part has at least one bar");
    if (!part.chords) throw std::runtime_error("a part needs chords");
    m_parts[std::string(name)] = std::move(part);
}

Score::Line Score::ReadLine(std::string_view text) const {
    Line line;
    // A line without a pattern. It silences an instrument that the part has copied from another.
    if (text == "-") return line;
    // Marks are peeled off from the end: "four+fill*2<" first gives growth 1, then stretch 2, and
    // "four+fill" remains to be split at the plus.
    if (text.ends_with('<')) line.growth = 1;
    if (text.ends_with('>')) line.growth = -1;
    if (line.growth != 0) text.remove_suffix(1);
    if (const size_t times = text.find('*'); times != text.npos) {
        line.stretch = int(ReadNumber(text.substr(times + 1)));
        if (line.stretch < 1) throw std::runtime_error("nothing is slower than *1");
        text = text.substr(0, times);
    }
    const size_t plus = text.find('+');
    line.pattern = &Named(m_patterns, text.substr(0, plus));
    if (plus != text.npos) line.fill = &Named(m_patterns, text.substr(plus + 1));
    return line;
}

} // namespace engine
