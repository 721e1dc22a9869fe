/*
 * Shifts its object from its first local position by a share of the camera's position, taken in
 * the parent's space.
 */
#include "game/stage/parallax.h"

#include "engine/drawing/camera.h"
#include "engine/fields.h"
#include "engine/world.h"

void Parallax::Describe(engine::Fields<Parallax>& fields) { fields.Add<&Parallax::m_share>(); }

void Parallax::OnCreate() { m_home = Object().LocalPosition().XY(); }

void Parallax::OnLateFrame() {
    if (!m_camera) m_camera = engine::World::Current().FindFirst<engine::Camera>();
    if (!m_camera) return;
    engine::Vec2 camera = m_camera->Object().Position().XY();
    if (const engine::SceneObject* around = Object().Parent()) camera = around->ToLocal(camera);
    // Counted from m_home each time, so nothing adds up: home 2, camera 10 and share 0.5 give 7.
    Object().SetLocalPosition({m_home + camera * m_share, Object().LocalPosition().z});
}
