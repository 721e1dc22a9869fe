/*
 * Turns a written line into plain label text plus a schedule of what happens while it is typed.
 * ParseLine makes two passes with CopyButTags: the first fills in the variables, the second lets a
 * LineReader take out the timing and effect tags. Tags that nobody takes stay in the text for the
 * label. Places are measured on the text copied so far, so both passes must run from left to
 * right.
 */
#include "npc/dialogue/line_parser.h"

#include "engine/base/log.h"
#include "engine/content/json.h"
#include "engine/text/characters.h"
#include "engine/text/markup.h"
#include "foundation/text/string_util.h"
#include "npc/dialogue/dialogue_profile.h"

namespace {

constexpr float k_defaultPause = 0.5f;

// Copies the text. A tag is left out when the taker wants it, who may add something in its place.
void CopyButTags(std::string_view text, std::string& copy, auto takes) {
    for (size_t close; (close = text.find('>')) != text.npos; text.remove_prefix(close + 1)) {
        const size_t open = text.rfind('<', close);
        // Without a "<" before it, the ">" is ordinary text and is copied too. In "a<b<w>" the
        // nearest "<" counts, so "a<b" is plain and the tag is "w".
        const size_t plain = open == text.npos ? close + 1 : open;
        // Must come before takes(), which may append to the same copy or measure its length.
        copy += text.substr(0, plain);
        if (open != text.npos && !takes(text.substr(open + 1, close - open - 1)))
            copy += text.substr(open, close + 1 - open);
    }
    copy += text;
}

// None when one of them is no number.
std::vector<float> NumbersOfTag(std::string_view text) {
    std::vector<float> numbers;
    // Full-width marks are changed first, so "1，2" splits into two numbers just as "1,2" does.
    for (const std::string& piece : Kelvane::StringUtil::Split(WithHalfWidthMarks(text), ",")) {
        const auto number = engine::ParseNumber(piece);
        if (!number) return {};
        numbers.push_back(*number);
    }
    return numbers;
}

class LineReader {
public:
    ParsedLine Read(std::string_view text) {
        CopyButTags(text, m_line.text, [this](std::string_view tag) { return Take(tag); });
        m_line.WordCount = Position();
        return std::move(m_line);
    }

private:
    using enum TimedTag::Kind;

    // Reads the copied text as the label would, so that the label's own tags take up no place.
    int Position() const {
        engine::MarkedText shown;
        shown.Read(m_line.text, 1);
        return int(shown.characters.size());
    }

    bool Take(std::string_view tag) {
        static constexpr std::pair<std::string_view, TimedTag> k_plainTags[] = {
            {"w", {Pause, k_defaultPause}}, {"wi", {Halt}},          {"c", {Clear}},
            {"sp", {DefaultSpeed}},         {"/sp", {DefaultSpeed}}, {"/v", {DefaultVolume}}};
        for (const auto& [name, timed] : k_plainTags)
            if (tag == name) return Schedule(timed);
        if (tag == "/wa") return Close(m_line.waveEffects, m_closedWaves);
        if (tag == "/sh") return Close(m_line.jitterEffects, m_closedJitters);

        const size_t equals = tag.find('=');
        return equals != tag.npos && TakeWithValue(tag.substr(0, equals), tag.substr(equals + 1));
    }

    bool TakeWithValue(std::string_view name, std::string_view value) {
        // Only notes the picture: the tag itself is refused below and so stays in the text.
        if (name == "sprite") m_line.EnableVertexEffect = false;
        const bool takesTwo = name == "p" || name == "sh";
        if (!takesTwo && name != "w" && name != "sp" && name != "v" && name != "wa") return false;

        const std::vector<float> numbers = NumbersOfTag(value);
        // The count is checked before numbers[0] is read, since a bad number gives an empty list.
        // A speed must also be above zero.
        if (numbers.size() != (takesTwo ? 2 : 1) || (name == "sp" && numbers[0] <= 0))
            engine::LogError("The tag <{}={}> has a bad number and is left out", name, value);
        else if (name == "wa")
            m_line.waveEffects.push_back({Position(), Position(), numbers[0]});
        else if (name == "sh")
            m_line.jitterEffects.push_back({Position(), Position(), numbers[0], numbers[1]});
        else if (name == "p")
            Schedule({Shake, numbers[0], numbers[1]});
        else
            Schedule({name == "w" ? Pause : name == "sp" ? Speed : Volume, numbers[0]});
        // True for a bad tag as well, so that it is not shown to the player.
        return true;
    }

    bool Schedule(TimedTag tag) {
        // Several tags at one place keep the order in which they were written.
        m_line.EventList[Position()].push_back(tag);
        return true;
    }

    // The first closing tag belongs to the first opening one, and so on.
    bool Close(auto& effects, size_t& closed) {
        // "<wa=1>abc</wa>" runs from 0 to 2. A closing tag too many changes nothing but is still
        // taken out.
        if (closed < effects.size()) effects[closed++].EndIndex = Position() - 1;
        return true;
    }

    ParsedLine m_line;
    size_t m_closedWaves = 0;
    size_t m_closedJitters = 0;
};

} // namespace

ParsedLine ParseLine(std::string_view line, const DialogueProfile* profile,
                     std::string_view language) {
    std::string filled;
    CopyButTags(line, filled, [&](std::string_view tag) {
        if (!tag.starts_with('$')) return false;
        // A value may itself hold timing tags, as the second pass reads it, but a "<$name>" inside
        // a value is not filled in again. Without a profile the tag just disappears.
        if (profile) filled += profile->GetValue(tag.substr(1), language);
        return true;
    });
    return LineReader().Read(filled);
}

std::string WithHalfWidthMarks(std::string_view text) {
    // Both lists must keep the same order and length, as a mark is replaced by the one at the same
    // index.
    constexpr std::u32string_view k_full = U"，？！；：", k_half = U",?!;:";
    std::u32string characters = engine::ToCharacters(text);
    for (char32_t& character : characters)
        if (const size_t mark = k_full.find(character); mark != k_full.npos)
            character = k_half[mark];
    return engine::ToUtf8(characters);
}
