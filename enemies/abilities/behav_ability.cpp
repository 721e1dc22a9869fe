/*
 * Takes one ability from Ready to Working and on to its cooldown, or straight back to Ready when
 * it is suspended. ExeAbilityFunc takes the buffs, clips, stance and timer of a run, and
 * EndAbility or SuspendAbility gives them back and tells the tree's task. BeFailedFlag marks a run
 * as over, so that a late call can't execute its actions. Subclasses add to a run through
 * OnRunBegan and OnRunOver.
 */
#include "enemies/abilities/behav_ability.h"

#include "abilities/ability_action.h"
#include "abilities/buffs/buff.h"
#include "enemies/actor/behav_avatar.h"
#include "enemies/tasks/ability_tasks.h"
#include "engine/fields.h"

void BehavAbility::Describe(engine::Fields<BehavAbility>& fields) {
    using A = BehavAbility;
    fields.Base<BasicAbility>();
    fields.Add<&A::TargetBodyAnimStateName, &A::TargetIndiWeaponAnimStateName,
               &A::IfAssignNewAnimStateOnEnd, &A::NewBodyAnimStateOnEnd,
               &A::NewIndieWAnimStateOnEnd, &A::IfChangeIdleSNameOnEndAb, &A::NewBodyIdleAnimSName,
               &A::NewIndWIdleAnimSName, &A::IfForceFaceToTarget, &A::NeedStopMoving,
               &A::UnStoppableDuringAb, &A::InvincibleDuringAb, &A::IfEndByFixedTime,
               &A::DurationTime, &A::IfEnterCDInOrigin, &A::ClearEndEventAfterExeIt>();
}

// Needs a bound owner that really is a BehavAvatar; neither is checked.
BehavAvatar& BehavAbility::Owner() const { return static_cast<BehavAvatar&>(*MyAvaOwner); }
bool BehavAbility::OwnerCanPose() const { return Owner().IsAlive() && !Owner().IsShutDown(); }

void BehavAbility::InitOriginProp() {
    BasicAbility::InitOriginProp();
    // Only an ability that plays a clip gets the minimum here; others may keep a cooldown of 0.
    if (!TargetBodyAnimStateName.empty() || !TargetIndiWeaponAnimStateName.empty())
        CurCDTime = OriCDTime = std::max(OriCDTime, k_shortestCooldown);
}

void BehavAbility::BindActions() {
    m_state = StateOfAb::Ready;
    for (const auto& action : Actions()) action->TotalInitAbAction(*this);
    if (IfEnterCDInOrigin) EnterCoolDown();
}

// BindActions resets only the state, so the task, the flags and the listeners of this life must be
// dropped here.
void BehavAbility::OnDespawned() {
    BasicAbility::OnDespawned();
    m_state = StateOfAb::Ready;
    MyBtTask = nullptr;
    IfPassExeCondt = BeFailedFlag = false;
    OnAbEndEvent.Clear();
}

// ---- A run

void BehavAbility::CheckAbExeCondition() {
    // Cleared first, or an old yes would let ReadyToExeAbility begin a run while one is on.
    IfPassExeCondt = false;
    if (m_state != StateOfAb::Ready) return;

    bool allPass = true;
    // No short cut: each action is asked even after one has refused.
    for (const auto& action : Actions()) allPass &= action->CheckExeCondition();
    IfPassExeCondt = allPass && !IsInCD;
}

void BehavAbility::ReadyToExeAbility() {
    CheckAbExeCondition();
    if (IfPassExeCondt) ExeAbilityFunc();
}

void BehavAbility::ExeAbilityFunc() {
    m_state = StateOfAb::Working;
    BeFailedFlag = false;
    // A buff still held is kept. Taking another would overwrite the reference, and ReleaseBuffs
    // could no longer end the first.
    if (UnStoppableDuringAb && !m_UnstoppableBuff) m_UnstoppableBuff = Owner().MakeMeUnstoppable();
    if (InvincibleDuringAb && !m_InvincibleBuff) m_InvincibleBuff = Owner().MakeMeInvincible();

    Owner().PlayBodyTargetAnimState(TargetBodyAnimStateName);
    Owner().PlayIndieWeaponTargetAnimState(TargetIndiWeaponAnimStateName);
    TakeStance();
    OnRunBegan();

    // A timer left from an earlier run would end this one too soon.
    EndAbAfterTimeCoro.Stop();
    if (IfEndByFixedTime) EndAbAfterTimeCoro = Start(EndAbilityAfterTime());
}

