/*
 * Carries out the steps of the launch, which Describe registers as events. StartLaunch lifts the
 * base sprite in the drawing order, and CompleteLaunch hands over from the hall to the level.
 */
#include "game/hall/launch_unit_anim.h"

#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "game/hall/born_place.h"
#include "game/hall/born_place_manager.h"
#include "ui/manager/continue_menu.h"

using Unit = LaunchUnitAnim;

void Unit::Describe(engine::Fields<Unit>& fields) {
    fields.Add<&Unit::AnimCont, &Unit::BaseSprite, &Unit::CabinCloseSFXPre>();
    fields.Event<&Unit::StartLaunch, &Unit::PlayCabinCloseSFX, &Unit::CompleteLaunch,
                 &Unit::ShowContinueMenu>();
}

void Unit::StartLaunch() {
    static constexpr int k_aboveTheHall = 500;
    BaseSprite->SetOrder(k_aboveTheHall);
}

void Unit::PlayCabinCloseSFX() { PlaySound(CabinCloseSFXPre, Object().Position()); }

// The run starts while the archive is still being written.
void Unit::CompleteLaunch() {
    MainLevelScene& level = *MainLevelScene::Instance();
    level.WriteAllAsync();
    // Clears the flag on this unit's own animator reference.
    AnimCont->SetBool("Launch", false);
    // Gives back the control that LaunchRocketAndEnterDungeon took, before the level begins its
    // run. The manager and its place must still exist here.
    BornPlaceManager::BornPlaceMIns()->TheBornPlace()->OnCompleteLaunchAnim();
    level.LaunchRocketToStartLevel();
}

void Unit::ShowContinueMenu() { ContinueMenu::ShowContinueMenu(); }
