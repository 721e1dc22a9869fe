/*
 * Keeps made data in one file for each name, behind a header that tells what it was made from, how
 * long it is and its checksum. Both IsCached and ReadCached go through OpenCached, which settles
 * from the header and the file's size whether the file fits; ReadCached then checks the bytes
 * themselves. A file that doesn't fit counts as absent, so that the caller makes the data anew and
 * WriteCached replaces it.
 */
#include "engine/content/disk_cache.h"

#include "engine/base/log.h"
#include "engine/storage/folders.h"

#include <atomic>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <fmt/format.h>
#include <memory>
#include <unistd.h>
#include <zlib.h>

namespace engine {

namespace {

struct Header {
    uint64_t hash; // of what it was made from
    uint64_t size;
    uint64_t check; // of what follows
};

struct Closer {
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using File = std::unique_ptr<std::FILE, Closer>;

// Names come from content, which may be anybody's: none of them can lead out of the folder.
std::filesystem::path PathOf(const std::string& name) {
    // The name goes in only as the 16 hex digits of its hash, so slashes and dots in it can't act
    // as a path.
    return CacheFolder(CACHE_NAME) / fmt::format("{:016x}", HashOf(name));
}

uint64_t CheckOf(const void* data, size_t size) {
    return crc32_z(0, static_cast<const unsigned char*>(data), size);
}

} // namespace

uint64_t HashOf(std::string_view text, uint64_t seed) {
    uint64_t hash = 0xcbf29ce484222325 ^ seed * 0x9e3779b97f4a7c15;
    // The bytes are taken unsigned, or those above 127 would hash differently where char is
    // signed.
    for (unsigned char c : text) hash = (hash ^ c) * 0x100000001b3;
    return hash;
}

// Behind its header; absent when the file is of something else, or has lost its end.
static File OpenCached(const std::string& name, uint64_t hash, Header& header) {
    File file(std::fopen(PathOf(name).c_str(), "rb"));
    std::error_code problem;
    if (!file || std::fread(&header, sizeof header, 1, file.get()) != 1 || header.hash != hash ||
        std::filesystem::file_size(PathOf(name), problem) != sizeof header + header.size)
        return {};
    return file;
}

bool IsCached(const std::string& name, uint64_t hash) {
    Header header;
    return OpenCached(name, hash, header) != nullptr;
}

bool detail::ReadCached(const std::string& name, uint64_t hash,
                        const std::function<void*(size_t)>& place) {
    Header header;
    const File file = OpenCached(name, hash, header);
    if (!file) return false;
    void* const data = place(header.size);
    // The bytes are already in the caller's buffer when the check fails, so on false its contents
    // mean nothing.
    return std::fread(data, 1, header.size, file.get()) == header.size &&
           CheckOf(data, header.size) == header.check;
}

static bool WriteWhole(const std::string& path, const Header& header, const void* data) {
    const File file(std::fopen(path.c_str(), "wb"));
    // The flush brings out write errors, such as a full disk, while they can still be told: the
    // closer drops what fclose returns.
    return file && std::fwrite(&header, sizeof header, 1, file.get()) == 1 &&
           std::fwrite(data, 1, header.size, file.get()) == header.size &&
           std::fflush(file.get()) == 0;
}

// Written beside its place and moved there, so that nobody ever reads half a file.
void detail::WriteCached(const std::string& name, uint64_t hash, const void* data, size_t size) {
    static std::atomic<int> s_number;
    static std::atomic_flag s_isTold;
    const std::filesystem::path path = PathOf(name);
    // Process id and number keep two writers of one name, in threads or processes, out of each
    // other's draft.
    const std::string draft = fmt::format("{}.{}.{}", path.string(), getpid(), ++s_number);
    std::error_code problem;
    if (std::filesystem::create_directories(path.parent_path(), problem); problem)
        errno = problem.value();
    else if (WriteWhole(draft, {hash, size, CheckOf(data, size)}, data))
        return std::filesystem::rename(draft, path, problem);
    // Taken before the removal, which may change errno.
    const int reason = errno;
    std::filesystem::remove(draft, problem);
    if (!s_isTold.test_and_set())
        LogWarning("Pictures and sounds can't be kept in \"{}\" ({}): each start takes longer.",
                   path.parent_path().string(), std::strerror(reason));
}

} // namespace engine
