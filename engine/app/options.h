#pragma once

#include "engine/base/vec.h"
#include "engine/localization/language.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>

namespace engine {

// What the command line asks for.
struct Options {
    bool headless = false;
    std::string scene; // empty: the first one
    std::optional<double> seconds;
    std::optional<uint64_t> seed;
    std::string orders;  // in the program's own words
    std::string fingers; // file names
    std::string picture;
    std::string recording;
    std::optional<double> strip; // seconds between the frames of the picture
    std::optional<SystemLanguage> language;
    std::optional<Vec2> size;
    bool help = false;

    // Without the program's name. What can't be understood throws std::invalid_argument with a
    // sentence for whoever typed it.
    static Options Parse(std::span<const char* const> arguments);
    static const char* Help();
};

} // namespace engine
