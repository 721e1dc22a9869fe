/*
 * Starts the launch on the pad and keeps the player from acting while it lasts.
 * LaunchRocketAndEnterDungeon takes the permission away and OnCompleteLaunchAnim, called by
 * LaunchUnitAnim at the end, gives it back.
 */
#include "game/hall/born_place.h"

#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "ui/hud/battle/battle_info_show_mng.h"

void BornPlace::Describe(engine::Fields<BornPlace>& fields) {
    fields.Add<&BornPlace::PlayerBornTrans, &BornPlace::UnlockTalentNPCTrans,
               &BornPlace::UnlockGearNPCTrans, &BornPlace::TechNPCTrans,
               &BornPlace::UnlockMechaNPCTrans, &BornPlace::ArmsDealerNPCTrans,
               &BornPlace::MissionCenterNPCTrans, &BornPlace::PeripheralModuleNPCPlacement,
               &BornPlace::SortGroup, &BornPlace::m_rocketDoorAnim>();
}

void BornPlace::LaunchRocketAndEnterDungeon() {
    m_rocketDoorAnim->SetBool("Launch", true);
    LetPlayerAct(false);
}

void BornPlace::OnCompleteLaunchAnim() { LetPlayerAct(true); }

// Actions and weapon display change together, both with this object as the source, so a block and
// its release name the same one. A current player and the battle display have to exist.
void BornPlace::LetPlayerAct(bool isAllowed) {
    Player::Current()->TogglePlayerActionPermit(isAllowed, Object());
    BattleInfoShowMng::Instance()->ToggleWeaponRotHUDByGo(isAllowed, Object());
}

void BornPlace::ResetLaunchRocketDoor() {
    m_rocketDoorAnim->SetBool("Launch", false);
    m_rocketDoorAnim->Object().Find<engine::SpriteRenderer>()->SetPicture(nullptr);
}
