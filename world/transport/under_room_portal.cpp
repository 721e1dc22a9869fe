/*
 * Moves the player between a room and its under-room, and opens, closes and links the portals that
 * do so. A portal has to be given its room, then linked, then opened before CheckInteractCondition
 * lets it be used. The trip is one routine that holds a Carrying object, moves the view while the
 * player is hidden, and opens the portal at the other end before he arrives. Clips report the end
 * of opening and closing through URPortalAnimEvent.
 */
#include "world/transport/under_room_portal.h"

#include "actors/player/player.h"
#include "data/holders/template_holders.h"
#include "dungeon/dungeon_room.h"
#include "engine/animation/animator.h"
#include "engine/base/log.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/audio_manager.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "world/transport/carrying.h"

void UnderRoomPortal::Describe(engine::Fields<UnderRoomPortal>& fields) {
    using P = UnderRoomPortal;
    fields.Base<InteractiveObj>();
    fields.Add<&P::UseGenEffect, &P::TransportEffectPre, &P::ArriveTrans, &P::m_PortalSubPartSprite,
               &P::m_PortalSubPartAnim>();
}

// ---- Placing

void UnderRoomPortal::AssignRelativeRoom(const engine::Ref<DungeonRoom>& room) {
    InteractiveObj::AssignRelativeRoom(room);
    if (!room) return;
    if (room->RoomClass == DungeonRoom::ClassOfRoom::UnderRoom)
        PortalOwnerType = OwnerOfPortal::UnderRoom;
    if (room->RoomClass == DungeonRoom::ClassOfRoom::Normal) {
        PortalOwnerType = OwnerOfPortal::NormalRoom;
        // The portal in a normal room starts out of sight until OpenThePortal; the one in an
        // under-room is left as it is.
        SetPortalInactive();
    }
}

void UnderRoomPortal::BuildLinkWithRelativeRoom(DungeonRoom& linkedRoom) {
    m_linkedRoom = &linkedRoom;
    // Takes the portal that the other room has at this moment. If that is still null, the link
    // stays empty and CheckInteractCondition refuses.
    m_linkedPortal = linkedRoom.URPortal.Get();
}

void UnderRoomPortal::OnDespawned() {
    InteractiveObj::OnDespawned();
    // The tip is spawned apart from the portal, so it would outlast it if it weren't closed here.
    ClosePosTip();
    m_isOpened = IfSetInUse = false;
    m_linkedRoom = nullptr;
    m_linkedPortal = nullptr;
}

// ---- Opening and closing

void UnderRoomPortal::SetPortalInactive() {
    Object().SetActive(false);
    MainSpAnimator->SetEnabled(false);
    m_isOpened = false;
}

void UnderRoomPortal::OpenThePortal() {
    // An open portal isn't opened again. Each trip relies on this, since it calls this on the
    // portal at its other end whether or not that is open.
    if (std::exchange(m_isOpened, true)) return;

    MainSpAnimator->SetEnabled(true);
    MainSpAnimator->Rebind();
    Object().SetActive(true);
    MainSpAnimator->SetTrigger("Open");
    ToggleInteractPermit(true, Object());
    SetSubPartBool("Open", true);
    SetSubPartBool("Close", false);
    // The player may already stand in the area, and would otherwise have to leave and come back to
    // be offered the portal.
    MeetThePlayerAnew();
}

void UnderRoomPortal::ClosePortal() {
    // Unlike SetPortalInactive, this leaves the object active and its animator enabled, so the
    // closing can be seen.
    m_isOpened = false;
    ToggleInteractPermit(false, Object());
    MainSpAnimator->SetTrigger("Close");
    SetSubPartBool("Close", true);
}

void UnderRoomPortal::EnterIdleState() {
    // The opening clip may end after ClosePortal was called, and must not lift the ban that this
    // has set.
    if (m_isOpened) ToggleInteractPermit(true, Object());
    MainSpAnimator->ResetTrigger("Open");
    SetSubPartBool("Open", false);
}

void UnderRoomPortal::EnterClosedState() {
    MainSpAnimator->ResetTrigger("Close");
    SetSubPartBool("Close", false);
}

// ---- Looks

void UnderRoomPortal::SetSubPartBool(std::string_view parameter, bool value) {
    if (m_PortalSubPartAnim) m_PortalSubPartAnim->SetBool(parameter, value);
}

void UnderRoomPortal::Tint(float light) {
    if (InteractAreaSprite)
        InteractAreaSprite->Find<engine::SpriteRenderer>()->SetColor({light, light, light, 1});
}

