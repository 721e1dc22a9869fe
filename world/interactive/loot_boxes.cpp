/*
 * Carries loot boxes through their life: a spawned box is banned, the end of its appearance lifts
 * the ban, a use bans it again and holds the player, and CallBackTheBox frees the player and
 * starts the disappearance, after which LootManager takes the box back. The kinds differ in when
 * they pay. Money frees the player at once and pays in OnBoxOpened, equipment holds the player
 * until OnBoxOpened opens its window, and a random box pays during the use itself. OnDespawned
 * clears what a pooled box must not bring into its next life.
 */
#include "world/interactive/loot_boxes.h"

#include "abilities/buffs/buff.h"
#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "engine/collision/collider.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/audio_manager.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/loot/loot_manager.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/map/little_map_manager.h"
#include "ui/screens/dropped_equipment_window.h"

// ---- RoomLootBox

void RoomLootBox::Describe(engine::Fields<RoomLootBox>& fields) {
    using B = RoomLootBox;
    fields.Base<InteractiveObj>();
    DescribeLock(fields);
    fields.Add<&B::IfPlayerInvincibleDuringOpen, &B::OpenBoxAnimName, &B::DisappearAnimName,
               &B::RecycleTransportEffect>();
}

void RoomLootBox::OnSpawned(engine::Pool& pool) {
    InteractiveObj::OnSpawned(pool);
    // One ban with the box itself as its source; OnAppearEnd lifts exactly this one, and with
    // CanInteractAfterAppear off it remains.
    ToggleInteractPermit(false, Object());
}

void RoomLootBox::InitLootBox(DungeonRoom& room, ::LootData data) {
    AssignRelativeRoom(&room);
    // CurrencyLootBox switches its trigger off when used, so a box from the pool needs it on
    // again.
    MainTrigger->SetEnabled(true);
    m_lootData = data;
}

// A trigger that comes into reach is entered by whoever stands there already.
void RoomLootBox::SetTriggerInReach(bool isInReach) {
    // The trigger is moved in depth instead of being disabled, and keeps its x and y: {1, 2, 0}
    // becomes {1, 2, 20}.
    static constexpr float k_outOfReach = 20;
    MainTrigger->SetCenter({MainTrigger->Center().XY(), isInReach ? 0 : k_outOfReach});
}

void RoomLootBox::OnAppearEnd() {
    if (CanInteractAfterAppear) ToggleInteractPermit(true, Object());
}

void RoomLootBox::ActualInteractFunc() {
    // This ban normally lasts until the despawn clears the list, so one life gives one use.
    ToggleInteractPermit(false, Object());
    EffectWhenOpenBox();
    HoldThePlayer();
}

void RoomLootBox::EffectWhenOpenBox() {
    if (MainSpAnimator) MainSpAnimator->SetBool(OpenBoxAnimName, true);
}

void RoomLootBox::OnBoxOpened() {
    if (RelativePlayer()) RelativePlayer()->ForgetInteractObj(*this);
}

void RoomLootBox::CallBackTheBox() {
    LetThePlayerGo();
    if (DungeonRoom* room = RelativeDungRoom())
        LittleMapManager::ChangeMapIcon(*room, LittleMapManager::RoomIconType::LootBox,
                                        LittleMapManager::ActionType::Remove);
    if (MainSpAnimator) MainSpAnimator->SetBool(DisappearAnimName, true);
    ToggleOutLine(false);
}

void RoomLootBox::HoldThePlayer() {
    Player& player = *RelativePlayer();
    m_holdsThePlayer = true;
    player.TogglePlayerActionPermit(false, Object());
    if (IfPlayerInvincibleDuringOpen) {
        InviBuff = player.MakeMeInvincible();
        IgnoreFMBuff = player.MakeMeIgnoreForeceMove();
    }
    LittleMapManager::CloseMapAndBanShow(Object());
}

void RoomLootBox::LetThePlayerGo() {
    Player* player = RelativePlayer();
    // Both CallBackTheBox and OnDespawned come here. The exchange lowers the flag at the first
    // call, so the second does not lift the permits twice, and a box that never held the player
    // touches nothing.
    if (!std::exchange(m_holdsThePlayer, false) || !player) return;

    player->TogglePlayerActionPermit(true, Object());
    LittleMapManager::ToggleLMapShowPermission(true, Object());
    EndBuff(InviBuff);
    EndBuff(IgnoreFMBuff);
}

