#pragma once

#include <fmt/core.h>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

// Two numbers of a recipe: "440>220" glides from one to the other, "5/.01" are a pair.
struct Two {
    float first = 0;
    float second = 0;
};

// What both sounds and scores are written in. All of these throw what they don't understand.
float ReadNumber(std::string_view text);
Two ReadTwo(std::string_view text); // a single number counts for both
std::vector<std::string_view> Words(std::string_view text, std::string_view separator = " ");

// A line with all lines below it that are indented. Those that begin with # are comments.
struct Statement {
    int line;
    std::string text;
};
std::vector<Statement> Statements(std::string_view text);

struct TextFile {
    std::string path;
    std::string text;
};

// A word "key:value" gives the member of that key its value; a word without value is a 1.
template <class T> struct RecipeKey {
    std::string_view name;
    std::variant<float T::*, Two T::*> member;
};

template <class T, size_t N>
void ReadKey(std::string_view word, const RecipeKey<T> (&keys)[N], T& recipe) {
    const size_t colon = word.find(':');
    const std::string_view value = colon == word.npos ? "1" : word.substr(colon + 1);
    for (const auto& [name, member] : keys) {
        if (name != word.substr(0, colon)) continue;
        if (const auto* number = std::get_if<float T::*>(&member))
            recipe.*(*number) = ReadNumber(value);
        else
            recipe.*std::get<Two T::*>(member) = ReadTwo(value);
        return;
    }
    throw std::runtime_error(fmt::format("nobody knows \"{}\"", word));
}

} // namespace engine
