#pragma once

#include <vector>

namespace engine {

struct ClassInfo;

// Teaches the catalogue everything that the engine can read, before content is loaded.
void RegisterEngine();

// Of the engine and of the game, in the order of their names.
std::vector<const ClassInfo*> RegisteredClasses();

} // namespace engine
