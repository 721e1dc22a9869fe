#pragma once

#include "engine/input/input.h"

#include <filesystem>

namespace engine {

// Touches and keys written down with their times, see Options::Help.
class FingerScript {
public:
    FingerScript() = default;
    explicit FingerScript(const std::filesystem::path& file); // errors name file and line

    // Feeds what is due at that many seconds since the start.
    void Play(Input& input, double now);

private:
    struct Line {
        double time;
        std::function<void(Input&)> play;
    };
    std::vector<Line> m_lines;
    size_t m_next = 0;
};

} // namespace engine
