#pragma once

#include <fmt/core.h>
#include <functional>
#include <string>
#include <vector>

namespace engine {

enum class LogKind { Info, Warning, Error, Exception };

struct LogEntry {
    LogKind kind;
    std::string text;
    std::string trace; // where an exception came from, as far as it is known
};

// Information can be switched off, and is off from the start of the released game. Warnings,
// errors and exceptions always reach standard error and the list of recent entries.
class Log {
public:
    static bool InfoIsOn();
    static void SetInfoOn(bool on);

    static void Write(LogEntry entry);
    static int ErrorCount();               // errors and exceptions since the start or Clear
    static std::vector<LogEntry> Recent(); // the last 256 of all kinds, oldest first
    static void Clear();

    // Told of every entry that is written. Returns a number to withdraw it with.
    static int Listen(std::function<void(const LogEntry&)> listener);
    static void Unlisten(int number);
};

template <class... Args> void LogInfo(fmt::format_string<Args...> text, Args&&... args) {
    if (Log::InfoIsOn())
        Log::Write({LogKind::Info, fmt::format(text, std::forward<Args>(args)...), {}});
}
template <class... Args> void LogWarning(fmt::format_string<Args...> text, Args&&... args) {
    Log::Write({LogKind::Warning, fmt::format(text, std::forward<Args>(args)...), {}});
}
template <class... Args> void LogError(fmt::format_string<Args...> text, Args&&... args) {
    Log::Write({LogKind::Error, fmt::format(text, std::forward<Args>(args)...), {}});
}

// The exception being handled, with what was under way when it came.
void LogCurrentException(std::string_view during);

// Runs something whose failure must not end the game: what it throws is logged.
template <class Call> void LogFailures(std::string_view during, Call&& call) {
    try {
        call();
    } catch (...) {
        LogCurrentException(during);
    }
}

} // namespace engine
