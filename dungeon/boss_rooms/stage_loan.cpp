/*
 * Remembers what a room has taken from the player and passes on only real changes to the level and
 * the camera manager. The flags make it possible to give back everything at any moment, whatever
 * was taken before.
 */
#include "dungeon/boss_rooms/stage_loan.h"

#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"

static CameraController& MainCam() { return MainLevelScene::Instance()->MainCamControl(); }

void StageLoan::HoldPlayer(bool holds) {
    // The exchange stores the new state and yields the old one: take, take, give back sends one
    // ban and one permit.
    if (std::exchange(m_holdsPlayer, holds) != holds)
        MainLevelScene::Instance()->TogglePlayerActionPermit(!holds, m_borrower.Object());
}

void StageLoan::HoldCamera(bool holds) {
    if (std::exchange(m_holdsCamera, holds) != holds)
        MainCam().ToggleCamFollowPlayer(!holds, m_borrower.Object());
}

void StageLoan::LookAt(engine::Vec3 place, float travelTime) {
    HoldCamera(true);
    MainCam().MoveToAssignedPos(place, travelTime);
}

void StageLoan::GiveBackCamera(float travelTime) {
    HoldCamera(false);
    // Sent even if the camera was not held.
    MainCam().ReturnToPlayerPos(travelTime);
}

void StageLoan::ChangeView(float size) {
    // The first size stays until GiveBackAll: a view of 8 followed by one of 10 remains 8.
    if (!std::exchange(m_hasChangedView, true))
        CameraManager::Instance()->ChangeCameraSize(size, m_borrower);
}

void StageLoan::ShiftView(engine::Vec2 offset, engine::Vec2 leaning) {
    m_hasShiftedView = true;
    MainCam().SetPosOffset(offset);
    MainCam().LeanTowards(m_borrower.Object().Position().XY() + offset, leaning);
}

void StageLoan::GiveBackControl() {
    HoldPlayer(false);
    HoldCamera(false);
}

void StageLoan::GiveBackAll() {
    GiveBackControl();
    if (std::exchange(m_hasChangedView, false))
        CameraManager::Instance()->RestoreCameraSize(m_borrower);
    if (m_hasShiftedView) ShiftView({}, {});
    // Has to come last, as the neutral ShiftView above sets the flag again.
    m_hasShiftedView = false;
}
