#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The rows of a text table, each a list of cells. A cell with a delimiter, a line break or a quote
// in it stands in double quotes, where two quotes mean one. A quote that never ends is an error
// that names its line.
std::vector<std::vector<std::string>> ReadDelimitedText(std::string_view text, char delimiter);

} // namespace engine
