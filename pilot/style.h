#pragma once

#include <string_view>

namespace pilot {

struct Style {
    std::string_view name;
    double reaction;   // seconds until it sees what has appeared
    float alertness;   // the share of the time in which it dodges at all
    bool isDeliberate; // it minds its heat, uses its skills and aims by hand
    bool isUnhurt;
};

inline constexpr Style k_styles[] = {
    {"careful", 0.25, 1, true, false},
    {"clumsy", 0.6, 0.25f, false, false},
    {"unhurt", 0.25, 1, true, true},
};

} // namespace pilot
