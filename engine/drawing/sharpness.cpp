/*
 * Gathers frames until they fill a second, judges that second late or in time, and goes coarse or
 * back to sharp by it.
 */
#include "engine/drawing/sharpness.h"

#include <algorithm>

namespace engine {

static constexpr int k_firstPatience = 10, k_longestPatience = 640;

void Sharpness::TakeFrame(float seconds, float dueSeconds) {
    m_second += seconds;
    m_frames++;
    if (seconds > dueSeconds * 1.25f) m_lateFrames++;
    if (m_second < 1) return;
    // Fewer of them are hitches, which fewer pixels don't mend.
    TakeSecond(m_lateFrames * 6 >= m_frames);
    m_second = 0;
    m_frames = m_lateFrames = 0;
}

void Sharpness::TakeSecond(bool isLate) {
    if (!m_isCoarse && isLate) {
        // Late again before the patience has run out doubles it: 10, 20, 40, up to 640. It starts
        // at 0, so the first time doesn't count as in vain.
        const bool wasInVain = m_secondsInTime < m_patience;
        m_patience = wasInVain ? std::min(2 * m_patience, k_longestPatience) : k_firstPatience;
        m_isCoarse = true;
    }
    m_secondsInTime = isLate ? 0 : m_secondsInTime + 1;
    if (m_isCoarse && m_secondsInTime >= m_patience) {
        m_isCoarse = false;
        m_secondsInTime = 0;
    }
}

} // namespace engine
