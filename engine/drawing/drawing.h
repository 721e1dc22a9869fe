#pragma once

namespace engine {

// Teaches the catalogue pictures, palettes and gradings, and the components that show them.
void RegisterDrawing();

} // namespace engine
