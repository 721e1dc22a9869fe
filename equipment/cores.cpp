/*
 * Gives three cores their own code: one activates an extra passive, one holds a speed buff while
 * it is installed, one resets the clock on unloading.
 */
#include "equipment/cores.h"

#include "abilities/buffs/buff.h"
#include "actors/player/player.h"
#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"

void CoreTriLaunchSinglePro::Describe(engine::Fields<CoreTriLaunchSinglePro>& fields) {
    fields.Base<BasicCore>();
    fields.Add<&CoreTriLaunchSinglePro::TriggerLaunchProPAbPre>();
}

void CoreTriLaunchSinglePro::StartOwnEffect() {
    if (TriggerLaunchProPAbPre) ActiveAssignedPAb(*TriggerLaunchProPAbPre);
}

void CoreMessager::Describe(engine::Fields<CoreMessager>& fields) {
    fields.Base<BasicCore>();
    fields.Add<&CoreMessager::SpdBuffPre, &CoreMessager::SpdUpInNormal>();
}

void CoreMessager::StartOwnEffect() {
    Player& player = *RelativePlayer();
    // The handle is kept because SpecialUnloadAction ends the buff through it. The player is read
    // unchecked, so the core needs an owner first.
    m_NormalSpdBuff = player.PlaceBuff(*SpdBuffPre, player, {.effectValue = SpdUpInNormal});
}

void CoreMessager::SpecialUnloadAction() {
    BasicCore::SpecialUnloadAction();
    EndBuff(m_NormalSpdBuff);
}

// A window that has stopped the game lets it go on by itself.
void CoreFocus::SpecialUnloadAction() {
    BasicCore::SpecialUnloadAction();
    // A scale of 0 stays 0, while 0.3 goes back to 1.
    if (engine::TimeScale() != 0) MainLevelScene::ChangeTimeScale(1);
}