void RoomLootBox::Pay(CurrencyLootData loot) const {
    // A box at {4, 0} shows its amount somewhere between {3, 0.5} and {5, 1}.
    const engine::Vec3 aside{engine::Draws().Float(-1, 1), engine::Draws().Float(0.5f, 1)};
    CurrencyManager::AddCurrency(loot.LootType, loot.Number);
    BattleInfoShowMng::Instance()->SpawnCurrencyChangeInfo(loot.LootType, loot.Number,
                                                           Object().Position() + aside);
}

void RoomLootBox::Offer(EquipmentLootData loot) {
    auto& window = Kelvane::Window::Get<PickDroppedEquipmentWindow>();
    window.UpdateViewData(loot.GearId);
    window.Enter();
}

void RoomLootBox::OnRecycled() { LootManager::LootMngIns().RecycleLootBox(*this); }

void RoomLootBox::DespawnBoxByEffect() {
    if (RecycleTransportEffect) EffectPool().Spawn(*RecycleTransportEffect, Object().Position());
    LootManager::LootMngIns().RecycleLootBox(*this);
}

void RoomLootBox::OnDespawned() {
    InteractiveObj::OnDespawned();
    LetThePlayerGo(); // when the run is left while it opens
    RemoveLockEffect();
    CanInteractAfterAppear = true;
    m_lootData = {};
}

// ---- Its record

void RoomLootBox::RoomLootBoxSaveData::Describe(engine::Fields<RoomLootBoxSaveData>& fields) {
    using D = RoomLootBoxSaveData;
    fields.Add<&D::LootClass, &D::Pos, &D::RelativeRoomId, &D::RelativeRoomPos, &D::ExtraData>();
}

ZoDirovu::SaveDataContainer RoomLootBox::ExtractMidway() {
    const auto placeOf = [](const engine::Component& thing) {
        const engine::Vec3 place = thing.Object().Position();
        return std::vector{place.x, place.y, place.z};
    };
    RoomLootBoxSaveData record{
        .LootClass = LootBoxClass(), .Pos = placeOf(*this), .ExtraData = PackExtraData()};
    if (const DungeonRoom* room = RelativeDungRoom()) {
        record.RelativeRoomId = room->DungRoomID;
        record.RelativeRoomPos = placeOf(*room);
    }
    return ZoDirovu::SaveDataContainer(record);
}

// ---- CurrencyLootBox

void CurrencyLootBox::OnSpawned(engine::Pool& pool) {
    RoomLootBox::OnSpawned(pool);
    SetTriggerInReach(false);
    m_appearing = Start(AppearInAnyCase());
}

engine::Routine CurrencyLootBox::AppearInAnyCase() {
    // A fallback for when OnAppearEnd is not called within 3 s; without it the box would stay
    // banned and out of reach.
    co_await engine::Seconds(3);
    OnAppearEnd();
}

void CurrencyLootBox::OnAppearEnd() {
    // Whichever call comes first stops the timer, so that the ban is not lifted a second time.
    m_appearing.Stop();
    RoomLootBox::OnAppearEnd();
    // Last, because the entry it causes shows the button only when the ban is gone.
    SetTriggerInReach(true);
}

void CurrencyLootBox::ActualInteractFunc() {
    RoomLootBox::ActualInteractFunc();
    RelativePlayer()->ForgetInteractObj(*this);
    CallBackTheBox();
    MainTrigger->SetEnabled(false);
}

void CurrencyLootBox::EffectWhenOpenBox() {
    if (MainSpAnimator) MainSpAnimator->SetBool(DisappearAnimName, true);
}

void CurrencyLootBox::OnBoxOpened() {
    RoomLootBox::OnBoxOpened();
    if (const auto* loot = std::get_if<CurrencyLootData>(&m_lootData)) {
        Pay(*loot);
        AudioManager::Instance()->PlayGetCurrencySE(loot->LootType, Object().Position());
    }
    // The listeners are moved out before they are called, so each is told once and one that
    // connects during the call is not lost with them.
    std::exchange(OnActInterFunEvent, {}).Raise();
}

