#pragma once

namespace engine {

// Whether the world is better drawn in fewer pixels, as the length of frames tells: when they come
// late for a whole second. Whether there is room again shows only when it is tried. So each try in
// vain lets the next one wait twice as long, and the picture doesn't flicker between the two.
class Sharpness {
public:
    bool IsCoarse() const { return m_isCoarse; }
    void TakeFrame(float seconds, float dueSeconds);

private:
    void TakeSecond(bool isLate);

    bool m_isCoarse = false;
    int m_secondsInTime = 0; // one after the other, since the last change
    int m_patience = 0;      // as many of them make it sharp again

    float m_second = 0; // the present one, as far as it has come
    int m_frames = 0, m_lateFrames = 0;
};

} // namespace engine
