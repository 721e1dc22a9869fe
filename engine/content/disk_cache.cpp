#include "engine/content/disk_cache.h"

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fmt/format.h>
#include <memory>
#include <unistd.h>

namespace engine {

namespace {

struct Header {
    uint64_t hash;
    uint64_t size;
};

struct Closer {
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using File = std::unique_ptr<std::FILE, Closer>;

std::filesystem::path PathOf(const std::string& name) {
    const auto variable = [](const char* which) {
        const char* value = std::getenv(which);
        return std::filesystem::path(value ? value : "");
    };
    std::filesystem::path folder = variable("XDG_CACHE_HOME");
    if (!folder.is_absolute()) folder = variable("HOME") / ".cache";
    return folder / "zodirovu" / name;
}

} // namespace

uint64_t HashOf(std::string_view text, uint64_t seed) {
    uint64_t hash = 0xcbf29ce484222325 ^ seed * 0x9e3779b97f4a7c15;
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
    return file && std::fread(place(header.size), 1, header.size, file.get()) == header.size;
}

// Written beside its place and moved there, so that nobody ever reads half a file.
void detail::WriteCached(const std::string& name, uint64_t hash, const void* data, size_t size) {
    static std::atomic<int> s_number;
    const std::filesystem::path path = PathOf(name);
    const std::string draft = fmt::format("{}.{}.{}", path.string(), getpid(), ++s_number);
    std::error_code problem;
    std::filesystem::create_directories(path.parent_path(), problem);
    File file(std::fopen(draft.c_str(), "wb"));
    if (!file) return;
    const Header header{hash, size};
    const bool isWhole = std::fwrite(&header, sizeof header, 1, file.get()) == 1 &&
                         std::fwrite(data, 1, size, file.get()) == size;
    if (std::fclose(file.release()) == 0 && isWhole)
        std::filesystem::rename(draft, path, problem);
    else
        std::filesystem::remove(draft, problem);
}

} // namespace engine
