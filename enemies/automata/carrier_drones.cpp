/*
 * Flies the drones of a carrier skill and moves the flag they gather round. While it is Actived,
 * the flag searches by radar, hands what it finds to the skill and then sits on that target; once
 * the target is gone, the search starts again. A drone learns of the recall by reading the flag's
 * WorkState in OnLifeTime. InitData has to run before StartSearchWork, as radar results are
 * dropped in the other states.
 */
#include "enemies/automata/carrier_drones.h"

#include "abilities/ability_action.h"
#include "abilities/skills/summoning_skills.h"
#include "actors/radar_detecter.h"
#include "enemies/automata/am_abilities.h"
#include "enemies/enemy.h"
#include "engine/fields.h"
#include "equipment/body_equipment.h"

using namespace engine;
using Flight = AmAb_ACFlyMotion::FlyVehicleState;

void MiniACFlyingVehicle::Describe(Fields<MiniACFlyingVehicle>& fields) {
    fields.Base<Automata>();
    fields.Add<&MiniACFlyingVehicle::MyMotionAb, &MiniACFlyingVehicle::Lv3BombAb>();
}

void MiniACFlyingVehicle::InitAutomata(Component& summoner) {
    Automata::InitAutomata(summoner);
    // Stays null without a related ability or with one of another type; FlightFlag then gives null
    // too, and flight and bombing are skipped.
    MyACAb = RelativeBEAAb ? RelativeBEAAb->As<AAb_MiniAC>() : nullptr;
}

FlightFlagOfAC* MiniACFlyingVehicle::FlightFlag() const {
    return MyACAb ? MyACAb->FlightFlag() : nullptr;
}

void MiniACFlyingVehicle::StartMyFlight() {
    if (FlightFlag()) MyMotionAb->StartMyFlight(FlightFlag()->Object());
}

void MiniACFlyingVehicle::ReceiveNewTargetFromAC(SceneObject& go) {
    ForceToGetAvaAsTarget(go.Find<Enemy>());
    // A drone that already circles must set out again, as the flag moves to the new target; in
    // other modes it is left alone.
    if (MyMotionAb->FlyVehState == Flight::Surrounding)
        MyMotionAb->ChangeFlyMode(Flight::FlyingToFlag);
}

bool MiniACFlyingVehicle::CheckSpecificStateByIndex(int index) const {
    return index == int(MyMotionAb->FlyVehState);
}

void MiniACFlyingVehicle::OnLifeTime() {
    Automata::OnLifeTime();
    if (IsDying() || !FlightFlag()) return;

    Object().SetPosition(Position().XY());
    if (FlightFlag()->WorkState != FlightFlagOfAC::FlightFlagState::Actived)
        MyMotionAb->ChangeFlyMode(Flight::ReturnToBase);
    if (MyMotionAb->FlyVehState == Flight::Surrounding && MyACAb->BombingPermitOfLv3())
        DoLv3BombAb();
}

void MiniACFlyingVehicle::DoLv3BombAb() {
    Lv3BombAb->ReadyToExeAbility();
    if (Lv3BombAb->IfPassExeCondt) Lv3BombAb->ExecuteAssignedMyAct(*Lv3BombAb->Actions().at(0));
}

void MiniACFlyingVehicle::EnterDyingInLogic() {
    // Without this check, dying twice would report the same drone to the skill twice.
    if (HasEnteredDying()) return;

    Automata::EnterDyingInLogic();
    if (MyACAb) MyACAb->OnRecycleFV(*this);
}

// ---- The flag

void FlightFlagOfAC::Describe(Fields<FlightFlagOfAC>& fields) {
    using F = FlightFlagOfAC;
    fields.Add<&F::MiniACAb, &F::WorkState, &F::SearchRadius, &F::MaxReturnDistance,
               &F::m_CheckBreakTime, &F::m_MaxReturnTime, &F::MyRadar, &F::MySprite>();
}

