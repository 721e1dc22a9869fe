#pragma once

#include <filesystem>
#include <string>

namespace engine {

// Where the platform keeps what belongs to a program. The first write makes the folder, if it can.

// What the player makes with it.
std::filesystem::path UserFolder(const std::string& program);

// What was delivered with it. On a phone the package unpacks it beside the player's files; else it
// is the nearest folder "content" beside the executable or above it.
std::filesystem::path ContentFolder(const std::string& program);

// What can be made anew.
std::filesystem::path CacheFolder(const std::string& program);

} // namespace engine