void CurrencyLootBox::OnDespawned() {
    RoomLootBox::OnDespawned();
    OnActInterFunEvent.Clear();
}

// ---- EquipmentLootBox

void EquipmentLootBox::OnSpawned(engine::Pool& pool) {
    RoomLootBox::OnSpawned(pool);
    // No timer backs this up: the box comes into reach only through OnAppearEnd.
    SetTriggerInReach(false);
}

void EquipmentLootBox::OnAppearEnd() {
    RoomLootBox::OnAppearEnd();
    SetTriggerInReach(true);
}

bool EquipmentLootBox::CheckInteractCondition() const {
    // With a window already up the box refuses, so its own offer cannot land on top of another.
    return RoomLootBox::CheckInteractCondition() && !Kelvane::Window::Current();
}

void EquipmentLootBox::OnBoxOpened() {
    RoomLootBox::OnBoxOpened();
    if (const auto* loot = std::get_if<EquipmentLootData>(&m_lootData)) Offer(*loot);
    // After the offer, so that the player is not let go before the window is entered.
    CallBackTheBox();
}

// ---- RandomLootBox

void RandomLootBox::Describe(engine::Fields<RandomLootBox>& fields) {
    fields.Base<RoomLootBox>();
    fields.Add<&RandomLootBox::m_CurrencyEffect>();
}

void RandomLootBox::InitLootBox(DungeonRoom& room, ::LootData data) {
    RoomLootBox::InitLootBox(room, data);
    ToggleRenderSort(true);
}

void RandomLootBox::ActualInteractFunc() {
    RoomLootBox::ActualInteractFunc();
    if (const auto* gear = std::get_if<EquipmentLootData>(&m_lootData)) Offer(*gear);
    if (const auto* money = std::get_if<CurrencyLootData>(&m_lootData)) {
        Pay(*money);
        // CallBackTheBox below hides the effect at once, but the routine shows it only after 0.2
        // s, so it still appears.
        Start(ShowCurrencyEffect());
    }
    CallBackTheBox();
}

engine::Routine RandomLootBox::ShowCurrencyEffect() {
    static constexpr int k_aboveTheBox = 10;
    engine::SceneObject& effect = m_CurrencyEffect->Object();
    // A box drawn at order 5 gets its effect at 15.
    effect.Find<engine::SpriteRenderer>()->SetOrder(m_baseSprite->Order() + k_aboveTheBox);
    co_await engine::Seconds(0.2);
    effect.SetActive(true);
    m_CurrencyEffect->Rebind();
}

void RandomLootBox::CallBackTheBox() {
    RoomLootBox::CallBackTheBox();
    m_CurrencyEffect->Object().SetActive(false);
    ToggleRenderSort(false);
}

void RandomLootBox::OnDespawned() {
    RoomLootBox::OnDespawned();
    // Repeated for a box that goes without CallBackTheBox.
    ToggleRenderSort(false);
}

// ---- PAbLootBox

void PAbLootBox::OnBeInteracted() {
    // An empty list stops the press before it can start the cooldown or hold the player.
    if (!PAbIDList.empty()) RoomLootBox::OnBeInteracted();
}

void PAbLootBox::OnBoxOpened() {
    RoomLootBox::OnBoxOpened();
    // Nothing is paid here; the call frees the player and lets the box disappear.
    CallBackTheBox();
}

void PAbLootBox::OnDespawned() {
    RoomLootBox::OnDespawned();
    PAbIDList.clear();
}

// ---- LootBoxAnimEvent

void LootBoxAnimEvent::Describe(engine::Fields<LootBoxAnimEvent>& fields) {
    using E = LootBoxAnimEvent;
    fields.Add<&E::RelativeBox>();
    // Animations drive a box through these events, so its appearance, opening and recycling follow
    // their timing.
    fields.Event<&E::OnAppearEnd, &E::OnExactlyOpened, &E::RecycleBox, &E::PlaySEOpen,
                 &E::PlaySEBoxRecycle>();
}

void LootBoxAnimEvent::PlaySEOpen() {
    AudioManager::Instance()->PlayLootBoxOpenSE(RelativeBox->Object().Position());
}

void LootBoxAnimEvent::PlaySEBoxRecycle() {
    AudioManager::Instance()->PlayLootBoxRecycleSE(RelativeBox->Object().Position());
}
