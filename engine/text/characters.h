#pragma once

#include <string>
#include <string_view>

namespace engine {

// Stands in a text where a picture is shown.
inline constexpr char32_t k_pictureCharacter = U'\uFFFC';

// Takes the first character off the text. Bytes that are no UTF-8 read as U+FFFD, one by one.
char32_t TakeCharacter(std::string_view& utf8);

std::u32string ToCharacters(std::string_view utf8);
std::string ToUtf8(std::u32string_view characters);

inline bool IsSpace(char32_t c) { return c == ' ' || c == '\t' || c == '\n' || c == U'\u3000'; }

// Han, kana and their marks: each fills a square, and lines may end between any two of them.
bool IsFullWidth(char32_t c);
bool IsLetter(char32_t c);    // of a Latin word
bool IsCombining(char32_t c); // drawn onto the character before

enum class LineBreak {
    Never,  // marks stay with the character that they belong to, even in a column too narrow
    InNeed, // only where a single word is wider than the column
    Allowed
};
LineBreak BreakBetween(char32_t before, char32_t after);

bool IsKana(char32_t c); // only Japanese has them
// Japanese has no spaces, but most of its phrases end in hiragana or a mark, and begin otherwise.
bool IsBetweenPhrases(char32_t before, char32_t after);

} // namespace engine
