/*
 * Cuts recipe text into statements, words and numbers. Words returns views into the text it is
 * given, which must outlive them, while Statements copies.
 */
#include "engine/audio/recipe_text.h"

#include "engine/content/json.h"

namespace engine {

float ReadNumber(std::string_view text) {
    if (const auto number = ParseNumber(text)) return *number;
    throw std::runtime_error(fmt::format("\"{}\" is no number", text));
}

Two ReadTwo(std::string_view text) {
    const size_t between = text.find_first_of(">/");
    const float first = ReadNumber(text.substr(0, between));
    return {first, between == text.npos ? first : ReadNumber(text.substr(between + 1))};
}

std::vector<std::string_view> Words(std::string_view text, std::string_view separator) {
    std::vector<std::string_view> words;
    while (!text.empty()) {
        const size_t end = text.find(separator);
        // Separators in a row, or at the beginning, yield no empty words.
        if (end != 0) words.push_back(text.substr(0, end));
        text.remove_prefix(end == text.npos ? text.size() : end + separator.size());
    }
    return words;
}

std::vector<Statement> Statements(std::string_view text) {
    std::vector<Statement> statements;
    for (int line = 1; !text.empty(); line++) {
        const size_t end = std::min(text.find('\n'), text.size());
        const std::string_view words = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        // Blank lines are tested first, so that words[0] exists. Skipped lines still count for the
        // line numbers. Only a # in the first column makes a comment.
        if (words.find_first_not_of(' ') == words.npos || words[0] == '#') continue;
        // The indent is kept when lines are joined, and so separates the last word of one from the
        // first of the next.
        if (words[0] == ' ' && !statements.empty())
            statements.back().text += words;
        else
            statements.push_back({line, std::string(words)});
    }
    return statements;
}

} // namespace engine
