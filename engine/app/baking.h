#pragma once

namespace engine {

// Bakes all pictures that were never baked, also in the palettes in which templates show them, so
// that none of it happens during play.
void BakePictures();

} // namespace engine
