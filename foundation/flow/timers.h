#pragma once

#include "engine/ref.h"

#include <functional>
#include <optional>

namespace Kelvane {

enum class TimerState { Idle, Running, Pause, Done };

// All times are seconds. The commands give the timer itself, to be chained.
class ITimer {
public:
    virtual ~ITimer() = default;
    virtual float Duration() const = 0;
    virtual float Elapsed() const = 0;
    virtual TimerState State() const = 0;
    virtual ITimer& Pause() = 0;
    virtual ITimer& Start() = 0;
    virtual ITimer& Stop() = 0;
    virtual ITimer& SetDuration(float newDuration) = 0;
};

// Cooldowns and time windows, in real time: whoever asks learns how it stands.
class Timer final : public ITimer {
public:
    Timer() = default;
    Timer(float duration, bool autoStart) : m_duration(duration) {
        if (autoStart) Start();
    }

    float Duration() const override { return m_duration; }
    float Elapsed() const override; // at most the duration
    TimerState State() const override;
    Timer& Pause() override;
    Timer& Start() override; // from zero, also after a pause
    Timer& Stop() override;
    Timer& SetDuration(float newDuration) override;

private:
    float m_duration = 0;
    std::optional<double> m_startupTime;
    std::optional<double> m_pauseTime;
};

// Counts game time and calls back: in every frame before its end, and once at its end.
class AdvancedTimer final : public ITimer, public engine::Identified {
public:
    using Callback = std::function<void(AdvancedTimer&)>;

    AdvancedTimer(float duration, bool isAutoStart, Callback onUpdate = {},
                  Callback onCompleted = {});

    float Duration() const override { return m_duration; }
    float Elapsed() const override { return m_elapsed; }
    TimerState State() const override { return m_state; }
    AdvancedTimer& Pause() override;
    AdvancedTimer& Start() override; // goes on where a pause stopped it
    AdvancedTimer& Stop() override;
    AdvancedTimer& SetDuration(float newDuration) override;

private:
    void Advance();

    float m_duration;
    float m_elapsed = 0;
    TimerState m_state = TimerState::Idle;
    uint32_t m_run = 0; // a new one for each start: loops of earlier ones end
    Callback m_onUpdate;
    Callback m_onCompeleted;
};

} // namespace Kelvane
