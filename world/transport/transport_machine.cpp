/*
 * Carries the player to a fixed machine or to a recorded position, and keeps the state that
 * decides when a machine can be used. A machine goes from Closed through Opening to Idle, and from
 * there through Approaching to Arrived and back to Idle. Calls begin the opening and the approach,
 * and clips end them through TPMachineAnimEvent. Both kinds of trip run as routines that share
 * SeeOff and Receive and keep one Carrying object from start to end.
 */
#include "world/transport/transport_machine.h"

#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "world/transport/carrying.h"

void TransportMachine::Describe(engine::Fields<TransportMachine>& fields) {
    using M = TransportMachine;
    fields.Base<InteractiveObj>();
    fields.Add<&M::BottomAnim, &M::PillarAnim, &M::PillarPart, &M::StepOnPart, &M::TransportTrans,
               &M::TPMachineType, &M::FixedTargetTPM>();
}

void TPMachineAnimEvent::Describe(engine::Fields<TPMachineAnimEvent>& fields) {
    fields.Event<&TPMachineAnimEvent::EnterIdleState, &TPMachineAnimEvent::EnterArrivedState>();
}

void TransportMachine::Init() {
    InteractiveObj::Init();
    // The base's animator needs a TPMachineAnimEvent beside it. Without this link its clips could
    // not report that an opening or an arrival has ended, and the state would stay at Opening or
    // Approaching.
    BottomAnim->Object().Find<TPMachineAnimEvent>()->MyTPM = this;
    ShowParts(m_tpState != StateOfTP::Closed);
}

void TransportMachine::AssignRelativeRoom(const engine::Ref<DungeonRoom>& room) {
    InteractiveObj::AssignRelativeRoom(room);
    if (room && PillarPart) room->UpdateNeedRenderSortObjList(*PillarPart, true);
}

void TransportMachine::OnDespawned() {
    InteractiveObj::OnDespawned();
    // A pool may hand out this object again, so its next life has to begin closed and without a
    // way back.
    m_tpState = StateOfTP::Closed;
    LastPosition = {};
    LastDungRoom = nullptr;
}

// ---- States

void TransportMachine::ActiveTPMachine() {
    // A machine that is open in any way ignores this, so a repeated call does not start the
    // opening again.
    if (m_tpState != StateOfTP::Closed) return;
    // The animators sit on the parts that were hidden, so those are switched on before the flag is
    // set.
    ShowParts(true);
    SetAnimBool("Open", true);
    m_tpState = StateOfTP::Opening;
}

void TransportMachine::EnterIdleState() {
    SetAnimBool("Open", false);
    m_tpState = StateOfTP::Idle;
}

void TransportMachine::Approaching() {
    if (m_tpState != StateOfTP::Idle) return;
    SetAnimBool("Arrive", true);
    m_tpState = StateOfTP::Approaching;
}

void TransportMachine::EnterArrivedState() {
    SetAnimBool("Arrive", false);
    m_tpState = StateOfTP::Arrived;
}

void TransportMachine::ReturnIdleState() {
    // Receive calls this after both kinds of trip. The machine that sent the player to a fixed
    // target is usually Idle and stays so, while one that sent him back leaves Arrived.
    if (m_tpState != StateOfTP::Arrived) return;
    BottomAnim->SetTrigger("Idle");
    PillarAnim->SetTrigger("Idle");
    m_tpState = StateOfTP::Idle;
}

// ---- Looks

void TransportMachine::ShowParts(bool areShown) {
    // A part that isn't set is passed over here, but SetAnimBool needs both the base's and the
    // pillar's animator.
    for (const engine::Component* part : std::initializer_list<engine::Component*>{
             BottomAnim.Get(), PillarAnim.Get(), PillarPart.Get(), StepOnPart.Get()})
        if (part) part->Object().SetActive(areShown);
}

void TransportMachine::SetAnimBool(std::string_view parameter, bool value) {
    BottomAnim->SetBool(parameter, value);
    PillarAnim->SetBool(parameter, value);
}

void TransportMachine::TogglePillarRenderSort(bool toggle) { PillarPart->ToggleRenderSort(toggle); }

