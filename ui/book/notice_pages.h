#pragma once

namespace engine {
class SceneObject;
}

void BuildManualPage(engine::SceneObject& page);
void BuildFirstFightPage(engine::SceneObject& page);
void BuildOverheatPage(engine::SceneObject& page);
void BuildMissionsPage(engine::SceneObject& page); // one under way, one to be paid, one on offer
