#pragma once

namespace engine {
class SceneObject;
}

// The map of a sub-level with cells of every look, and the small one beside it.
void BuildMapPage(engine::SceneObject& page);
void BuildContinuePage(engine::SceneObject& page);
