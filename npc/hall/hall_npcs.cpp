/*
 * Connects the hall's people with their windows and sells paints for mechas. Arms dealer, mecha
 * seller and module NPC leave the holding of player and camera to Keep; the mission centre opens
 * its window directly. A paint goes from the graph's value to Paint, then through a confirmation
 * to Buy if it costs anything, and ends in PutOn, which saves. The mecha seller also walks the
 * player in when holding him and out again before letting him go.
 */
#include "npc/hall/hall_npcs.h"

#include "actors/player/player.h"
#include "data/tables/icon_manager.h"
#include "data/tables/skin_data.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "equipment/basic_armor.h"
#include "equipment/basic_engine.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/missions/mission_center_window.h"
#include "game/modules/module_window.h"
#include "game/stage/camera_controller.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/shops/arms_dealer_window.h"
#include "npc/shops/mecha_seller_window.h"
#include "ui/framework/confirm_choice_panel.h"
#include "ui/manager/ui_manager.h"
#include "ui/widgets/interface_sound.h"

using Kelvane::Window;
using ZoDirovu::Data::IconManager;
using ZoDirovu::Data::SkinData;

void ArmsDealerNPC::Listen() {
    Keep(Window::Get<ArmsDealerWindow>(), "ShowArmsDealer", Camera::GoesToFocus);
}

// ---- Mechas

void MechaSellerNPC::Describe(engine::Fields<MechaSellerNPC>& fields) {
    using N = MechaSellerNPC;
    fields.Base<BornPlaceNPC>();
    fields.Add<&N::m_paints, &N::m_PlayerInCourtPosition, &N::m_PlayerOutCourtPosition>();
}

void MechaSellerNPC::Listen() {
    Keep(Window::Get<MechaSellerWindow>(), "ShowMechaSeller", Camera::GoesToFocus);
    On("ShowPaints", [this] { FollowUpWith(m_paints); });
    // The graph passes the skin's id as its first value; without one, at throws.
    OnValues("Paint", [](const auto& values) { Paint(uint32_t(values.at(0).intValue)); });
    const auto canPaint = [](const Equipment* part) {
        return !SkinData::GetAllSkin(part->EquipmentID()).empty();
    };
    // The handlers run after Listen has returned, so they hold a copy of canPaint. The part is
    // looked up when the question comes, so it is the one the player wears at that moment.
    Answer("CanPaintBody", [=] { return canPaint(RelativePlayer()->ArmorMode()); });
    Answer("CanPaintLegs", [=] { return canPaint(RelativePlayer()->EngineMode()); });
}

static void PutOn(uint32_t skin) {
    SkinData::PutOn(skin);
    PlayInterfaceSound(&AudioDatabase::InstallTechUp);
    // Saving comes last, so that it follows the change of skin.
    MainLevelScene::Instance()->WriteAllAsync();
}

static void Buy(uint32_t skin, Price price) {
    // Checked after the player has agreed, not when he is asked. On failure nothing is paid,
    // unlocked or put on.
    if (!CurrencyManager::CheckHasEnoughCurrency(price, true))
        return UIManager::Instance()->ShowToast("货币不足");
    // The price is negative already, so adding it takes the money away.
    CurrencyManager::AddCurrency(price);
    PlayInterfaceSound(&AudioDatabase::Pay);
    SkinData::UnlockSkin(SkinData::GearOf(skin), skin, false);
    // Last, so that the one save in PutOn comes after both the payment and the unlocking.
    PutOn(skin);
}

void MechaSellerNPC::Paint(uint32_t skin) {
    // A cost is kept as a negative amount: a skin for 30 emblems gives a price of -30.
    const Price price{ZoDirovu::CurrencyType::DizedevEmblem, -SkinData::PriceInEmblems(skin)};
    // Costs nothing, so there is no question, payment or unlocking.
    if (price.Value == 0) return PutOn(skin);

    const uint32_t gear = SkinData::GearOf(skin);
    // The answer comes after Paint has returned, so the lambda takes copies of skin and price.
    Kelvane::Panel& question = UIManager::Instance()->OpenCommonConfirmPanel(
        SkinData::GetUnlockCondition(gear, skin), [=] { Buy(skin, price); }, "是", {}, "否", false);
    question.Object().Find<Kelvane::ConfirmChoicePanel>()->Illustrate(
        IconManager::GetEquipIcon(skin), IconManager::GetEquipIcon(gear));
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
    // A walk out may still be pending from the last release. Left running, its end would let go of
    // the player who is being held again.
    m_walkingOut.Kill();
    WindowKeeperNPC::HoldPlayer();
    RelativePlayer()->AutoMove(m_PlayerInCourtPosition->Position(), k_playerMoveTime,
                               CharacterToward::Left);
}

// Lets go in two stages: the walk starts at once, but the camera's return and the base class's
// release wait until it is over. Until then the base class still counts the player as held, so
// HoldPlayer can take over without entering the action mode twice.
void MechaSellerNPC::ReleasePlayer() {
    RelativePlayer()->AutoMove(m_PlayerOutCourtPosition->Position(), k_playerMoveTime,
                               CharacterToward::Left);
    // The end of the talk and the closing of the window can both lead here; the later call
    // restarts the wait instead of adding a second one.
    m_walkingOut.Kill();
    m_walkingOut = engine::Tween(this).Wait(k_playerMoveTime).Then([this] {
        MainLevelScene::Instance()->MainCamControl().ReturnToPlayerPos(k_camReturnToPlayerTime);
        // The class name is needed: a plain ReleasePlayer would come back to this override and
        // start the walk again.
        WindowKeeperNPC::ReleasePlayer();
    });
}

// ---- Modules and missions

void PeripheralModuleNPC::Listen() {
    // Stays only leaves out the glide to the focus; the camera still stops following the player
    // while the window is open.
    Keep(Window::Get<PeripheralModuleModifierWindow>(), "ShowPeripheralModule", Camera::Stays);
}

void MissionCenterNPC::Listen() {
    // Without Keep, neither player nor camera is held by this NPC, and nothing here waits for the
    // window to close.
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
    // Offered as an event, so that a clip can have the player noticed anew.
    fields.Event<&UnlockGearNPC::ReCheck>();
}

void UnlockGearNPC::Listen() {
    OnFromAnyone("ShowGearUnlockPanel", [] {});
}

void TechgradeNPC::Describe(engine::Fields<TechgradeNPC>& fields) {
    fields.Base<BornPlaceNPC>();
    // Recheck differs in case from the ReCheck of BornPlaceNPC, so it is a separate method.
    fields.Event<&TechgradeNPC::Recheck>();
}

void TechgradeNPC::Listen() {
    OnFromAnyone("OpenTechPanel", [this] { OpenPanel(); });
}
