#pragma once

namespace engine {
class SceneObject;
}

// The touch controls: in their places around the play field, and in all their states in between.
void BuildControlsPage(engine::SceneObject& page);
