/*
 * Holds two listeners to the engine's log: an overlay of the latest lines and a store of the
 * latest errors. Entries may come from any thread, so the listeners only add text under a mutex.
 * The overlay's label is touched by the component's own methods alone, and OnFrame carries the
 * waiting texts over to it.
 */
#include "foundation/text/logger.h"

#include "engine/base/log.h"
#include "engine/enum_names.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "engine/ui/rectangle.h"

#include <fmt/chrono.h>
#include <fmt/ranges.h>

static constexpr size_t k_lines = 5;
static constexpr float k_height = 140; // pixels

// Shared by all overlays. Workers log, too.
static struct {
    std::mutex mutex;
    // Texts wait in fresh until a frame stamps them and moves them to lines. The mutex guards
    // both.
    std::vector<std::string> fresh;
    std::deque<std::string> lines;
} s_log;

void Logger::OnCreate() {
    auto& canvas = engine::SceneObject::Create("Log", &Object()).Add<engine::Canvas>();
    canvas.SetConstantPixels(1);
    canvas.SetOrder(1000); // above the game's own
    m_label = &engine::SceneObject::Create("Lines", &canvas.Object()).Add<engine::Label>();
    m_label->SetFontSize(20);
    auto& place = engine::Rectangle::Of(m_label->Object());
    // Anchored to both lower corners, the strip follows the width of the screen, and k_height sets
    // its height.
    place.SetAnchors({0, 0}, {1, 0});
    place.SetOffsets({0, 0}, {0, k_height});
}

void Logger::OnEnable() {
    m_label->Object().SetActive(true);
    m_listener = engine::Log::Listen([](const engine::LogEntry& entry) {
        const std::scoped_lock lock(s_log.mutex);
        s_log.fresh.push_back(entry.text);
    });
}

void Logger::OnDisable() {
    // The label may be gone by now, but the listener must be removed in either case, or fresh
    // would go on filling with no frame to empty it.
    if (m_label) m_label->Object().SetActive(false);
    engine::Log::Unlisten(m_listener);
}

void Logger::OnFrame() {
    const std::scoped_lock lock(s_log.mutex);
    // The exchange takes all waiting texts and leaves an empty list. The time shown is that of
    // this frame, not of the logging.
    for (const std::string& text : std::exchange(s_log.fresh, {}))
        s_log.lines.push_back(fmt::format("{:g} - {}", Now(), text));
    while (s_log.lines.size() > k_lines) s_log.lines.pop_front();
    m_label->SetText(fmt::format("{}", fmt::join(s_log.lines, "\n")));
}

namespace Kelvane::Utility {

void LoggerWriter::OnFirstFrame() {
    // The listener holds this object's address, so OnDestroy has to remove it.
    m_listener = engine::Log::Listen([this](const engine::LogEntry& entry) {
        // Relies on the order of LogKind: Error and what comes after it are kept.
        if (!LogOnScreen || entry.kind < engine::LogKind::Error) return;
        const std::scoped_lock lock(m_mutex);
        m_screenLogs.push_back(fmt::format("\n {:%Y-%m-%d %H:%M:%S} {} \n {}\n {}",
                                           fmt::localtime(std::time(nullptr)),
                                           engine::NameOf(entry.kind), entry.text, entry.trace));
        if (m_screenLogs.size() > k_errorLogOnScreen) m_screenLogs.pop_front();
    });
}

void LoggerWriter::OnDestroy() { engine::Log::Unlisten(m_listener); }

std::deque<std::string> LoggerWriter::ScreenLogs() const {
    // The copy is made under the lock, so the caller can read it while workers go on logging.
    const std::scoped_lock lock(m_mutex);
    return m_screenLogs;
}

void LoggerWriter::ClearErrorLogOnScreen() {
    const std::scoped_lock lock(m_mutex);
    m_screenLogs.clear();
}

} // namespace Kelvane::Utility
