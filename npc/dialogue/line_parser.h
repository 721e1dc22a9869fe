#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

class DialogueProfile;

// What happens when the typing comes to a place of the line.
struct TimedTag {
    enum class Kind { Pause, Halt, Speed, DefaultSpeed, Volume, DefaultVolume, Clear, Shake };
    Kind kind{};
    float value = 0;   // seconds, characters a second, volume or strength
    float seconds = 0; // of a shake

    bool operator==(const TimedTag&) const = default;
};

struct WaveEffect {
    int StartIndex = 0;
    int EndIndex = 0; // the last character that moves
    float CurveScale = 0;

    bool operator==(const WaveEffect&) const = default;
};

struct JitterEffect {
    int StartIndex = 0;
    int EndIndex = 0;
    float AngleMultiplier = 0;
    float CurveScale = 0;

    bool operator==(const JitterEffect&) const = default;
};

// A line, ready to be typed. Places are counted in the characters that a label shows.
struct ParsedLine {
    std::string text; // with the label's own tags
    int WordCount = 0;
    std::map<int, std::vector<TimedTag>> EventList;
    std::vector<WaveEffect> waveEffects;
    std::vector<JitterEffect> jitterEffects;
    bool EnableVertexEffect = true; // not where a picture stands in the line
};

// Puts the values in the place of "<$name>", and takes out the tags that docs/people.md lists.
// One with a bad number is dropped, with an error in the log.
ParsedLine ParseLine(std::string_view line, const DialogueProfile* profile = nullptr,
                     std::string_view language = "");

std::string WithHalfWidthMarks(std::string_view text);
