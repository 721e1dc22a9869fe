/*
 * Types a line by letting a timer, counted in characters, run ahead of the number shown. Begin
 * loads a parsed line, and Advance takes a frame's seconds, runs the tags due at the present
 * position and then shows the next character. A halt stops it until Resume, a pause until its time
 * is spent.
 */
#include "npc/dialogue/typing_clock.h"

void TypingClock::Begin(const ParsedLine& line) {
    m_tags = line.EventList;
    m_length = line.WordCount;
    m_typed = 0;
    timervalue = WaitingTime = 0;
    m_isHalted = m_isSkipping = m_isCleared = m_isDone = false;
}

TypingClock::Strokes TypingClock::Advance(float seconds) {
    Strokes strokes;
    if (m_isHalted || m_isDone) return strokes;
    if (WaitingTime > 0 && !m_isSkipping) {
        WaitingTime -= seconds;
        return strokes;
    }

    WaitingTime = 0;
    timervalue +=
        seconds * (m_isSkipping ? SkippingTypingSpeed : ChangeTypingSpeed.value_or(TypingSpeed));
    // A character shows once the timer reaches its index: at 10 a second, a first frame of 0.1 s
    // brings the timer to 1 and shows two.
    while (float(m_typed) <= timervalue) {
        // Extracting removes the tags, so a halt or pause does not run again when the line goes on
        // from the same place.
        if (const auto here = m_tags.extract(m_typed))
            for (const TimedTag& tag : here.mapped()) Obey(tag, strokes);
        if (m_isHalted || WaitingTime > 0) {
            // Drops the surplus time, so that no burst of characters follows the wait.
            timervalue = float(m_typed);
            break;
        }
        m_isDone = m_typed == m_length;
        if (m_isDone) break;
        m_typed++;
        if (!m_isSkipping) strokes.heard++;
    }
    return strokes;
}

void TypingClock::Skip() {
    if (m_typed > 1) m_isSkipping = true;
}

void TypingClock::Resume() { m_isHalted = m_isSkipping = false; }

void TypingClock::ResetSpeedAndVolume() {
    ChangeTypingSpeed.reset();
    Volume.reset();
}

void TypingClock::Obey(const TimedTag& tag, Strokes& strokes) {
    switch (tag.kind) {
    case TimedTag::Kind::Pause:
        if (!m_isSkipping) WaitingTime += tag.value;
        break;
    case TimedTag::Kind::Halt:
        m_isHalted = true;
        break;
    case TimedTag::Kind::Speed:
        ChangeTypingSpeed = tag.value;
        break;
    case TimedTag::Kind::DefaultSpeed:
        ChangeTypingSpeed.reset();
        break;
    case TimedTag::Kind::Volume:
        Volume = tag.value;
        break;
    case TimedTag::Kind::DefaultVolume:
        Volume.reset();
        break;
    case TimedTag::Kind::Clear:
        m_isCleared = true;
        break;
    case TimedTag::Kind::Shake:
        strokes.shake = tag;
        break;
    }
}
