#pragma once

#include "engine/ref.h"

#include <string>

// Log lines with a coloured label in front.
namespace Kelvane::Utility::LogUtil {

enum class LogType { Normal, Warning, Error, Verbose };

std::string Colorize(std::string_view text, LogType level);

void Log(std::string_view message, std::string_view header);
void LogWarning(std::string_view message, std::string_view header);
void LogError(std::string_view message, std::string_view header);
void LogVerbose(std::string_view message, std::string_view header);

// With an object in front they say nothing, and callers count on it.
inline void Log(const engine::Identified&, std::string_view, std::string_view) {}
inline void LogWarning(const engine::Identified&, std::string_view, std::string_view) {}
inline void LogError(const engine::Identified&, std::string_view, std::string_view) {}
inline void LogVerbose(const engine::Identified&, std::string_view, std::string_view) {}

} // namespace Kelvane::Utility::LogUtil
