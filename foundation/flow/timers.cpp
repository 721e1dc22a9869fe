/*
 * Two ways to keep time. `Timer` stores moments of real time and works out its state whenever it
 * is asked, so nothing runs in between. `AdvancedTimer` has to call back, so each effective start
 * launches a coroutine that adds the frame time until the timer is paused, stopped, restarted,
 * finished or gone.
 */
#include "foundation/flow/timers.h"

#include "engine/routine.h"

#include <algorithm>

namespace Kelvane {

TimerState Timer::State() const {
    // This is tested before the pause, so pausing a timer that was not started leaves it idle.
    if (!m_startupTime) return TimerState::Idle;
    if (m_pauseTime) return TimerState::Pause;
    // Done is not remembered: 4 s after the start, a duration of 3 gives `Done`, and raising it to
    // 10 gives `Running` again.
    return engine::RealNow() < *m_startupTime + double(m_duration) ? TimerState::Running
                                                                   : TimerState::Done;
}

float Timer::Elapsed() const {
    switch (State()) {
    case TimerState::Idle:
        return 0;
    case TimerState::Running:
        return float(engine::RealNow() - *m_startupTime);
    case TimerState::Pause:
        // A pause may come after the end, hence the cap.
        return std::min(float(*m_pauseTime - *m_startupTime), m_duration);
    case TimerState::Done:
        return m_duration;
    }
    return 0;
}

Timer& Timer::Start() {
    m_startupTime = engine::RealNow();
    m_pauseTime.reset();
    return *this;
}

Timer& Timer::Pause() {
    m_pauseTime = engine::RealNow();
    return *this;
}

Timer& Timer::Stop() {
    m_startupTime.reset();
    m_pauseTime.reset();
    return *this;
}

Timer& Timer::SetDuration(float newDuration) {
    m_duration = newDuration;
    return *this;
}

AdvancedTimer::AdvancedTimer(float duration, bool isAutoStart, Callback onUpdate,
                             Callback onCompleted)
    : m_duration(duration), m_onUpdate(std::move(onUpdate)),
      m_onCompeleted(std::move(onCompleted)) {
    if (isAutoStart) Start();
}

AdvancedTimer& AdvancedTimer::Start() {
    if (m_state == TimerState::Running) return *this;
    m_state = TimerState::Running;

    // The timer may be gone, stopped or started anew whenever the loop goes on.
    [](engine::Ref<AdvancedTimer> timer, uint32_t run) -> engine::Task<> {
        // The lambda captures nothing, because the lambda object is gone after the first
        // suspension, while its parameters live on in the coroutine. After start, pause and start
        // within one frame, the first loop holds run 1, finds 2 and ends.
        const auto isRunning = [&] {
            return timer && timer->m_run == run && timer->m_state == TimerState::Running;
        };
        // Waiting first keeps callbacks out of `Start`, and so out of the constructor.
        co_await engine::NextFrame();
        while (isRunning()) {
            timer->Advance();
            co_await engine::NextFrame();
        }
    }(this, ++m_run);
    return *this;
}

void AdvancedTimer::Advance() {
    m_elapsed += engine::FrameTime();
    if (m_elapsed < m_duration) {
        if (m_onUpdate) m_onUpdate(*this);
        return;
    }
    // Time and state are final before the call, so the callback reads the exact duration and may
    // start the timer anew.
    m_elapsed = m_duration;
    m_state = TimerState::Done;
    // The copy keeps the callable alive even if the call destroys the timer and its members.
    if (const Callback completed = m_onCompeleted) completed(*this); // it may end this timer
}

AdvancedTimer& AdvancedTimer::Pause() {
    m_state = TimerState::Pause;
    return *this;
}

AdvancedTimer& AdvancedTimer::Stop() {
    m_elapsed = 0;
    m_state = TimerState::Idle;
    return *this;
}

AdvancedTimer& AdvancedTimer::SetDuration(float newDuration) {
    m_duration = newDuration;
    return *this;
}

} // namespace Kelvane
