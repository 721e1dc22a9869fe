/*
 * Keeps a question out of sight by scaling it to zero, and shows it by scaling it to one while the
 * camera stops following the player. Both answers end in ClosePanel, which hides the question,
 * lets the camera follow again and launches the rocket.
 */
#include "ui/manager/continue_menu.h"

#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"
#include "game/hall/born_place.h"
#include "game/hall/born_place_manager.h"
#include "ui/widgets/custom_button.h"

void ContinueMenu::Describe(engine::Fields<ContinueMenu>& fields) {
    fields.Add<&ContinueMenu::BtnConfirm, &ContinueMenu::BtnReject>();
}

void ContinueMenu::OnCreate() {
    Ins = this;
    for (auto press :
         {&CustomButton::OnPointerClickEvent_Confirm, &CustomButton::OnSubmitDownEvent}) {
        (*BtnConfirm.*press).Connect(this, &ContinueMenu::OnConfirmContinue);
        (*BtnReject.*press).Connect(this, &ContinueMenu::OnRejectContinue);
    }
    Object().SetLocalScale({});
}

void ContinueMenu::ShowContinueMenu() { Ins->Show(true); }

void ContinueMenu::Show(bool isShown) {
    Object().SetLocalScale(isShown ? engine::Vec3(1, 1, 1) : engine::Vec3());
    if (MainLevelScene* level = MainLevelScene::Instance())
        level->ToggleCameraFollowPlayer(!isShown, Object());
}

void ContinueMenu::OnRejectContinue() {
    // Nothing here waits for the write to end: the panel closes and the run starts straight after.
    if (MainLevelScene* level = MainLevelScene::Instance()) level->WriteAllAsync();
    ClosePanel();
}

void ContinueMenu::ClosePanel() {
    Show(false);
    MainLevelScene* level = MainLevelScene::Instance();
    // Without a level there is nothing to launch, so the menu is just hidden.
    if (!level) return;
    BornPlaceManager::BornPlaceMIns()->TheBornPlace()->OnCompleteLaunchAnim();
    level->LaunchRocketToStartLevel();
}
