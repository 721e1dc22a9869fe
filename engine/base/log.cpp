/*
 * Writes entries to standard error, keeps the latest in memory and passes them on to listeners.
 * Entries, count and listeners share one lock, which Write holds until the last listener returns,
 * so other threads that log wait that long.
 */
#include "engine/base/log.h"

#include <cstdio>
#include <deque>
#include <exception>
#include <mutex>

namespace engine {

static constexpr size_t k_recentEntries = 256;

static struct {
    std::recursive_mutex mutex; // workers log too, and so may a listener
    bool infoOn = true;
    int errors = 0;
    int nextNumber = 1;
    std::deque<LogEntry> recent;
    std::vector<std::pair<int, std::function<void(const LogEntry&)>>> listeners;
} s_log;

bool Log::InfoIsOn() { return s_log.infoOn; }
void Log::SetInfoOn(bool on) { s_log.infoOn = on; }

void Log::Write(LogEntry entry) {
    // In the order of LogKind, which is the index.
    static constexpr const char* k_prefixes[] = {"", "warning: ", "error: ", "exception: "};
    std::scoped_lock lock(s_log.mutex);
    std::fprintf(stderr, "%s%s%s%s\n", k_prefixes[int(entry.kind)], entry.text.c_str(),
                 entry.trace.empty() ? "" : "\n  ", entry.trace.c_str());
    // Relies on LogKind listing Error and Exception last.
    if (entry.kind >= LogKind::Error) s_log.errors++;
    s_log.recent.push_back(entry);
    if (s_log.recent.size() > k_recentEntries) s_log.recent.pop_front();
    // The loop runs over a copy, as Unlisten would otherwise erase from the list being walked. A
    // listener withdrawn meanwhile still gets this entry.
    const auto listeners = s_log.listeners; // one of them may withdraw
    for (const auto& [number, listener] : listeners) listener(entry);
}

int Log::ErrorCount() {
    std::scoped_lock lock(s_log.mutex);
    return s_log.errors;
}

std::vector<LogEntry> Log::Recent() {
    std::scoped_lock lock(s_log.mutex);
    return {s_log.recent.begin(), s_log.recent.end()};
}

// Listeners and the switch for information stay as they are.
void Log::Clear() {
    std::scoped_lock lock(s_log.mutex);
    s_log.errors = 0;
    s_log.recent.clear();
}

int Log::Listen(std::function<void(const LogEntry&)> listener) {
    std::scoped_lock lock(s_log.mutex);
    s_log.listeners.emplace_back(s_log.nextNumber, std::move(listener));
    // Numbers count up and aren't given out again, so an old one can't withdraw a later listener.
    return s_log.nextNumber++;
}

void Log::Unlisten(int number) {
    std::scoped_lock lock(s_log.mutex);
    std::erase_if(s_log.listeners, [=](const auto& entry) { return entry.first == number; });
}

void LogCurrentException(std::string_view during) {
    try {
        // Throws the current exception again to find out its type. This has to be called from
        // within a catch block: with nothing to rethrow, the program terminates.
        throw;
    } catch (const std::exception& exception) {
        Log::Write({LogKind::Exception, exception.what(), std::string(during)});
    } catch (...) {
        Log::Write({LogKind::Exception, "unknown exception", std::string(during)});
    }
}

} // namespace engine
