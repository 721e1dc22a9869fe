/*
 * Moves the mecha by hook, by warp and by dash. The hook and the warp run as routines over many
 * frames, and their handles tell SuspendAbility and TotalFailureAbility whether there is still a
 * move to clean up after. Derived skills add their strikes, buffs and pulses at the shared steps,
 * after calling the base. Levels and strength only change values in the actions, which the next
 * use picks up. The condition at the end looks at the engine's extra skill instead of moving
 * anything.
 */
#include "abilities/skills/movement_skills.h"

#include "actions/buffs/add_buff.h"
#include "actions/gear/engine_dash.h"
#include "actions/gear/warp.h"
#include "actions/launch/gear_launch.h"
#include "actions/looks/avatar_actions.h"
#include "actions/looks/effect_actions.h"
#include "actors/player/player.h"
#include "engine/fields.h"
#include "equipment/basic_engine.h"
#include "game/effects/special_effects.h"

// ---- The hook

static constexpr float k_knockedAwayRate = 1.25f; // of the distance at the start

void AAb_DragToDesByWire::Describe(engine::Fields<AAb_DragToDesByWire>& fields) {
    using W = AAb_DragToDesByWire;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&W::MaxDistance, &W::JudgementDis, &W::HookMoveTime, &W::MaxMoveTime,
               &W::HookEffectAct, &W::WireEffectAct, &W::HookHitEffectAct, &W::ArriveEffectAct,
               &W::DashAct>();
}

void AAb_DragToDesByWire::OnReleased() {
    // The target comes before the routines, because the hook flies to it and AwaitArrival measures
    // from it.
    GetTargetPosByRay(MyBodyEqOwner->Object().Position().XY(),
                      JoyDirInfoOnConfirmTriggerAbility.XY() * MaxDistance, MaxDistance);
    m_HookAnim = Start(ThrowHook());
    m_arrival = Start(AwaitArrival());
}

float AAb_DragToDesByWire::DistanceLeft() const {
    return Distance(MyBodyEqOwner->Object().Position(), SkillOrderedTargetPos);
}

engine::Routine AAb_DragToDesByWire::ThrowHook() {
    HookEffectAct->ReadyToExeAction();
    WireEffectAct->ReadyToExeAction();
    const engine::SpawnRef<EffectAnimObj> hook = HookEffectAct->SpawnedEffect;
    // Without a hook effect the flight is still timed from here, and the dash follows as usual.
    const engine::Vec3 start = hook ? hook->Object().Position() : Object().Position();
    if (hook) hook->SetEffectToward(SkillOrderedTargetPos - start);
    if (hook && WireEffectAct->SpawnedEffect)
        WireEffectAct->SpawnedEffect->As<WireScaleEffect>()->GetWireData(hook->Object());

    // A HookMoveTime of 0 skips the loop, and with it the division, so the dash starts at once.
    for (float time = 0; time < HookMoveTime;) {
        co_await engine::NextFrame();
        time += FrameTime();
        if (hook)
            hook->Object().SetPosition(Lerp(start, SkillOrderedTargetPos, time / HookMoveTime));
    }
    StartToDashToDestination();
}

void AAb_DragToDesByWire::StartToDashToDestination() {
    HookHitEffectAct->ReadyToExeAction();
    if (const auto& bite = HookHitEffectAct->SpawnedEffect)
        bite->Object().SetPosition(SkillOrderedTargetPos);
    DashAct->ReadyToExeAction();
}

engine::Routine AAb_DragToDesByWire::AwaitArrival() {
    // From 8 away the limit is 10: a mecha pushed farther than that from the target gives up.
    const float tooFar = DistanceLeft() * k_knockedAwayRate;
    // The time runs from the release, so with the defaults a hook flight of 0.3 leaves 1.7 of the
    // 2 seconds for the dash.
    const double tooLate = Now() + double(MaxMoveTime);
    // At least one frame passes, even when the target is already near. Arrival, lost time and
    // being pushed away all end the skill in the same way.
    do co_await engine::NextFrame();
    while (Now() < tooLate && DistanceLeft() > JudgementDis && DistanceLeft() <= tooFar);

    // This also stops the routine it is called from, so no step after it may wait for another
    // frame.
    StopMovingToDest();
    ArriveEffectAct->ReadyToExeAction();
    CompleteActiveAb();
}

