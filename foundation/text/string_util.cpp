/*
 * Compares, trims, splits, pads and tags UTF-8 texts. Comparing, changing case and splitting work
 * on bytes and know only the letters of ASCII, while removing and padding first convert to whole
 * characters. Trim and the EnsureNot functions return views into their argument, which must
 * outlive the result. The last part lends out strings for reuse.
 */
#include "foundation/text/string_util.h"

#include "engine/text/characters.h"
#include "foundation/conversion/convert_util.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

namespace Kelvane::Utility::StringUtil {

static constexpr std::string_view k_whiteSpace = " \t\n\v\f\r";

// <cctype> would follow the language of the device.
static bool IsCapital(char c) { return c >= 'A' && c <= 'Z'; }
// Bytes of characters beyond ASCII pass unchanged, so UTF-8 text stays valid.
static char Small(char c) { return IsCapital(c) ? char(c - 'A' + 'a') : c; }
static char Capital(char c) { return c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c; }

// ---- Questions

bool Equals(std::string_view valueA, std::string_view valueB, bool bIgnoreCase) {
    return bIgnoreCase ? std::ranges::equal(valueA, valueB, {}, Small, Small) : valueA == valueB;
}

bool Equals(std::string_view value, const Words& others, bool bIgnoreCase) {
    // An empty list stands for the empty text, so only "" equals it.
    if (others.empty()) return value.empty();
    return std::ranges::any_of(others,
                               [&](auto other) { return Equals(value, other, bIgnoreCase); });
}

bool StartsWith(std::string_view value, std::string_view start, bool bIgnoreCase) {
    // substr stops at the end of a short value: "ab" against "abc" then differs in length and
    // fails.
    return Equals(value.substr(0, start.size()), start, bIgnoreCase);
}

bool EndsWith(std::string_view value, std::string_view end, bool bIgnoreCase) {
    // The size goes first, or the subtraction below would wrap around.
    return value.size() >= end.size() &&
           Equals(value.substr(value.size() - end.size()), end, bIgnoreCase);
}

bool Contains(std::string_view str, bool ignorCase, std::string_view sother) {
    return (ignorCase ? ToLower(str).find(ToLower(sother)) : str.find(sother)) != str.npos;
}

bool Contains(std::string_view str, bool ignorCase, const Words& values) {
    return std::ranges::any_of(values, [&](auto value) { return Contains(str, ignorCase, value); });
}

// ---- Changing and taking away

static std::string EachChanged(std::string_view value, char (*change)(char)) {
    std::string text(value);
    std::ranges::transform(text, text.begin(), change);
    return text;
}

std::string ToLower(std::string_view value) { return EachChanged(value, Small); }
std::string ToUpper(std::string_view value) { return EachChanged(value, Capital); }

static std::string_view WithoutLeading(std::string_view value, std::string_view characters) {
    // When all characters are to go, the search gives npos, and min turns that into an empty tail
    // instead of an exception.
    return value.substr(std::min(value.find_first_not_of(characters), value.size()));
}

std::string NicifyVariableName(std::string_view nm) {
    std::string_view name = WithoutLeading(nm, k_whiteSpace);
    // "m_maxSpeed" and "kMaxSpeed" both become "Max Speed". A "k" goes only before a capital, so
    // "kind" becomes "Kind".
    if (nm.starts_with("m_"))
        name.remove_prefix(2);
    else if (name.size() > 2 && name[0] == 'k' && IsCapital(name[1]))
        name.remove_prefix(1);

    std::string words;
    for (const char c : WithoutLeading(name, "_")) {
        // Each capital after the first letter starts a word, so "HPMax" becomes "H P Max".
        if (IsCapital(c) && !words.empty()) words += ' ';
        words += words.empty() ? Capital(c) : c;
    }
    return words;
}

std::string_view Trim(std::string_view value) {
    value = WithoutLeading(value, k_whiteSpace);
    // For nothing but white space the search gives npos, and npos + 1 is 0: an empty view.
    return value.substr(0, value.find_last_not_of(k_whiteSpace) + 1);
}

std::string_view EnsureNotStartWith(std::string_view value, std::string_view start,
                                    bool ignoreCase) {
    // Takes away one occurrence only: "aab" without "a" is "ab".
    return StartsWith(value, start, ignoreCase) ? value.substr(start.size()) : value;
}

std::string_view EnsureNotEndsWith(std::string_view value, std::string_view end, bool ignoreCase) {
    return EndsWith(value, end, ignoreCase) ? value.substr(0, value.size() - end.size()) : value;
}

std::string RemoveChar(std::string_view str, char32_t character) {
    return RemoveChar(str, engine::ToUtf8({&character, 1}));
}

std::string RemoveChar(std::string_view str, std::string_view characters) {
    // Whole characters are compared, since different ones can share bytes: "é" and "è" begin with
    // the same one in UTF-8.
    const std::u32string unwanted = engine::ToCharacters(characters);
    std::u32string text = engine::ToCharacters(str);
    std::erase_if(text, [&](char32_t c) { return unwanted.find(c) != unwanted.npos; });
    return engine::ToUtf8(text);
}

// ---- Splitting

static std::vector<std::string> SplitWhere(std::string_view rest, size_t delimSize, auto find) {
    std::vector<std::string> parts;
    // An empty delimiter would be found at 0 forever, so it leaves the value in one part.
    for (size_t end; delimSize > 0 && (end = find(rest)) != rest.npos;) {
        parts.emplace_back(rest.substr(0, end));
        rest.remove_prefix(end + delimSize);
    }
    // The rest is added even when empty: "a,,b" gives three parts, "a," two and "" one.
    parts.emplace_back(rest);
    return parts;
}

std::vector<std::string> Split(std::string_view value, std::string_view delim) {
    return SplitWhere(value, delim.size(), [&](auto rest) { return rest.find(delim); });
}

std::vector<std::string> Split(std::string_view value, std::initializer_list<char> delim) {
    const std::string_view anyOf(delim.begin(), delim.end());
    // Whichever character matched, it is one byte wide.
    return SplitWhere(value, 1, [&](auto rest) { return rest.find_first_of(anyOf); });
}

static FixedParts Exactly(size_t len, const std::vector<std::string>& parts) {
    FixedParts fixed(parts.begin(), parts.end());
    // Cuts surplus parts off or adds default ones, so callers can index up to len - 1.
    fixed.resize(len);
    return fixed;
}

FixedParts SplitFixedLength(std::string_view value, std::string_view delim, size_t len) {
    return Exactly(len, Split(value, delim));
}

FixedParts SplitFixedLength(std::string_view value, std::initializer_list<char> delim, size_t len) {
    return Exactly(len, Split(value, delim));
}

// ---- Fixed widths

std::optional<std::string> PadWithChar(std::string_view sString, int iLength, Alignment eAlign,
                                       char32_t sChar) {
    if (sChar == 0) return std::nullopt;
    // Widths count characters, not bytes: "普通" is 2 wide, though it has 6 bytes.
    const std::u32string text = engine::ToCharacters(sString);
    // A text that is already wide enough comes back uncut; EnsureLength does the cutting.
    if (iLength <= int(text.size()) || size_t(eAlign) > size_t(Alignment::Center))
        return std::string(sString);

    const size_t missing = size_t(iLength) - text.size();
    // Indexed by Alignment. Centering "ab" in 5 leaves 3 missing and puts 1 before it, so the odd
    // one goes behind: "-ab--".
    const size_t before = std::array{size_t(0), missing, missing / 2}[size_t(eAlign)];
    return engine::ToUtf8(
        std::u32string(size_t(iLength), sChar).replace(before, text.size(), text));
}

std::optional<std::string> PadWithChar(std::string_view sString, int iLength, char sAlign,
                                       char32_t sChar) {
    // The position in "LRC" becomes the Alignment value, so the two orders must agree. Small
    // letters count as well.
    const size_t alignment = std::string_view("LRC").find(Capital(sAlign));
    if (alignment == std::string_view::npos) return std::nullopt;
    return PadWithChar(sString, iLength, Alignment(alignment), sChar);
}

std::string EnsureLength(std::string_view sval, int len, char32_t cPadChar, Alignment eAlign) {
    const std::string cut =
        engine::ToUtf8(engine::ToCharacters(sval).substr(0, size_t(std::max(len, 0))));
    // Without a padding character there is no padded text, and the cut one is returned, perhaps
    // shorter than len.
    return PadWithChar(cut, len, eAlign, cPadChar).value_or(cut);
}

// ---- Tags

std::string AddTag(std::string_view body, std::string_view tag, std::string_view tagContent) {
    // "hi" with "b" gives "<b>hi</b>"; with content "x" it gives "<b=x>hi</b>".
    return fmt::format("<{0}{1}{2}>{3}</{0}>", tag, tagContent.empty() ? "" : "=", tagContent,
                       body);
}

std::string Colorize(std::string_view body, engine::Color color) {
    const auto [r, g, b, a] = ConvertUtil::ToColor32(color);
    return AddTag(body, "color", fmt::format("{:02X}{:02X}{:02X}{:02X}", r, g, b, a));
}

// ---- Builders

static std::vector<std::string>& SpareBuilders() {
    // Made on first use, so it is ready whatever the order in which static objects start.
    static std::vector<std::string> builders(10);
    return builders;
}

std::string GetPooledStringBuilder() {
    if (SpareBuilders().empty()) return {};
    // Moved out before the pop, so the builder takes its memory along.
    std::string builder = std::move(SpareBuilders().back());
    SpareBuilders().pop_back();
    return builder;
}

void ReleasePooledStringBuilder(std::string&& toRelease) {
    static constexpr size_t k_mostPooled = 10000;

    toRelease.clear();
    // Beyond the limit nothing is moved, and the cleared string stays with the caller.
    if (SpareBuilders().size() < k_mostPooled) SpareBuilders().push_back(std::move(toRelease));
}

} // namespace Kelvane::Utility::StringUtil
