/*
 * Works out per platform where a program's files lie. On Android SDL names one folder that holds
 * content and cache as well; elsewhere the XDG variables or the home folder decide, and content is
 * searched for upwards from the executable.
 */
#include "engine/storage/folders.h"

#include <SDL_filesystem.h>
#include <SDL_platform.h>
#include <SDL_stdinc.h>
#include <memory>

namespace engine {

namespace fs = std::filesystem;

static bool IsPhone() { return SDL_GetPlatform() == std::string_view("Android"); }

// Where the variable says, or else in the user's home.
static fs::path HomeFolder(const char* variable, const char* place) {
    const auto named = [](const char* name) {
        const char* const value = std::getenv(name);
        return fs::path(value ? value : "");
    };
    // An unset, empty or relative value falls through to the home folder: with
    // XDG_CACHE_HOME=cache and HOME=/home/player the result is /home/player/.cache.
    if (const fs::path folder = named(variable); folder.is_absolute()) return folder;
    return "/" / named("HOME") / place;
}

fs::path UserFolder(const std::string& program) {
    if (!IsPhone()) return HomeFolder("XDG_DATA_HOME", ".local/share") / program;
    const std::unique_ptr<char, decltype(&SDL_free)> path(SDL_GetPrefPath(nullptr, program.c_str()),
                                                          &SDL_free);
    return path ? path.get() : "";
}

fs::path ContentFolder(const std::string& program) {
    if (IsPhone()) return UserFolder(program) / "content";
    const fs::path executable = fs::read_symlink("/proc/self/exe");
    // For /opt/game/bin/run it tries /opt/game/bin, /opt/game, /opt and /. The root is its own
    // parent, so without the check below the loop would never end.
    for (fs::path folder = executable.parent_path();; folder = folder.parent_path()) {
        if (fs::is_directory(folder / "content")) return folder / "content";
        if (folder == folder.root_path())
            throw std::runtime_error("there is no folder \"content\" near " + executable.string());
    }
}

fs::path CacheFolder(const std::string& program) {
    return IsPhone() ? UserFolder(program) / "cache"
                     : HomeFolder("XDG_CACHE_HOME", ".cache") / program;
}

} // namespace engine
