#pragma once

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Json = nlohmann::ordered_json; // members keep the order of the file

// Where in a document a value stands: member names and list places from the outside in.
using JsonPath = std::vector<std::string>;

// Something wrong in a file of ours, with file and line.
class ContentError : public std::runtime_error {
public:
    ContentError(const std::string& file, int line, const std::string& message);
};

// A number and nothing else.
std::optional<float> ParseNumber(std::string_view text);

// Refuses broken text and repeated members. The file's name serves the error alone.
Json ParseJson(std::string_view text, const std::string& file);

// The line of a value, or of the innermost one around it that exists.
int LineOf(std::string_view text, const JsonPath& path);

} // namespace engine
