#pragma once

namespace engine {

// A room of the desert in the middle of a fight, with its camera: what our pictures are judged in.
void BuildDesertFight();

} // namespace engine
