#pragma once

namespace engine {
class Remote;
}

// Plays the real game from its title on, by fingers alone, and may read whatever it likes. It is
// no part of the game, which knows nothing of it.
namespace pilot {

struct Options;

// Prints a line for each run. All that is wrong is logged as an error.
void Play(engine::Remote& game, const Options& options);

} // namespace pilot
