#pragma once

#include "engine/base/color.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What the tags around a character say.
struct TextStyle {
    float size = 0;
    std::optional<Color> color; // none: that of the whole text
    bool isBold = false;
    int link = -1;
    int picture = -1; // the character stands for this one
};

// A text without its tags. They may nest:
//     <color=#FF0000> <color=FF0000CC> <color=red> </color>   <size=30> </size>   <b> </b>
//     <link="id"> </link>   <sprite=Key of a picture>
// Anything else in angle brackets is text like any other.
struct MarkedText {
    struct Run {
        size_t first = 0;
        TextStyle style;
    };
    std::u32string characters;
    std::vector<Run> runs; // at least one
    std::vector<std::string> links;
    std::vector<std::string> pictures;

    void Read(std::string_view text, float size);
};

} // namespace engine
