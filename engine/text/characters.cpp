/*
 * Turns UTF-8 into characters and back, and judges where a line may end. TakeCharacter does the
 * decoding, one character a call, and ToCharacters repeats it until the text is used up.
 * BreakBetween looks at the two characters beside a gap and goes through its rules in order, where
 * the first that fits decides. IsBetweenPhrases finds the ends of Japanese phrases in the same
 * way, from two neighbours alone.
 */
#include "engine/text/characters.h"

namespace engine {

// No line begins with one of these ...
static constexpr std::u32string_view k_closing =
    U"!%),.:;?]}°·’”‥…—‰℃、。々〉》」』】〕〗！％），．：；？］｝～"
    U"ぁぃぅぇぉっゃゅょゎゝゞァィゥェォッャュョヮヵヶー・ヽヾ";
// ... and none ends with one of these.
static constexpr std::u32string_view k_opening = U"([{$£‘“〈《「『【〔〖（［｛＄￥";

static bool IsOneOf(std::u32string_view marks, char32_t c) {
    return marks.find(c) != std::u32string_view::npos;
}

// The text must not be empty.
char32_t TakeCharacter(std::string_view& utf8) {
    const auto first = uint8_t(utf8[0]);
    // 0x80 to 0xBF only continue a character, 0xC0 and 0xC1 would begin one that is longer than
    // needed, and from 0xF5 on it would lie beyond Unicode: length 0 marks them as unsound.
    const size_t length = first < 0x80   ? 1
                          : first < 0xC2 ? 0
                          : first < 0xE0 ? 2
                          : first < 0xF0 ? 3
                          : first < 0xF5 ? 4
                                         : 0;
    // Drops the bits that tell the length. The bytes E3 81 82 give 3, then 0xC1, then 0x3042,
    // which is あ.
    char32_t character = length == 1 ? first : first & (0x7F >> length);
    bool isSound = length > 0 && length <= utf8.size();
    for (size_t i = 1; isSound && i < length; i++) {
        const auto next = uint8_t(utf8[i]);
        isSound = (next & 0xC0) == 0x80;
        character = character << 6 | (next & 0x3F);
    }
    // Of a broken sequence only the first byte goes, so that a sound character right behind it
    // isn't lost.
    utf8.remove_prefix(isSound ? length : 1);
    return isSound ? character : U'\uFFFD';
}

std::u32string ToCharacters(std::string_view utf8) {
    std::u32string characters;
    while (!utf8.empty()) characters += TakeCharacter(utf8);
    return characters;
}

std::string ToUtf8(std::u32string_view characters) {
    std::string utf8;
    for (const char32_t c : characters) {
        static constexpr uint32_t k_starts[] = {0, 0xC0, 0xE0, 0xF0};
        const int more = c < 0x80 ? 0 : c < 0x800 ? 1 : c < 0x10000 ? 2 : 3; // bytes
        // The way back: 0x3042 has two more bytes, and its top bits, 3, make 0xE3.
        utf8 += char(k_starts[more] | c >> 6 * more);
        for (int i = more - 1; i >= 0; i--) utf8 += char(0x80 | (c >> 6 * i & 0x3F));
    }
    return utf8;
}

bool IsFullWidth(char32_t c) {
    return (c >= 0x2E80 && c < 0xA4D0) || (c >= 0xF900 && c < 0xFB00) ||
           (c >= 0xFE30 && c < 0xFE50) || (c >= 0xFF00 && c < 0xFFF0) || c >= 0x20000 ||
           c == k_pictureCharacter;
}

bool IsCombining(char32_t c) { return (c >= 0x300 && c < 0x370) || c == 0x3099 || c == 0x309A; }

bool IsLetter(char32_t c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= 0xC0 && c < 0x250);
}

// Foreign words, and the names of pieces.
static bool IsKatakana(char32_t c) { return (c >= 0x30A1 && c < 0x30FB) || c == U'ー'; }

LineBreak BreakBetween(char32_t before, char32_t after) {
    using enum LineBreak;
    // Ahead of the other rules, since closing marks such as 。 are full width too and would allow a
    // break. A space stays at the end of its line.
    if (IsSpace(after) || IsCombining(after) || IsOneOf(k_closing, after) ||
        IsOneOf(k_opening, before))
        return Never;
    if (IsSpace(before)) return Allowed;
    // Straight quotes open and close alike.
    if (before == '"' || before == '\'' || after == '"' || after == '\'') return InNeed;
    // Must precede the next rule, which would cut foreign words anywhere.
    if (IsKatakana(before) && IsKatakana(after)) return InNeed;
    if (IsFullWidth(before) || IsFullWidth(after)) return Allowed;
    return before == '-' && IsLetter(after) ? Allowed : InNeed;
}

bool IsKana(char32_t c) { return c >= 0x3041 && c < 0x3100; }
static bool IsHiragana(char32_t c) { return IsKana(c) && c < 0x30A0; }

bool IsBetweenPhrases(char32_t before, char32_t after) {
    if (before == U'お' || before == U'ご') return false; // they honour what follows
    // In 私は行く the one gap is between は and 行.
    return IsOneOf(U"、。！？」』）…：・ ", before) || (IsHiragana(before) && !IsHiragana(after));
}

} // namespace engine