void AAb_DragToDesByWire::StopMovingToDest() {
    // The hook may still be in flight when the time runs out or the skill is suspended, and left
    // running it would start the dash afterwards.
    m_HookAnim.Stop();
    m_arrival.Stop();
    DashAct->FailureAction();
    DashAct->DashCompleted();
    MyPlayerOwner->StopMoving();
    HookEffectAct->FailureAction();
    WireEffectAct->FailureAction();
}

void AAb_DragToDesByWire::SuspendAbility() {
    BasicBEActiveAb::SuspendAbility();
    // m_arrival runs from the release to the end of the move, longer than the hook's routine, so
    // it is the one to ask. After an arrival the clean-up isn't repeated.
    if (m_arrival.IsRunning()) StopMovingToDest();
}

void AAb_DragToDesByWire::TotalFailureAbility() {
    BasicBEActiveAb::TotalFailureAbility();
    if (m_arrival.IsRunning()) StopMovingToDest();
}

void AAb_Marauder::Describe(engine::Fields<AAb_Marauder>& fields) {
    fields.Base<AAb_DragToDesByWire>();
    fields.Add<&AAb_Marauder::LaunchMeleeAct>();
}

void AAb_Marauder::StartToDashToDestination() {
    AAb_DragToDesByWire::StartToDashToDestination();
    // The strike needs its direction before it is launched: from (2, 1) to a target at (8, 1) it
    // is (6, 0), not normalized.
    LaunchMeleeAct->AssignedOriVec =
        (SkillOrderedTargetPos - MyBodyEqOwner->Object().Position()).XY();
    LaunchMeleeAct->ReadyToExeAction();
}

void AAb_Marauder::StopMovingToDest() {
    AAb_DragToDesByWire::StopMovingToDest();
    LaunchMeleeAct->FailureAction();
}

// ---- The warps

static constexpr double k_pauseAfterShowing = 0.05;

void AAb_WarpWithoutAnim::Describe(engine::Fields<AAb_WarpWithoutAnim>& fields) {
    using W = AAb_WarpWithoutAnim;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&W::HideSelfAct, &W::WarpAct, &W::WarpDelayTime, &W::SpawnEffectAct,
               &W::ShowSelfDelayTime>();
}

void AAb_WarpWithoutAnim::ShowSkillHUD() {
    // Strength may have changed the reach since the last time, so the radius is taken anew before
    // the base shows the area.
    if (ShowSkillAreaAbAct) ShowSkillAreaAbAct->CircleTargetRadius = WarpAct->MaxTransportDis();
    BasicBEActiveAb::ShowSkillHUD();
}

void AAb_WarpWithoutAnim::OnReleased() { m_warping = Start(Warp()); }

engine::Routine AAb_WarpWithoutAnim::Warp() {
    bool isHidden = false;
    // Connected before the hiding starts, or an action that finishes at once would go unheard and
    // the loop would never end. The connection closes with the routine, before isHidden goes.
    const engine::ScopedConnection hiding =
        HideSelfAct->OnHideCompleteEvent.Connect([&] { isHidden = true; });
    HideSelfAct->ReadyToExeAction();
    while (!isHidden) co_await engine::NextFrame();

    // With the defaults the skill completes 0.75 seconds after the mecha is hidden: 0.5 before the
    // jump, 0.2 until it shows and 0.05 more.
    co_await engine::Seconds(double(WarpDelayTime));
    WarpAct->ReadyToExeAction();
    SpawnEffectAct->ReadyToExeAction();
    co_await engine::Seconds(double(ShowSelfDelayTime));
    HideSelfAct->FailureAction();
    co_await engine::Seconds(k_pauseAfterShowing);
    CompleteActiveAb();
}

void AAb_WarpWithoutAnim::BreakOff() {
    if (!m_warping.IsRunning()) return;

    // Stopped before WarpAct has run, the mecha stays where it was.
    m_warping.Stop();
    HideSelfAct->SuspendAction(); // shows the mecha at once
}

