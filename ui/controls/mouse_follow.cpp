#include "ui/controls/mouse_follow.h"

#include "engine/drawing/camera.h"
#include "engine/input/input.h"
#include "game/stage/camera_manager.h"

void MouseFollow::OnPhysicsStep() {
    if (!CameraManager::Exists()) return;
    const engine::Vec2 mouse = engine::World::Current().Get<engine::Input>().MousePosition();
    const engine::Vec2 way =
        Object().Position().XY() - CameraManager::Instance()->MainCamera().ToWorld(mouse).XY();
    if (Length(way) >= 0.01f) Object().SetRight(way);
}
