/*
 * Turns the requests for a slower or faster game into one engine time scale. Place and Withdraw
 * edit the two lists and then call Apply, while SetDirectly goes past the lists and can hold time
 * at 0.
 */
#include "game/flow/level/time_scale.h"

#include "engine/base/log.h"
#include "engine/clock.h"

#include <algorithm>

void TimeScaleRequests::Place(engine::Identity source, float value, ETypeOfTimeChange type) {
    if (type == ETypeOfTimeChange::BulletTime) {
        const auto held = std::ranges::find(m_TimeChangeRequList, source, &BulletTime::source);
        if (held != m_TimeChangeRequList.end())
            held->value = value;
        else
            m_TimeChangeRequList.push_back({source, value});
    } else if (value > 0)
        m_factors.push_back(value);
    else
        return engine::LogError("Time can't run {} times as fast: ignored.", value);
    Apply();
}

void TimeScaleRequests::Withdraw(engine::Identity source, float value, ETypeOfTimeChange type) {
    if (type == ETypeOfTimeChange::BulletTime) {
        if (!std::erase_if(m_TimeChangeRequList,
                           [&](const BulletTime& held) { return held.source == source; }))
            return;
    } else {
        // Factors carry no source, so the value must be exactly the one placed. With 0.5 placed
        // twice, one withdrawal takes the scale from 0.25 to 0.5.
        const auto held = std::ranges::find(m_factors, value);
        if (held == m_factors.end()) return;
        m_factors.erase(held);
    }
    Apply();
}

void TimeScaleRequests::SetDirectly(float scale) {
    m_isStopped = scale == 0;
    engine::SetTimeScale(scale);
}

// Computed anew each time: no rounding error stays behind.
void TimeScaleRequests::Apply() const {
    // Requests made while time is stopped still change the lists and count from the first Apply
    // after the stop has ended.
    if (m_isStopped) return;
    float scale = 1;
    if (!m_TimeChangeRequList.empty())
        scale = std::ranges::min(m_TimeChangeRequList, {}, &BulletTime::value).value;
    for (float factor : m_factors) scale *= factor;
    engine::SetTimeScale(scale);
}