void TransportMachine::ToggleInterTip(bool toggle) {
    // Hiding gets through in every state; showing needs a machine that has a way back to offer.
    InteractiveObj::ToggleInterTip(toggle && m_tpState == StateOfTP::Arrived);
}

void TransportMachine::ToggleOutLine(bool toggle) {
    if (m_tpState == StateOfTP::Closed) return;
    InteractiveObj::ToggleOutLine(toggle);
    MovePillar(toggle);
    PillarAnim->SetBool("PlayerEnter", toggle);
    if (StepOnPart) StepOnPart->SetBool("PlayerEnter", toggle);
}

// It turns round where it is.
void TransportMachine::MovePillar(bool isUp) {
    const engine::AnimatorState now = PillarAnim->State();
    // Rising begins from a state tagged "Down" and sinking from one tagged "Up", so a repeated
    // call in the same direction doesn't restart the clip.
    if (now.tag != (isUp ? "Down" : "Up") || !IsReady()) return;

    const std::string state = std::string(isUp ? "PillarUp" : "PillarDown") +
                              (m_tpState == StateOfTP::Idle ? "_Normal" : "_Arrived");
    // Starts the opposite clip at the mirrored time, so the pillar doesn't jump. Turned round at
    // 0.3, it goes on from 0.7; a clip that has run to 1.4 would give -0.4, which is raised to 0.
    PillarAnim->Play(state, std::max(1 - now.time, 0.0f));
}

// ---- Trips

void TransportMachine::RecordLastPosAndRoom(engine::Vec3 pos, DungeonRoom* room) {
    LastPosition = pos;
    // Without a room, the one recorded before is kept.
    if (room) LastDungRoom = room;
}

void TransportMachine::ActualInteractFunc() {
    if (Carrying::IsUnderWay()) return;
    if (TPMachineType == TypeOfTPMachine::FixedTarget) {
        // The argument's type picks the overload: a machine for the fixed trip, a position for the
        // way back.
        if (FixedTargetTPM) Start(Transport(FixedTargetTPM));
    } else if (m_tpState == StateOfTP::Arrived)
        Start(Transport(LastPosition));
}

engine::Routine TransportMachine::Transport(engine::Ref<TransportMachine> targetTP) {
    const engine::Vec3 place = targetTP->TransportTrans->Position();
    LastPosition = RelativePlayer()->Position();
    LastDungRoom = RelativePlayer()->RelativeDungRoom();

    // Lives in the routine, so a trip that is cut off by a despawn also ends its bans.
    Carrying carrying(Object(), {});
    SeeOff(carrying);
    co_await engine::Seconds(0.5);
    if (const DungeonRoom* room = targetTP->RelativeDungRoom()) room->FrameView();
    // The view moves while the player is gone, half a second after he vanished and half a second
    // before he appears.
    MainLevelScene::Instance()->MainCamControl().ResetCamPos(place);
    targetTP->Approaching();
    co_await engine::Seconds(0.5);
    co_await Receive(carrying, place, targetTP->RelativeDungRoom());
}

engine::Routine TransportMachine::Transport(engine::Vec3 targetPos) {
    if (LastDungRoom) LastDungRoom->ToggleRoomMask(false);

    Carrying carrying(Object(), {.map = true});
    SeeOff(carrying);
    co_await carrying.LookAhead(targetPos, LastDungRoom.Get());
    co_await Receive(carrying, targetPos, LastDungRoom);
}

void TransportMachine::SeeOff(Carrying& carrying) {
    // Banned from here until the end of Receive, half a second after the arrival, so the machine
    // can't be used again in between.
    ToggleInteractPermit(false, Object());
    RelativePlayer()->OnPlayerLeaveCurRoom();
    carrying.Vanish(TransportTrans->Position());
}

// The reference to carrying stays valid across the wait because the calling routine owns it and
// awaits this one.
engine::Routine TransportMachine::Receive(Carrying& carrying, engine::Vec3 place,
                                          engine::SpawnRef<DungeonRoom> room) {
    carrying.Appear(place);
    carrying.Show();
    carrying.Enter(room.Get());
    ReturnIdleState();
    co_await engine::Seconds(0.5);
    ToggleInteractPermit(true, Object());
}
