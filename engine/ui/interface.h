#pragma once

namespace engine {

// Teaches the catalogue the elements, controls and layouts of the interface.
void RegisterInterface();

} // namespace engine
