#include "npc/hall/hall_npcs.h"

#include "actors/player/player.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"
#include "game/missions/mission_center_window.h"
#include "game/modules/module_window.h"
#include "game/stage/camera_controller.h"
#include "npc/shops/arms_dealer_window.h"
#include "npc/shops/mecha_seller_window.h"

using Kelvane::Window;

void ArmsDealerNPC::Listen() {
    Keep(Window::Get<ArmsDealerWindow>(), "ShowArmsDealer", Camera::GoesToFocus);
}

// ---- Mechas

void MechaSellerNPC::Describe(engine::Fields<MechaSellerNPC>& fields) {
    using N = MechaSellerNPC;
    fields.Base<BornPlaceNPC>();
    fields.Add<&N::m_PlayerInCourtPosition, &N::m_PlayerOutCourtPosition>();
}

void MechaSellerNPC::Listen() {
    Keep(Window::Get<MechaSellerWindow>(), "ShowMechaSeller", Camera::GoesToFocus);
}

void MechaSellerNPC::OnPlayerStandBy() {
    WindowKeeperNPC::OnPlayerStandBy();
    MyAnimator->SetTrigger("OnActive");
}

void MechaSellerNPC::OnPlayerWalkAway() {
    WindowKeeperNPC::OnPlayerWalkAway();
    MyAnimator->SetTrigger("OnDeactive");
}

void MechaSellerNPC::HoldPlayer() {
    m_walkingOut.Kill();
    WindowKeeperNPC::HoldPlayer();
    RelativePlayer()->AutoMove(m_PlayerInCourtPosition->Position(), k_playerMoveTime,
                               CharacterToward::Left);
}

void MechaSellerNPC::ReleasePlayer() {
    RelativePlayer()->AutoMove(m_PlayerOutCourtPosition->Position(), k_playerMoveTime,
                               CharacterToward::Left);
    m_walkingOut.Kill();
    m_walkingOut = engine::Tween(this).Wait(k_playerMoveTime).Then([this] {
        MainLevelScene::Instance()->MainCamControl().ReturnToPlayerPos(k_camReturnToPlayerTime);
        WindowKeeperNPC::ReleasePlayer();
    });
}

// ---- Modules and missions

void PeripheralModuleNPC::Listen() {
    Keep(Window::Get<PeripheralModuleModifierWindow>(), "ShowPeripheralModule", Camera::Stays);
}

void MissionCenterNPC::Listen() {
    OnFromAnyone("ShowMissionCenter", [] { Window::Get<MissionCenterWindow>().Enter(); });
}

void MissionCenterNPC::OnPlayerStandBy() {
    BornPlaceNPC::OnPlayerStandBy();
    MyAnimator->SetTrigger("OnActive");
}

void MissionCenterNPC::OnPlayerWalkAway() {
    BornPlaceNPC::OnPlayerWalkAway();
    MyAnimator->SetTrigger("OnDeactive");
}

// ---- Those who only talk

void UnlockGearNPC::Describe(engine::Fields<UnlockGearNPC>& fields) {
    fields.Base<BornPlaceNPC>();
    fields.Event<&UnlockGearNPC::ReCheck>();
}

void UnlockGearNPC::Listen() {
    OnFromAnyone("ShowGearUnlockPanel", [] {});
}

void TechgradeNPC::Describe(engine::Fields<TechgradeNPC>& fields) {
    fields.Base<BornPlaceNPC>();
    fields.Event<&TechgradeNPC::Recheck>();
}

void TechgradeNPC::Listen() {
    OnFromAnyone("OpenTechPanel", [this] { OpenPanel(); });
}
