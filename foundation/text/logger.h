#pragma once

#include "engine/component.h"

#include <atomic>
#include <deque>
#include <mutex>

namespace engine {
class Label;
}

// Shows the latest five log lines along the lower edge of the screen while it is enabled.
class Logger : public engine::Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    engine::Ref<engine::Label> m_label;
    int m_listener = 0;
};

namespace Kelvane::Utility {

// Keeps the latest errors for testers, with time and origin, while LogOnScreen is set.
class LoggerWriter : public engine::Component {
public:
    static constexpr size_t k_errorLogOnScreen = 3;

    std::atomic<bool> LogOnScreen = false;

    void OnFirstFrame() override;
    void OnDestroy() override;

    std::deque<std::string> ScreenLogs() const;
    void ClearErrorLogOnScreen();

private:
    mutable std::mutex m_mutex; // workers log, too
    std::deque<std::string> m_screenLogs;
    int m_listener = 0;
};

} // namespace Kelvane::Utility
