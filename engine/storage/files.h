#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

// Whole files; std::filesystem does the rest. What fails throws and names the file.
std::string ReadFile(const std::filesystem::path& file);

// Makes the folder if need be. Whoever reads meanwhile, or after a crash, finds the old file or
// the new one, each of them whole.
void WriteFile(const std::filesystem::path& file, std::string_view bytes);
// Clears away what such a crash left beside the file.
void RemoveUnfinishedWrites(const std::filesystem::path& file);

// Whether somebody holds the file with a lock (flock). False when there is no such file.
bool IsLocked(const std::filesystem::path& file);

// Says that the files of a folder belong to this process, until the lock ends or the process does.
class FolderLock {
public:
    FolderLock() = default;
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    // False while another one has it. A folder that doesn't exist yet is free.
    bool Take(const std::filesystem::path& folder);

private:
    int m_descriptor = -1;
};

// Where the program keeps what should outlive it.
std::filesystem::path DataFolder();
void SetDataFolder(const std::filesystem::path& folder);

// An empty data folder of its own for tests and headless play, gone with this object. Within
// another one it shares that one's, so that a test can start the game twice on the same files.
class TemporaryDataFolder {
public:
    TemporaryDataFolder();
    ~TemporaryDataFolder();
    TemporaryDataFolder(const TemporaryDataFolder&) = delete;
    TemporaryDataFolder& operator=(const TemporaryDataFolder&) = delete;

private:
    std::filesystem::path m_before;
};

} // namespace engine
