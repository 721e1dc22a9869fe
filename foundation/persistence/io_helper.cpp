/*
 * Seals texts into files and opens them again, with both the cipher and the disk left to a worker
 * so that the caller is not held up. Renaming is done at once on the calling thread.
 */
#include "foundation/persistence/io_helper.h"

#include "engine/base/log.h"
#include "engine/storage/files.h"
#include "foundation/persistence/cipher.h"

namespace Kelvane::Utility {

namespace fs = std::filesystem;

engine::Task<> IOHelper::WriteAsync(fs::path file, std::string rawData, std::string password) {
    // Captured by copy, since the parameters are gone once this function returns, perhaps before
    // the worker has begun.
    return engine::OnWorker([=] { engine::WriteFile(file, Seal(rawData, password)); });
}

engine::Task<std::string> IOHelper::ReadAsync(fs::path file, std::string password) {
    const auto rawData = std::make_shared<std::string>(); // the worker may outlive this
    co_await engine::OnWorker([=] { *rawData = Unseal(engine::ReadFile(file), password); });
    co_return std::move(*rawData);
}

void IOHelper::RenameFile(const fs::path& file, const std::string& newName) {
    if (!fs::exists(file)) return;
    const fs::path renamed = file.parent_path() / newName;
    engine::LogInfo("RenameFile -- Old file full path: {} --)", file.string());
    engine::LogInfo("RenameFile -- New file full path: {} --)", renamed.string());
    // A file that already has the new name is replaced.
    fs::rename(file, renamed);
}

} // namespace Kelvane::Utility

std::filesystem::path ZoDirovu::ConstString::SavePath() { return engine::DataFolder() / "Save"; }
