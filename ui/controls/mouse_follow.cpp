/*
 * Turns an object's right side away from the mouse's place in the world on each physics step, as
 * long as there is a camera manager.
 */
#include "ui/controls/mouse_follow.h"

#include "engine/drawing/camera.h"
#include "engine/input/input.h"
#include "game/stage/camera_manager.h"

void MouseFollow::OnPhysicsStep() {
    const CameraManager* cameras = CameraManager::Find();
    if (!cameras) return;
    const engine::Vec2 mouse = engine::World::Current().Get<engine::Input>().MousePosition();
    const engine::Vec2 way = Object().Position().XY() - cameras->MainCamera().ToWorld(mouse).XY();
    // Too short a way has no usable direction, so the object keeps the one it had.
    if (Length(way) >= 0.01f) Object().SetRight(way);
}
