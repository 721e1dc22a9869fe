/*
 * Reads the options, makes the pilot the one who plays the game, and runs the game on a temporary
 * data folder. A save to begin with is copied in before the start, and what was earned is copied
 * out at the end. Mistakes in the options and trouble with files give 2, and a finished run gives
 * the game's own exit code.
 */
#include "engine/storage/files.h"
#include "game/program.h"
#include "pilot/options.h"
#include "pilot/pilot.h"

#include <cstdio>

static void CopyFiles(const std::filesystem::path& from, const std::filesystem::path& to) {
    using enum std::filesystem::copy_options;
    std::filesystem::create_directories(to);
    std::filesystem::copy(from, to, recursive | overwrite_existing);
}

int main(int argc, char** argv) {
    pilot::Options options;
    try {
        options = pilot::Options::Parse(std::span(argv, size_t(argc)).subspan(1));
    } catch (const std::invalid_argument& mistake) {
        std::fprintf(stderr, "%s\n--help tells the options\n", mistake.what());
        return 2;
    }
    // Gives 0, or 1 if the text couldn't be written.
    if (options.help) return std::fputs(pilot::Options::Help(), stdout) < 0;

    engine::Program program = GameProgram();
    program.play = [&](engine::Remote& game) { pilot::Play(game, options); };

    const std::string seed = std::to_string(options.seed);
    // The entries point into seed and options, which therefore have to outlive RunApp.
    std::vector arguments{"--seed", seed.c_str(), "--language", "en"};
    if (!options.size.empty()) arguments.insert(arguments.end(), {"--size", options.size.c_str()});
    if (!options.recording.empty())
        arguments.insert(arguments.end(), {"--record", options.recording.c_str()});
    if (!options.isWatched) arguments.push_back("--headless");

    // Has to exist before the save is copied in, and until the result is copied out.
    const engine::TemporaryDataFolder played; // which the program shares
    try {
        if (!options.save.empty()) CopyFiles(options.save, engine::DataFolder());
        const int exitCode = engine::RunApp(program, arguments);
        if (!options.keep.empty()) CopyFiles(engine::DataFolder(), options.keep);
        return exitCode;
    } catch (const std::filesystem::filesystem_error& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
        return 2;
    }
}
