#pragma once

#include "engine/routine.h"

#include <filesystem>

// Files under a pass phrase, written and read on another thread.
namespace Kelvane::Utility::IOHelper {

engine::Task<> WriteAsync(std::filesystem::path file, std::string rawData, std::string password);
engine::Task<std::string> ReadAsync(std::filesystem::path file, std::string password);

// Within its folder. Nothing happens when there is no such file.
void RenameFile(const std::filesystem::path& file, const std::string& newName);

} // namespace Kelvane::Utility::IOHelper

namespace Kelvane {
using namespace Utility;
}

namespace ZoDirovu::ConstString {

std::filesystem::path SavePath(); // where all saves lie
inline constexpr std::string_view NoEquipmentValue = "----";

} // namespace ZoDirovu::ConstString
