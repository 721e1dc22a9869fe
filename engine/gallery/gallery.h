#pragma once

#include "engine/world.h"

namespace engine {

// One room that shows every visual service at once. It is no part of any game.
SceneSource GalleryScene();

} // namespace engine
