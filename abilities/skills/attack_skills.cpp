/*
 * Implements the active skills that strike, launch or brace. Each one overrides a few steps of
 * BasicBEActiveAb: a change of level swaps animations or projectiles, a change of strength
 * recomputes a value, and release, completion or suspension starts and stops actions. The actions
 * themselves are set up in content and reached through the described fields. Overrides that extend
 * a step call the base as well, and where they stand before or after that call matters.
 */
#include "abilities/skills/attack_skills.h"

#include "abilities/skills/skill_aim.h"
#include "actions/buffs/add_buff.h"
#include "actions/control/control_actions.h"
#include "actions/launch/gear_launch.h"
#include "actors/player/player.h"
#include "engine/fields.h"
#include "equipment/basic_engine.h"

// ---- Gluttony

void AAb_Gluttony::Describe(engine::Fields<AAb_Gluttony>& fields) {
    using G = AAb_Gluttony;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&G::BiteAct, &G::BiteLv1Pre, &G::BiteLv2Pre>();
}

// The animation and the projectile are changed together, so that the bite seen is the bite that
// hits.
void AAb_Gluttony::UseBite(const std::string& state, engine::Ref<engine::SceneObject> bite) {
    ReplaceSkillBodyAnimSName(state);
    BiteAct->TheProPre = bite;
}

// ---- Gravity breaker

static constexpr float k_longestBlackHole = 7;

void AAb_GravityBreaker::Describe(engine::Fields<AAb_GravityBreaker>& fields) {
    using G = AAb_GravityBreaker;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&G::MaxLaunchDis, &G::OriBlackHoleRadius, &G::ScaleRateOfLv2,
               &G::OriBlackHoleLastTime>();
}

// Level 3 keeps the larger size of level 2.
float AAb_GravityBreaker::CurBlackHoleScaleRate() const {
    return CurAAbLevel() >= LevelOfAAb::Lv2 ? ScaleRateOfLv2 : 1;
}

// Strength counts as a percentage on top. A time of 4 lasts 4 * 1.5 = 6 seconds at strength 50,
// and at strength 100 the 8 seconds are cut to 7.
float AAb_GravityBreaker::CurBlackHoleLastTime() const {
    return std::min(OriBlackHoleLastTime * (1 + Strength() / 100), k_longestBlackHole);
}

bool AAb_GravityBreaker::CauseDmgPermit() const { return CurAAbLevel() == LevelOfAAb::Lv3; }

void AAb_GravityBreaker::OnReleased() {
    OrderTargetByAim(*this, MyBodyEqOwner->Object().Position(), MaxLaunchDis);
}

// ---- Wood chopper

void AAb_WoodChopper::Describe(engine::Fields<AAb_WoodChopper>& fields) {
    using W = AAb_WoodChopper;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&W::MaxDis, &W::LaunchSawAct, &W::SawStayTime, &W::Lv3EMPAct>();
}

bool AAb_WoodChopper::IfOpenSawSuckFunc() const { return CurAAbLevel() >= LevelOfAAb::Lv2; }

void AAb_WoodChopper::OnReleased() {
    OrderTargetByAim(*this, LaunchSawAct->AssignedLaunchPos->Position(), MaxDis);
}

// The saw may return after its equipment has been taken off or locked, and then there is no pulse.
void AAb_WoodChopper::OnSawBack() {
    const bool isWorn = MyBodyEqOwner && MyBodyEqOwner->TotalState() != EquipmentState::Locked;
    if (isWorn && CurAAbLevel() == LevelOfAAb::Lv3) Lv3EMPAct->ReadyToExeAction();
}

// ---- Stable walker

void AAb_StableWalker::Describe(engine::Fields<AAb_StableWalker>& fields) {
    using S = AAb_StableWalker;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&S::DmgVDBuffAct, &S::OriDmgVDRate, &S::DmgVoidRateByEachStrength>();
}

// The value grows in a straight line: a base of 20 and 0.1 per point give 35 at strength 150.
// Outside the switched state it is only stored, for the next time the action runs.
void AAb_StableWalker::UpdateAAbFuncByEachAAbStrength() {
    DmgVDBuffAct->BuffEffectValue = OriDmgVDRate + DmgVoidRateByEachStrength * Strength();
    if (SwitchAnimState() != StateOfSwitchAnim::SwitchedState) return;

    // The buff already at work is ended and applied again, so that the new value takes effect at
    // once.
    DmgVDBuffAct->FailureAction();
    DmgVDBuffAct->ReadyToExeAction();
}

void AAb_StableWalker::ChangeAAbFuncByLv1() {
    ReplaceBodySwitchAnimSName("EnterFortress_Lv1", "ExitFortress");
}

void AAb_StableWalker::ChangeAAbFuncByLv2() {
    ReplaceBodySwitchAnimSName("EnterFortress_Lv2", "ExitFortress");
}

// Level 3 uses the fourth action of the list. The result is null if there are fewer, so callers
// have to check it.
BasicAbAction* AAb_StableWalker::ActionOfLv3() const {
    constexpr size_t k_fourth = 3;
    return AllAbActList.size() > k_fourth ? AllAbActList[k_fourth].Get() : nullptr;
}

