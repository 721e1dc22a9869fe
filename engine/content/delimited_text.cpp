/*
 * Splits a text table into rows of cells in one pass. A view of the unread rest shrinks from the
 * front, and both functions cut from it, so each goes on where the other stopped. The whole text
 * is kept beside it only to count lines for an error.
 */
#include "engine/content/delimited_text.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

namespace engine {

// Takes the quoted cell at the start of the text, with its quotes.
static std::string TakeQuoted(std::string_view& text, std::string_view whole) {
    const size_t start = whole.size() - text.size();
    std::string cell;
    text.remove_prefix(1);
    while (true) {
        const size_t quote = text.find('"');
        if (quote == text.npos)
            throw std::runtime_error(
                fmt::format("a quote begins in line {} and never ends",
                            1 + std::ranges::count(whole.substr(0, start), '\n')));
        cell += text.substr(0, quote);
        text.remove_prefix(quote + 1);
        if (!text.starts_with('"')) return cell;
        cell += '"';
        text.remove_prefix(1);
    }
}

std::vector<std::vector<std::string>> ReadDelimitedText(std::string_view whole, char delimiter) {
    // The closing 0 ends the set for find_first_of and isn't a delimiter itself.
    const char ends[] = {delimiter, '\r', '\n', 0};
    std::vector<std::vector<std::string>> rows;
    std::string_view text = whole;
    while (!text.empty()) {
        auto& row = rows.emplace_back();
        while (true) {
            std::string cell = text.starts_with('"') ? TakeQuoted(text, whole) : std::string();
            const size_t end = std::min(text.find_first_of(ends), text.size());
            // What follows a closing quote up to the next delimiter is joined on: "a"b gives ab.
            row.push_back(std::move(cell) + std::string(text.substr(0, end)));
            text.remove_prefix(end);
            if (!text.starts_with(delimiter)) break;
            text.remove_prefix(1);
        }
        // Together these take \r\n, \r or \n as one break; a break at the very end starts no
        // further row.
        if (text.starts_with('\r')) text.remove_prefix(1);
        if (text.starts_with('\n')) text.remove_prefix(1);
    }
    return rows;
}

} // namespace engine