void BehavAbility::TakeStance() {
    if (IfForceFaceToTarget) Owner().FaceToMyTargetVec();
    if (NeedStopMoving) Owner().StopMoving();
}

engine::Routine BehavAbility::EndAbilityAfterTime() {
    co_await engine::Seconds(double(DurationTime));
    EndAbility();
}

void BehavAbility::ExecuteAssignedMyAct(BasicAbAction& theAct) {
    if (!BeFailedFlag && std::ranges::count(Actions(), &theAct, &engine::Ref<BasicAbAction>::Get))
        theAct.ReadyToExeAction();
}

// Works after the run is over too, unlike executing, so an action still under way can be broken
// off.
void BehavAbility::FailAssignedMyAct(BasicAbAction& theAct) {
    if (std::ranges::count(Actions(), &theAct, &engine::Ref<BasicAbAction>::Get))
        theAct.FailureAction();
}

// ---- Its end

void BehavAbility::EndAbility() {
    // Set before the event is raised, so a listener can't execute further actions. There is no
    // check for a run: a call outside of one also raises the event and starts the cooldown.
    BeFailedFlag = true;
    TriggerOnAbEndEventOnChild();
    if (!MyAvaOwner) return; // a listener has sent it away

    PoseAfterRun();
    OnRunOver(false);
    ReleaseBuffs();
    if (MyBtTask) MyBtTask->OnAbilityEnd();
    EndAbAfterTimeCoro.Stop();
    // EnterCoolDown changes the state only if a cooldown really begins; without this line the
    // ability could stay Working.
    m_state = StateOfAb::Ready;
    EnterCoolDown();
}

void BehavAbility::SuspendAbility() {
    // Makes repeated calls harmless and keeps a running cooldown as it is.
    if (!IsWorking()) return;

    BeFailedFlag = true;
    m_state = StateOfAb::Ready; // first: what follows may suspend it again
    EndAbAfterTimeCoro.Stop();
    ReleaseBuffs();
    if (OwnerCanPose()) ReturnToIdle();
    OnRunOver(true);
    TriggerOnAbEndEventOnChild();
    if (MyBtTask) MyBtTask->OnAbilitySuspended();
    // A normal end does not touch the actions; only here are they all stopped.
    for (const auto& action : Actions()) action->SuspendAction();
}

void BehavAbility::PoseAfterRun() {
    // Done even for an owner that can't pose, and before ReturnToIdle, so that the return already
    // uses the new names.
    if (IfChangeIdleSNameOnEndAb) {
        if (!NewBodyIdleAnimSName.empty()) Owner().ChangeBodyIdleAnimSName(NewBodyIdleAnimSName);
        if (!NewIndWIdleAnimSName.empty()) Owner().ChangeIndWIdleAnimSName(NewIndWIdleAnimSName);
    }
    if (!OwnerCanPose()) return;

    if (IfAssignNewAnimStateOnEnd) {
        Owner().PlayBodyTargetAnimState(NewBodyAnimStateOnEnd);
        Owner().PlayIndieWeaponTargetAnimState(NewIndieWAnimStateOnEnd);
    } else
        ReturnToIdle();
}

// Only what the run has animated goes back: an empty name means that this part was left alone.
void BehavAbility::ReturnToIdle() {
    if (!TargetBodyAnimStateName.empty()) Owner().RecoverBodyAnimToIdleState();
    if (!TargetIndiWeaponAnimStateName.empty()) Owner().RecoverIndieWAnimToIdleState();
}

void BehavAbility::ReleaseBuffs() {
    for (auto* held : {&m_UnstoppableBuff, &m_InvincibleBuff}) EndBuff(*held);
}

void BehavAbility::EnterCoolDown() {
    BasicAbility::EnterCoolDown();
    if (IsInCD) m_state = StateOfAb::InCD;
}

void BehavAbility::FinishCoolDown() {
    BasicAbility::FinishCoolDown();
    m_state = StateOfAb::Ready;
}

// ---- At the cost of a life

void BehavAbility::DestroyOwner(std::string_view deathClip) {
    // The state is not set to Working, so SuspendAbility would return at once and leave the buff
    // in place.
    BeFailedFlag = false;
    m_UnstoppableBuff = Owner().MakeMeUnstoppable();
    TakeStance();
    Owner().Suicide(deathClip);
}

// No pose, event or cooldown follows for a dead owner; the task still has to hear of the end.
void BehavAbility::EndAfterOwnersDeath() {
    if (MyBtTask) MyBtTask->OnAbilityEnd();
    ReleaseBuffs();
}
