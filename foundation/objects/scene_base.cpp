/*
 * Makes the newest scene script the current one and notes its scene's index and name.
 */
#include "foundation/objects/scene_base.h"

#include "engine/world.h"

namespace Kelvane::Scene {

void SceneBase::OnCreate() {
    s_current = this;
    m_buildIdx = engine::World::Current().SceneIndex();
    m_sceneName = engine::World::Current().SceneName();
}

} // namespace Kelvane::Scene