void UnderRoomPortal::UpdateSpriteRenderSort(int orderinlayer) {
    InteractiveObj::UpdateSpriteRenderSort(orderinlayer);
    // One above the main sprite, so with order 7 the part gets 8 and is drawn over it.
    if (m_PortalSubPartSprite) m_PortalSubPartSprite->SetOrder(orderinlayer + 1);
}

// ---- Use

bool UnderRoomPortal::CheckInteractCondition() const { return m_isOpened && m_linkedPortal; }

void UnderRoomPortal::ActualInteractFunc() {
    if (!Carrying::IsUnderWay()) Start(DelayTransportPlayer());
}

engine::Routine UnderRoomPortal::DelayTransportPlayer() {
    // Copied at the start, so the waits below can't change the goal. CheckInteractCondition has to
    // hold by now, since neither link is tested here.
    const engine::Vec3 place = m_linkedPortal->ArriveTrans->Position();
    m_linkedRoom->ToggleRoomMask(false);

    Carrying carrying(Object(), {.map = true});
    // The effect appears wherever the player is at the time: here at the place he leaves, and
    // after PutDown at the place he reaches.
    SpawnTPEffect();
    carrying.Hide();
    RelativePlayer()->OnPlayerLeaveCurRoom();
    AudioManager::Instance()->PlayTransportAwaySE(Object().Position());
    co_await engine::Seconds(0.5);

    m_linkedRoom->FrameView();
    MainLevelScene::Instance()->MainCamControl().ResetCamPos(place);
    // Opened before he arrives, so he comes out of a visible portal that can take him back.
    m_linkedPortal->OpenThePortal();
    co_await engine::Seconds(0.5);

    carrying.PutDown(place);
    co_await engine::NextFrame();

    SpawnTPEffect();
    carrying.Show();
    AudioManager::Instance()->PlayTransportArriveSE(place);
    co_await engine::Seconds(0.2);

    // The trip is ended by hand ahead of Enter, so the room is entered when no trip is under way
    // any more. That is 0.5 + 0.5 + 0.2 seconds and a frame after the start.
    carrying.End();
    carrying.Enter(m_linkedRoom.Get());
}

void UnderRoomPortal::SpawnTPEffect() const {
    const engine::SceneObject* effect =
        UseGenEffect ? ZoDirovu::PrefabLoader::Ins()->GenTransportEffectPrefab()
                     : TransportEffectPre.Get();
    // With neither the common effect nor one of its own, the portal works without any.
    if (effect) EffectPool().Spawn(*effect, RelativePlayer()->Position());
}

// ---- URPortal_Up

void URPortal_Up::Describe(engine::Fields<URPortal_Up>& fields) {
    using P = URPortal_Up;
    fields.Base<UnderRoomPortal>();
    fields.Add<&P::UsingCondition, &P::CostCurrencyType, &P::CostCurrencyNum>();
}

void URPortal_Up::BuildLinkWithRelativeRoom(DungeonRoom& linkedRoom) {
    UnderRoomPortal::BuildLinkWithRelativeRoom(linkedRoom);
    IfSetInUse = true;
}

bool URPortal_Up::CheckInteractCondition() const {
    // Money is asked about last, and just for a portal that is open, linked and not free. At a
    // cost of 30, 29 is refused and 30 is enough, and nothing is deducted here.
    return UnderRoomPortal::CheckInteractCondition() &&
           (UsingCondition == ConditionForUsing::Free ||
            CurrencyManager::CheckHasEnoughCurrency(CostCurrencyType, CostCurrencyNum, true));
}

void URPortal_Up::OnFrame() {
    if (const DungeonRoom* room = RelativeDungRoom(); room && room->CurIfPlayerInRoom)
        MyPosTip.Update(Object(), OffScreenTip::Mark::PortalPosMarkUI);
}

// ---- URPortalAnimEvent

void URPortalAnimEvent::Describe(engine::Fields<URPortalAnimEvent>& fields) {
    fields.Add<&URPortalAnimEvent::MyPortal>();
    fields.Event<&URPortalAnimEvent::EnterIdleState, &URPortalAnimEvent::EnterCloseState>();
}

bool URPortalAnimEvent::HasPortal() const {
    // Logged and answered with false, so an event from a clip without a portal is skipped instead
    // of reaching through null.
    if (!MyPortal) engine::LogError("rel portal not exist");
    return bool(MyPortal);
}

void URPortalAnimEvent::EnterIdleState() {
    if (HasPortal()) MyPortal->EnterIdleState();
}

void URPortalAnimEvent::EnterCloseState() {
    if (HasPortal()) MyPortal->EnterClosedState();
}
