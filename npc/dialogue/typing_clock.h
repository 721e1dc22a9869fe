#pragma once

#include "npc/dialogue/line_parser.h"

#include <optional>

// Tells how much of a line is to be seen, and carries out its timed tags on the way.
class TypingClock {
public:
    // What a frame has brought.
    struct Strokes {
        int heard = 0; // new characters, but for skipped ones
        std::optional<TimedTag> shake;
    };

    float TypingSpeed = 30; // characters a second
    float SkippingTypingSpeed = 5000;

    int VisibleCount() const { return m_isCleared ? 0 : m_typed; }
    bool IsWaiting() const { return m_isHalted; } // for the player, in the middle of the line
    bool IsDone() const { return m_isDone; }
    float VolumeOr(float usual) const { return Volume.value_or(usual); }

    void Begin(const ParsedLine& line); // speed and volume stay as the last line has left them
    Strokes Advance(float seconds);
    void Skip(); // to the end or the next halt; not during the first character
    void Resume();
    void ResetSpeedAndVolume();

private:
    void Obey(const TimedTag& tag, Strokes& strokes);

    std::map<int, std::vector<TimedTag>> m_tags; // that have not run yet
    int m_length = 0;
    int m_typed = 0;
    float timervalue = 0; // in characters
    float WaitingTime = 0;
    bool m_isHalted = false;
    bool m_isSkipping = false;
    bool m_isCleared = false;
    bool m_isDone = true;
    std::optional<float> ChangeTypingSpeed;
    std::optional<float> Volume;
};