void FlightFlagOfAC::InitData() {
    Object().SetPosition(MiniACAb->TargetPos());
    Object().SetLocalScale({1, 1, 1}); // the armor that it comes from may be mirrored
    MySprite->SetActive(true);
    MyRadar->SearchRadius = SearchRadius;
    WorkState = FlightFlagState::Actived;
    CurLastTime = MiniACAb->FlightFlagLastTime();
    // Time left over from an earlier flight would otherwise count against this one.
    m_TotalPassedTime = m_CurrentCheckTime = 0;
    m_hasTarget = false;
    CancleReturnTimer(); // it would recall the drones that set out now
}

void FlightFlagOfAC::StartSearchWork() {
    // Searches start repeatedly, after each lost target, so the old handler goes first or they
    // would pile up.
    MyRadar->ClearMyEvent();
    MyRadar->UpdateTargetEvent.Connect(this, [this](RadarDetecter::Targets targets, auto) {
        OnFindTargetByRadar(targets.empty() ? nullptr : targets.front().Get());
    });
    MyRadar->StartSearchingTarget();
}

void FlightFlagOfAC::StopSearchWork() { MyRadar->StopSearchingTarget(); }

void FlightFlagOfAC::OnFindTargetByRadar(SceneObject* target) {
    if (WorkState != FlightFlagState::Actived) return;

    // An object without a BasicAvatar counts as no target, just like null. The radar is stopped
    // only on a real find.
    CurTargetAva = target ? target->Find<BasicAvatar>() : nullptr;
    m_hasTarget = bool(CurTargetAva);
    if (!m_hasTarget) return MiniACAb->CleanTargetOfAllFv();

    MiniACAb->ReceiveTargetFromFlag(*target);
    StopSearchWork();
}

void FlightFlagOfAC::OnFrame() {
    if (WorkState != FlightFlagState::Actived) return;

    // The order matters: IsTimeToReturn also advances the clocks, so flight time starts to count
    // only once AllFvHasReleased holds.
    if (MiniACAb->AllFvHasReleased() && IsTimeToReturn()) return ReturnToBase();
    if (m_hasTarget) FollowTarget();
}

bool FlightFlagOfAC::IsTimeToReturn() {
    m_TotalPassedTime += FrameTime();
    if (m_TotalPassedTime >= CurLastTime) return true;

    // Distance is measured only now and then: with the default 0.25 and frames of 0.1 seconds, on
    // every third frame, at 0.3.
    m_CurrentCheckTime += FrameTime();
    if (m_CurrentCheckTime < m_CheckBreakTime) return false;

    m_CurrentCheckTime = 0;
    return Distance(Object().Position(), MiniACAb->Object().Position()) >= MaxReturnDistance;
}

void FlightFlagOfAC::FollowTarget() {
    m_hasTarget = CurTargetAva && CurTargetAva->IsAlive();
    // A lost target leaves the flag where it is. As m_hasTarget is now false, the next frame does
    // not restart the search again.
    m_hasTarget ? Object().SetPosition(CurTargetAva->Position()) : StartSearchWork();
}

// The drones see that it is gone, and follow it.
void FlightFlagOfAC::ReturnToBase() {
    WorkState = FlightFlagState::Waiting;
    StopSearchWork();
    SceneObject& base =
        MiniACAb->MyBodyEqOwner ? MiniACAb->MyBodyEqOwner->Object() : MiniACAb->Object();
    Object().SetParent(&base, Keep::Nothing);
    MySprite->SetActive(false);
    MiniACAb->SuspendAllFvBehav();

    // An older timer would fire too early for this return.
    CancleReturnTimer();
    if (Object().Active()) m_returnTimer = Start(ReturnTimer());
}

Routine FlightFlagOfAC::ReturnTimer() {
    co_await Seconds(double(m_MaxReturnTime));
    MiniACAb->ForceRecycleAllFv();
}
