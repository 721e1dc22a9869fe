/*
 * Finds, prints and counts versions of four numbers with optional flags and branch. Parsing takes
 * runs of characters off the front of the text, and starts again one character later when a number
 * is missing. Counting goes through `Number`, which picks the field, and `Set`, which also resets
 * the last number.
 */
#include "foundation/numeric/game_version.h"

#include "foundation/text/cells.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <limits>
#include <stdexcept>

namespace Kelvane {

static bool IsDigit(char c) { return c >= '0' && c <= '9'; }
static bool IsOfAWord(char c) {
    return IsDigit(c) || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_';
}

// Takes the mark and the run of characters behind it off the text, if both are there.
static std::string_view TakeRun(std::string_view& text, std::string_view mark, bool (*fits)(char)) {
    // A missing mark or an empty run leaves the text as it was, so the next attempt sees the same
    // position.
    if (!text.starts_with(mark)) return {};
    const auto begin = text.begin() + mark.size();
    const std::string_view run(begin, std::find_if_not(begin, text.end(), fits));
    if (!run.empty()) text.remove_prefix(mark.size() + run.size());
    return run;
}

GameVersion::GameVersion(std::string_view _budleVersion) {
    using Utility::StringExtensions::ToInt;

    for (size_t start = 0; start < _budleVersion.size(); start++) {
        std::string_view rest = _budleVersion.substr(start);
        // Braces evaluate from left to right, which matters because each call shortens `rest` for
        // the next.
        const std::array numbers{TakeRun(rest, "", IsDigit), TakeRun(rest, ".", IsDigit),
                                 TakeRun(rest, ".", IsDigit), TakeRun(rest, ".", IsDigit)};
        if (std::ranges::any_of(numbers, &std::string_view::empty)) continue;

        for (size_t i = 0; i < numbers.size(); i++) Number(Element(i)) = ToInt(numbers[i]);
        OptionalFlags = TakeRun(rest, ".", IsOfAWord);
        OptionalBranchMark = TakeRun(rest, "_", IsOfAWord);
        return;
    }
    throw std::invalid_argument(fmt::format("\"{}\" is no version", _budleVersion));
}

std::string GameVersion::ToString() const {
    // A blank word drops its mark too, so no lone "." or "_" is printed.
    const auto marked = [](char mark, const std::string& word) {
        return Utility::StringExtensions::IsNullOrWhiteSpace(word) ? "" : mark + word;
    };
    return fmt::format("{}.{}.{}.{}{}{}", m_majorIdx, m_moduleIdx, m_saveIdx, FuncIdx,
                       marked('.', OptionalFlags), marked('_', OptionalBranchMark));
}

void GameVersion::Add(Element element) {
    int& number = Number(element);
    // Tested before adding, because signed overflow is undefined.
    if (number == std::numeric_limits<int>::max()) throw std::overflow_error("no later version");
    Set(number, number + 1);
}

void GameVersion::Substract(Element element) {
    // Raising to 1 first makes 0 stay 0, while 5 becomes 4.
    Set(Number(element), std::max(Number(element), 1) - 1);
}

int& GameVersion::Number(Element element) {
    // The order must match `Element`, whose value is the index; the two text elements lie beyond
    // the end and throw.
    const std::array numbers{&m_majorIdx, &m_moduleIdx, &m_saveIdx, &FuncIdx};
    if (size_t(element) >= numbers.size()) throw std::logic_error("only numbers can be counted");
    return *numbers[size_t(element)];
}

void GameVersion::Set(int& number, int value) {
    // The reset comes first because `number` may be `FuncIdx` itself: adding to 17 writes 0 and
    // then 18. The other way round the new value would be lost.
    FuncIdx = 0;
    number = value;
}

} // namespace Kelvane
