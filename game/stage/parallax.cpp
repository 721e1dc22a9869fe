#include "game/stage/parallax.h"

#include "engine/fields.h"
#include "game/stage/camera_manager.h"

void Parallax::Describe(engine::Fields<Parallax>& fields) {
    fields.Add<&Parallax::m_share, &Parallax::m_camera>();
}

void Parallax::OnCreate() { m_home = Object().LocalPosition().XY(); }

void Parallax::OnLateFrame() {
    if (!m_camera) m_camera = &CameraManager::Instance()->MainCamera();
    engine::Vec2 camera = m_camera->Object().Position().XY();
    if (const engine::SceneObject* around = Object().Parent()) camera = around->ToLocal(camera);
    Object().SetLocalPosition({m_home + camera * m_share, Object().LocalPosition().z});
}
