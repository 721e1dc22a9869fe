/*
 * Puts a coloured label made from the header in front of each message and passes the line to the
 * engine's log. The level picks both the look and the engine function, except that verbose lines
 * go out as plain information.
 */
#include "foundation/text/log_util.h"

#include "engine/base/log.h"

namespace Kelvane::Utility {

using LogUtil::LogType;

std::string LogUtil::Colorize(std::string_view text, LogType level) {
    static constexpr struct {
        // In the order of LogType, whose value is the index.
        const char* colour;
        const char* label;
    } k_looks[] = {{"green", "普通"}, {"yellow", "注意"}, {"red", "错误"}, {"grey", "详情"}};
    if (text.empty()) return {};
    // The cast turns a negative level into a huge one, so one comparison covers both ends.
    if (size_t(level) >= std::size(k_looks)) throw std::invalid_argument("no such level");
    const auto& [colour, label] = k_looks[int(level)];
    // "Save" as a warning becomes "<color=yellow>注意 ➤ [ Save ]</color> ➤ ".
    return fmt::format("<color={}>{} ➤ [ {} ]</color> ➤ ", colour, label, text);
}

void LogUtil::Log(std::string_view message, std::string_view header) {
    engine::LogInfo("{} {}", Colorize(header, LogType::Normal), message);
}
void LogUtil::LogWarning(std::string_view message, std::string_view header) {
    engine::LogWarning("{} {}", Colorize(header, LogType::Warning), message);
}
void LogUtil::LogError(std::string_view message, std::string_view header) {
    engine::LogError("{} {}", Colorize(header, LogType::Error), message);
}
void LogUtil::LogVerbose(std::string_view message, std::string_view header) {
    engine::LogInfo("{} {}", Colorize(header, LogType::Verbose), message);
}

} // namespace Kelvane::Utility