void AAb_StableWalker::StartActionOfLv3() {
    if (ActionOfLv3() && CurAAbLevel() == LevelOfAAb::Lv3) ActionOfLv3()->ReadyToExeAction();
}

void AAb_StableWalker::ExtraFuncOnEnterSwitchState() {
    BasicBEActiveAb::ExtraFuncOnEnterSwitchState();
    StartActionOfLv3();
}

void AAb_StableWalker::ExtraFuncOnExitSwitchState() {
    BasicBEActiveAb::ExtraFuncOnExitSwitchState();
    // Stopped at any level, because the level may have changed since the action was started.
    if (ActionOfLv3()) ActionOfLv3()->FailureAction();
}

// Getting up was broken off, which has stopped all of its actions: it kneels on.
void AAb_StableWalker::SubFuncOnSkillSuspended() {
    if (SwitchAnimState() == StateOfSwitchAnim::SwitchedState) StartActionOfLv3();
}

// ---- Type F

void AAb_TctTypeF::Describe(engine::Fields<AAb_TctTypeF>& fields) {
    using T = AAb_TctTypeF;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&T::PerPointElecCostReduRate, &T::HeatWaveAct, &T::FlameRingAct>();
}

// The saving follows strength: 0.1 per point makes 20 at strength 200.
void AAb_TctTypeF::UpdateAAbFuncByEachAAbStrength() {
    UpdateLocalElecCostVoidRate(PerPointElecCostReduRate * Strength());
}

void AAb_TctTypeF::OnReleased() {
    if (CurAAbLevel() >= LevelOfAAb::Lv2) HeatWaveAct->ReadyToExeAction();
}

void AAb_TctTypeF::CompleteActiveAb() {
    // A completion without a release is ignored, so it can't launch a ring. This has to be asked
    // before the base call completes the skill.
    if (!IsReleasing()) return;

    BasicBEActiveAb::CompleteActiveAb();
    if (CurAAbLevel() != LevelOfAAb::Lv3) return;
    FlameRingAct->RecycleSpawnedPro(); // one ring at a time
    FlameRingAct->ReadyToExeAction();
}

// ---- Heat breath

void AAb_DBreathHE2::Describe(engine::Fields<AAb_DBreathHE2>& fields) {
    fields.Base<BasicBEActiveAb>();
    fields.Add<&AAb_DBreathHE2::DissHeatAct, &AAb_DBreathHE2::HeatCheck>();
}

// The handle is kept so that StopBreathing can end the routine from outside.
void AAb_DBreathHE2::OnReleased() { m_OnCheckCor = Start(BreatheWhileHot()); }

// Breathes for at least one frame, then until a weapon is in hand and its heat check fails. With
// no weapon the check is not asked at all and the breath goes on.
engine::Routine AAb_DBreathHE2::BreatheWhileHot() {
    DissHeatAct->ReadyToExeAction();
    do co_await engine::NextFrame();
    while (!MyPlayerOwner->CurrentWeapon() || HeatCheck->CheckCondition());

    DissHeatAct->FailureAction();
    // Nothing may follow this call, since ending the skill can lead to StopBreathing, which stops
    // this very routine.
    EnterSkillEndByOutside();
}

// Completion, suspension and total failure all come through here, so neither the action nor the
// routine outlives the skill.
void AAb_DBreathHE2::StopBreathing() {
    DissHeatAct->FailureAction();
    m_OnCheckCor.Stop();
}

void AAb_DBreathHE2::CompleteActiveAb() {
    BasicBEActiveAb::CompleteActiveAb();
    StopBreathing();
}

void AAb_DBreathHE2::SuspendAbility() {
    BasicBEActiveAb::SuspendAbility();
    StopBreathing();
}

void AAb_DBreathHE2::TotalFailureAbility() {
    BasicBEActiveAb::TotalFailureAbility();
    StopBreathing();
}

// ---- Strike

void AAb_StrikeSE4::Describe(engine::Fields<AAb_StrikeSE4>& fields) {
    using S = AAb_StrikeSE4;
    fields.Base<BasicBEActiveAb>();
    fields.Add<&S::LaunchProAct, &S::Lv2Pro, &S::Lv3MeleePro>();
}

// Remembers the projectile from content before a level replaces it. Level 1 could not bring it
// back otherwise.
void AAb_StrikeSE4::InitOriginProp() {
    BasicBEActiveAb::InitOriginProp();
    OriPro = LaunchProAct->TheProPre;
}

// Each level sets the projectile outright, so levels may change in any order, up or down.
void AAb_StrikeSE4::ChangeAAbFuncByLv1() { LaunchProAct->TheProPre = OriPro; }
void AAb_StrikeSE4::ChangeAAbFuncByLv2() { LaunchProAct->TheProPre = Lv2Pro; }
void AAb_StrikeSE4::ChangeAAbFuncByLv3() { LaunchProAct->TheProPre = Lv3MeleePro; }

void AAb_StrikeSE4::ExecuteActiveAb() {
    // The direction must be set before the base call starts the skill. It is the last movement
    // that wasn't zero, so a player who stands still strikes the way they last moved. Without legs
    // the earlier direction stays.
    if (const BasicEngine* legs = MyPlayerOwner->EngineMode())
        LaunchProAct->AssignedOriVec = legs->LastNotZeroInputMoveVec();
    BasicBEActiveAb::ExecuteActiveAb();
}
