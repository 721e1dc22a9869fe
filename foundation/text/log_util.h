#pragma once

#include <string>

// Log lines with a coloured label in front.
namespace Kelvane::Utility::LogUtil {

enum class LogType { Normal, Warning, Error, Verbose };

std::string Colorize(std::string_view text, LogType level);

void Log(std::string_view message, std::string_view header);
void LogWarning(std::string_view message, std::string_view header);
void LogError(std::string_view message, std::string_view header);
void LogVerbose(std::string_view message, std::string_view header);

} // namespace Kelvane::Utility::LogUtil
