#pragma once

#include "engine/base/color.h"
#include "foundation/text/cells.h"

#include <optional>

// Small work on UTF-8 texts. Letter case is that of ASCII, and lengths count characters. What gives
// a view gives a part of its argument. Format and its relatives are in extended_formatter.h.
namespace Kelvane::Utility::StringUtil {

using Words = std::vector<std::string_view>;

// ---- Questions

using StringExtensions::IsNullOrEmpty;
inline bool IsNotNullOrEmpty(std::string_view value) { return !value.empty(); }
inline bool IsNullOrWhitespace(std::string_view value) {
    return StringExtensions::IsNullOrWhiteSpace(value);
}
inline bool IsNotNullOrWhitespace(std::string_view value) { return !IsNullOrWhitespace(value); }
template <class... Texts> bool IsAnyNullOrWhiteSpace(const Texts&... texts) {
    return (IsNullOrWhitespace(texts) || ...);
}

// Only this one ignores the letter case unasked.
bool Equals(std::string_view valueA, std::string_view valueB, bool bIgnoreCase = true);
// Any of them. No texts at all stand for the empty one.
bool Equals(std::string_view value, const Words& others, bool bIgnoreCase = false);

bool StartsWith(std::string_view value, std::string_view start, bool bIgnoreCase = false);
bool EndsWith(std::string_view value, std::string_view end, bool bIgnoreCase = false);

bool Contains(std::string_view str, bool ignorCase, std::string_view sother);
bool Contains(std::string_view str, bool ignorCase, const Words& values); // any of them
inline bool Contains(std::string_view str, const Words& values) {
    return Contains(str, false, values);
}

// ---- Changing and taking away

std::string ToLower(std::string_view value);
std::string ToUpper(std::string_view value);
std::string NicifyVariableName(std::string_view nm); // "m_maxSpeed" gives "Max Speed"

std::string_view Trim(std::string_view value);
std::string_view EnsureNotStartWith(std::string_view value, std::string_view start,
                                    bool ignoreCase = false);
std::string_view EnsureNotEndsWith(std::string_view value, std::string_view end,
                                   bool ignoreCase = false);

std::string RemoveChar(std::string_view str, char32_t character);
std::string RemoveChar(std::string_view str, std::string_view characters);

// ---- Splitting, at a whole text or at any of some characters. Empty parts are kept.

std::vector<std::string> Split(std::string_view value, std::string_view delim);
std::vector<std::string> Split(std::string_view value, std::initializer_list<char> delim);

// Further parts are dropped, missing ones are absent.
using FixedParts = std::vector<std::optional<std::string>>;
FixedParts SplitFixedLength(std::string_view value, std::string_view delim, size_t len);
FixedParts SplitFixedLength(std::string_view value, std::initializer_list<char> delim, size_t len);

// ---- Fixed widths

enum class Alignment { Left, Right, Center }; // an odd one goes to the right of the centre

// Never cuts. Absent for the character 0, and for an alignment other than 'L', 'R' or 'C'.
std::optional<std::string> PadWithChar(std::string_view sString, int iLength, Alignment eAlign,
                                       char32_t sChar);
std::optional<std::string> PadWithChar(std::string_view sString, int iLength, char sAlign,
                                       char32_t sChar);

// Cuts what is longer, and pads what is shorter unless the character is 0.
std::string EnsureLength(std::string_view sval, int len, char32_t cPadChar, Alignment eAlign = {});
template <std::same_as<bool> Bool>
std::string EnsureLength(std::string_view sval, int len, Bool bPadWhiteSpace,
                         Alignment eAlign = {}) {
    return EnsureLength(sval, len, bPadWhiteSpace ? U' ' : U'\0', eAlign);
}

// ---- Tags

std::string AddTag(std::string_view body, std::string_view tag, std::string_view tagContent = {});
std::string Colorize(std::string_view body, engine::Color color);

// ---- Builders

// An empty text with the memory of one that was given back.
std::string GetPooledStringBuilder();
void ReleasePooledStringBuilder(std::string&& toRelease);
inline const std::string& ToStringHax(const std::string& sb) { return sb; }

// One that gives itself back:
//     StringUtil::PooledStringBuilder description;
//     description->append(line);
class PooledStringBuilder {
public:
    PooledStringBuilder() = default;
    ~PooledStringBuilder() { ReleasePooledStringBuilder(std::move(m_text)); }
    PooledStringBuilder(const PooledStringBuilder&) = delete;
    PooledStringBuilder& operator=(const PooledStringBuilder&) = delete;

    std::string* operator->() { return &m_text; }
    std::string& operator*() { return m_text; }

private:
    std::string m_text = GetPooledStringBuilder();
};

} // namespace Kelvane::Utility::StringUtil
