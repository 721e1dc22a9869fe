#pragma once

namespace engine {
class SceneObject;
}

// What tells how the mecha is: heat, points, buffs and load.
void BuildHudPage(engine::SceneObject& page);
