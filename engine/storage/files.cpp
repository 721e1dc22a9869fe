/*
 * Reads and replaces whole files through POSIX calls, tests and holds flock locks, and keeps one
 * data folder path for the whole process. A write fills a new file beside its target and renames
 * it over the target once the bytes are on the disk. Fail builds its exception from errno, so
 * clean-up before it has to preserve that value. DataFolder throws until SetDataFolder or a
 * TemporaryDataFolder has set a path.
 */
#include "engine/storage/files.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>
#include <vector>

namespace engine {

namespace fs = std::filesystem;

[[noreturn]] static void Fail(const char* what, const fs::path& file) {
    throw fs::filesystem_error(what, file, std::error_code(errno, std::generic_category()));
}

std::string ReadFile(const fs::path& file) {
    const int descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat status{};
    if (descriptor < 0 || fstat(descriptor, &status) != 0) Fail("can't open", file);
    std::string bytes(size_t(status.st_size), 0);
    size_t length = 0;
    ssize_t count = 1;
    // Reads up to the size found above: what is appended meanwhile is left out, and if the file
    // shrinks, read gives 0 and the result is cut to what came.
    while (count != 0 && length < bytes.size()) {
        count = read(descriptor, &bytes[length], bytes.size() - length);
        if (count >= 0)
            length += size_t(count);
        else if (errno != EINTR)
            break;
    }
    const int reason = errno;
    close(descriptor);
    errno = reason;
    if (count < 0) Fail("can't read", file);
    bytes.resize(length);
    return bytes;
}

static bool WriteAll(int descriptor, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t count = write(descriptor, bytes.data(), bytes.size());
        if (count >= 0)
            bytes.remove_prefix(size_t(count));
        else if (errno != EINTR)
            return false;
    }
    // The bytes must reach the disk before the rename, or a crash could leave the final name on an
    // incomplete file.
    return fsync(descriptor) == 0;
}

// Without this the disk may remember a file's new name only minutes later.
static void FlushNames(const fs::path& folder) {
    const int descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (descriptor < 0) return;
    fsync(descriptor);
    close(descriptor);
}

static constexpr const char* k_unfinished = ".unfinished.";

void WriteFile(const fs::path& file, std::string_view bytes) {
    if (file.has_parent_path()) fs::create_directories(file.parent_path());
    std::string fresh = file.string() + k_unfinished; // a name of its own: two threads may write
    fresh += "XXXXXX";
    // Fills in the six X in place, so fresh holds the real name from here on. In the target's own
    // folder the rename needn't cross file systems.
    const int descriptor = mkostemp(fresh.data(), O_CLOEXEC);
    if (descriptor < 0) Fail("can't make", file);
    const bool isWhole = WriteAll(descriptor, bytes);
    const bool isClosed = close(descriptor) == 0;
    if (isWhole && isClosed && std::rename(fresh.c_str(), file.c_str()) == 0)
        return FlushNames(file.parent_path());
    const int reason = errno;
    unlink(fresh.c_str());
    errno = reason;
    Fail("can't write", file);
}

void RemoveUnfinishedWrites(const fs::path& file) {
    if (!fs::exists(file.parent_path())) return;
    // Gathered first, because removing files during the iteration leaves open what the iterator
    // still yields.
    std::vector<fs::path> unfinished;
    for (const auto& entry : fs::directory_iterator(file.parent_path()))
        if (entry.path().string().starts_with(file.string() + k_unfinished))
            unfinished.push_back(entry.path());
    std::error_code problem; // they do no harm where they are
    for (const fs::path& left : unfinished) fs::remove(left, problem);
}

// Some file systems know no locks: there, nobody is kept out.
static bool IsHeldByAnother(int descriptor) {
    // Success leaves the lock on the descriptor until that is closed. A lock taken through a
    // separate open in this same process counts as another's too.
    return flock(descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

bool IsLocked(const fs::path& file) {
    const int descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0 && errno == ENOENT) return false;
    if (descriptor < 0) Fail("can't open", file);
    const bool isLocked = IsHeldByAnother(descriptor);
    close(descriptor); // gives the lock back
    return isLocked;
}

bool FolderLock::Take(const fs::path& folder) {
    // Stays open after a refusal, so a later call tries the same folder again. For a missing
    // folder nothing is held until a later call finds it.
    if (m_descriptor < 0) m_descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (m_descriptor < 0 && errno == ENOENT) return true;
    if (m_descriptor < 0) Fail("can't open", folder);
    return !IsHeldByAnother(m_descriptor);
}

FolderLock::~FolderLock() {
    if (m_descriptor >= 0) close(m_descriptor);
}

// ---- The data folder

static fs::path s_dataFolder;
static int s_temporaryFolders = 0;

fs::path DataFolder() {
    if (s_dataFolder.empty()) throw std::logic_error("nobody has named the data folder");
    return s_dataFolder;
}

void SetDataFolder(const fs::path& folder) { s_dataFolder = folder; }

TemporaryDataFolder::TemporaryDataFolder() : m_before(s_dataFolder) {
    if (s_temporaryFolders++ > 0) return;
    std::string folder =
        fs::temp_directory_path() / "playXXXXXX"; // killed games leave theirs behind
    if (!mkdtemp(folder.data())) Fail("can't make", folder);
    s_dataFolder = folder;
}

TemporaryDataFolder::~TemporaryDataFolder() {
    std::error_code problem; // what is left lies among the system's temporary files
    // Nested objects must end in the reverse order of their making: the last to go deletes
    // whatever s_dataFolder names then.
    if (--s_temporaryFolders == 0) fs::remove_all(s_dataFolder, problem);
    s_dataFolder = m_before;
}

} // namespace engine
