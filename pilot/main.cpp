#include "game/program.h"
#include "pilot/options.h"
#include "pilot/pilot.h"

#include <cstdio>

int main(int argc, char** argv) {
    pilot::Options options;
    try {
        options = pilot::Options::Parse(std::span(argv, size_t(argc)).subspan(1));
    } catch (const std::invalid_argument& mistake) {
        std::fprintf(stderr, "%s\n--help tells the options\n", mistake.what());
        return 2;
    }
    if (options.help) return std::fputs(pilot::Options::Help(), stdout) < 0;

    engine::Program program = GameProgram();
    program.play = [&](engine::Remote& game) { pilot::Play(game, options); };

    const std::string seed = std::to_string(options.seed);
    std::vector arguments{"--seed", seed.c_str(), "--language", "en"};
    if (!options.size.empty()) arguments.insert(arguments.end(), {"--size", options.size.c_str()});
    if (!options.recording.empty())
        arguments.insert(arguments.end(), {"--record", options.recording.c_str()});
    if (!options.isWatched) arguments.push_back("--headless");
    return engine::RunApp(program, arguments);
}
