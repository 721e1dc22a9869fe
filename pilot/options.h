#pragma once

#include "pilot/style.h"

#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace pilot {

struct Options {
    uint64_t seed = 1;
    int runs = 1;
    Style style = k_styles[0];
    bool isRestless = false;
    int frameRate = 60;
    uint32_t mecha = 0;           // 0: whichever the save has
    std::string save, keep, film; // folders
    std::string recording;
    std::string size; // as the game takes it
    bool isWatched = false;
    bool help = false;

    // What can't be understood throws std::invalid_argument.
    static Options Parse(std::span<const char* const> arguments);
    static const char* Help();
};

} // namespace pilot
