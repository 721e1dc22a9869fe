/*
 * Keeps a mark at the edge of the screen, turned towards an object in the world. The place is
 * worked out once on starting, so that it is right from the beginning, and again on each frame.
 */
#include "ui/hud/battle/pos_tips.h"

#include "enemies/enemy.h"
#include "engine/fields.h"
#include "engine/ui/rectangle.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"

void GenPosTip::Describe(engine::Fields<GenPosTip>& fields) {
    fields.Base<BasicUI>();
    fields.Add<&GenPosTip::RotateParent, &GenPosTip::RotatePartDis, &GenPosTip::OffsetValue>();
}

void GenPosTip::InitGenPosTip(engine::SceneObject& sourceObj) {
    RelObj = &sourceObj;
    UpdateSelfPosition();
}

void GenPosTip::UpdateSelfPosition() {
    // Once the object is gone the mark stays where it was last put.
    if (!RelObj) return;
    const auto& screen = engine::Rectangle::Of(*Object().Parent());
    CameraController& camera = *CameraManager::Instance()->MainCameraController();
    const engine::Vec2 edge = camera.GetPosFromEnemyToward(screen, RelObj->Position());
    const engine::Vec2 outward = Normalized(edge);

    // Pulled back towards the middle: an edge point of (200, 0) with an OffsetValue of 10 gives
    // (190, 0). An angle of 0 points up.
    Object().SetLocalPosition(edge - outward * OffsetValue);
    (RotateParent ? *RotateParent : Object()).SetLocalAngle(SignedAngle({0, 1}, outward));
    if (RotateParent) RotateParent->SetLocalPosition(outward * RotatePartDis);
}

void EnemyPosTip::InitEnemyPosTip(Enemy& enemy) {
    enemy.MyPosTip = this;
    InitGenPosTip(enemy.Object());
}