void AAb_WarpWithoutAnim::SuspendAbility() {
    BreakOff();
    BasicBEActiveAb::SuspendAbility();
}

void AAb_WarpWithoutAnim::TotalFailureAbility() {
    BreakOff();
    BasicBEActiveAb::TotalFailureAbility();
}

void AAb_StalkerTK::Describe(engine::Fields<AAb_StalkerTK>& fields) {
    using S = AAb_StalkerTK;
    fields.Base<AAb_WarpWithoutAnim>();
    fields.Add<&S::DisEffectInEachLvPoint, &S::CostReduceInLv3, &S::AddAAbStBuff>();
}

void AAb_StalkerTK::UpdateAAbFuncByEachAAbStrength() {
    // The rate is worked out from 1 each time, so repeated updates don't add up; with
    // DisEffectInEachLvPoint at 0 it stays 1.
    WarpAct->UpdateTransMaxDisByRate(1 + DisEffectInEachLvPoint * Strength());
}

void AAb_StalkerTK::CompleteActiveAb() {
    // Without this test, a completion with no release under way would still hand out the buff.
    if (!IsReleasing()) return;

    AAb_WarpWithoutAnim::CompleteActiveAb();
    if (CurAAbLevel() >= LevelOfAAb::Lv2) AddAAbStBuff->ReadyToExeAction();
}

void AAb_WarpEngineE16::Describe(engine::Fields<AAb_WarpEngineE16>& fields) {
    fields.Base<AAb_WarpWithoutAnim>();
    fields.Add<&AAb_WarpEngineE16::WarpMaxDisRateByEachPoint, &AAb_WarpEngineE16::EMPAct>();
}

void AAb_WarpEngineE16::UpdateAAbFuncByEachAAbStrength() {
    // 50 points at the default 0.002 give a rate of 1.1.
    WarpAct->UpdateTransMaxDisByRate(1 + WarpMaxDisRateByEachPoint * Strength());
}

void AAb_WarpEngineE16::OnReleased() {
    AAb_WarpWithoutAnim::OnReleased();
    // The routine still has to wait for the hiding and the delay, so this pulse goes off at the
    // place being left.
    if (CurAAbLevel() >= LevelOfAAb::Lv2) EMPAct->ReadyToExeAction();
}

void AAb_WarpEngineE16::CompleteActiveAb() {
    if (!IsReleasing()) return;

    AAb_WarpWithoutAnim::CompleteActiveAb();
    // WarpAct has run by the time the routine completes the skill, so this second pulse goes off
    // at the destination.
    if (CurAAbLevel() == LevelOfAAb::Lv3) EMPAct->ReadyToExeAction();
}

// ---- The dashes

void AAb_WildRush::Describe(engine::Fields<AAb_WildRush>& fields) {
    using R = AAb_WildRush;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&R::DashAct, &R::MaxDashSpdUpRate, &R::LaunchProAct, &R::Lv3MeleePro>();
}

void AAb_WildRush::InitOriginProp() {
    BasicBEActiveAb::InitOriginProp();
    // Saved before a level replaces it, as the first two levels put it back.
    OriMeleePro = LaunchProAct->TheProPre;
}

void AAb_WildRush::Tune(float speedRate, engine::Ref<engine::SceneObject> strike) {
    DashAct->UpdateDashMaxSpdByRate(speedRate);
    LaunchProAct->TheProPre = strike;
}

void EngineHoldCommonDash::Describe(engine::Fields<EngineHoldCommonDash>& fields) {
    fields.Add<&EngineHoldCommonDash::m_CommonEngineDashPrefab>();
}

bool EngineHoldCommonDash::CheckCondition() {
    const BasicEngine* legs = MyPlayer() ? MyPlayer()->EngineMode() : nullptr;
    const BasicBEActiveAb* skill = legs ? legs->ExtraAbility() : nullptr;
    // The comparison is by prefix, so a skill with a longer name that begins the same passes too.
    // Without a player, an engine or an extra skill the condition fails.
    return skill && skill->Object().Name().starts_with(m_CommonEngineDashPrefab->Name());
}
