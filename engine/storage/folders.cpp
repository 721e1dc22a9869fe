#include "engine/storage/folders.h"

#include <SDL_filesystem.h>
#include <SDL_platform.h>
#include <SDL_stdinc.h>
#include <memory>

namespace engine {

namespace fs = std::filesystem;

fs::path UserFolder(const std::string& program) {
    const std::unique_ptr<char, decltype(&SDL_free)> path(SDL_GetPrefPath(nullptr, program.c_str()),
                                                          &SDL_free);
    return path ? path.get() : "";
}

fs::path ContentFolder(const std::string& program) {
    if (SDL_GetPlatform() == std::string_view("Android")) return UserFolder(program) / "content";
    const fs::path executable = fs::read_symlink("/proc/self/exe");
    for (fs::path folder = executable.parent_path();; folder = folder.parent_path()) {
        if (fs::is_directory(folder / "content")) return folder / "content";
        if (folder == folder.root_path())
            throw std::runtime_error("there is no folder \"content\" near " + executable.string());
    }
}

fs::path CacheFolder(const std::string& program) {
    const auto variable = [](const char* name) {
        const char* const value = std::getenv(name);
        return fs::path(value ? value : "");
    };
    if (const fs::path caches = variable("XDG_CACHE_HOME"); caches.is_absolute())
        return caches / program;
    if (const fs::path home = variable("HOME"); home.is_absolute())
        return home / ".cache" / program;
    const fs::path user = UserFolder(program); // an app has nothing else
    return user.empty() ? user : user / "cache";
}

} // namespace engine
