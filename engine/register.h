#pragma once

namespace engine {

// Teaches the catalogue everything that the engine can read, before content is loaded.
void RegisterEngine();

} // namespace engine
