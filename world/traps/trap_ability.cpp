/*
 * Runs a trap's ability from its trigger to its end. A plate or the automatic loop calls
 * ReadyToExeTrapAb(), which checks the conditions and plays the execution clip. The actions are
 * then set off by events in that clip, which TrapAnimEvent offers to its abilities until one
 * accepts. Ending and suspending share one path that returns the state to idle and raises
 * BeFailedFlag, so that late clip events no longer execute anything.
 */
#include "world/traps/trap_ability.h"

#include "abilities/ability_action.h"
#include "actors/index_anim_player.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "world/traps/basic_trap.h"

void BasicTrapAbility::Describe(engine::Fields<BasicTrapAbility>& fields) {
    using A = BasicTrapAbility;
    fields.Base<BasicAbility>();
    fields.Add<&A::AbExeType, &A::BreakTime_AutoLoopExe, &A::IfWaitForFirstBreak,
               &A::KeepTime_AutoLoopHasKeepT, &A::AnimContIndex, &A::AnimName_IdleAbility,
               &A::AnimName_ExeAbility, &A::AnimName_EndAbility, &A::TrapActions, &A::CoreAction,
               &A::m_AdditAnim>();
}

void BasicTrapAbility::AssignRelativeObj(const AbilityOwner& owner) {
    AbilityTotalType = TotalTypeOfAbility::TrapAbility;
    BasicAbility::AssignRelativeObj(owner);
    for (const auto& action : TrapActions) action->TotalInitAbAction(*this);

    // Times of zero or less are replaced, so a loop has a real pause and a kept ability does not
    // end at once.
    if (BreakTime_AutoLoopExe <= 0) BreakTime_AutoLoopExe = 0.5f;
    if (KeepTime_AutoLoopHasKeepT <= 0) KeepTime_AutoLoopHasKeepT = 1.5f;
    m_RuningState = RuningState::Idle;
    BeFailedFlag = false;
    AutoLoopBreakTimeFlag = IfWaitForFirstBreak;
    passedTime_AutoLoopExe = 0;
}

BasicAbAction* BasicTrapAbility::FirstAction() const {
    return TrapActions.empty() ? nullptr : TrapActions.front().Get();
}

engine::Animator* BasicTrapAbility::ChosenAnimator() const {
    if (!MyTrapOwner) return nullptr;
    // An index of -1 means the trap's main animator; others need an owner that plays parts by
    // index. The result may be null, and callers then skip the clip.
    if (AnimContIndex == -1) return MyTrapOwner->Animator();

    const auto* player = MyTrapOwner->As<IIndexAnimPlayer>();
    return player ? player->PartAnimator(AnimContIndex) : nullptr;
}

// ---- Running

void BasicTrapAbility::ReadyToExeTrapAb() {
    if (CheckAllActCondition()) ExeTrapAb();
}

bool BasicTrapAbility::CheckAllActCondition() {
    const engine::Animator* animator = AnimName_IdleAbility.empty() ? nullptr : ChosenAnimator();
    // When an idle clip is named, the ability can start only from it, so one still playing another
    // clip is not restarted.
    if (animator && animator->State().name != AnimName_IdleAbility) return false;

    bool allPass = true;
    // The &= does not stop early: each action is asked even after one has refused. An empty list
    // passes.
    for (const auto& action : TrapActions) allPass &= action->CheckExeCondition();
    return allPass && MyTrapOwner && MyTrapOwner->IsWorking();
}

void BasicTrapAbility::ExeTrapAb() {
    // Suspending raises BeFailedFlag, so the flag has to be cleared afterwards, or the new run's
    // clip events would be refused.
    if (AbExeType != TypeOfAbExecution::TriggerByOutside && IsRunning()) SuspendAbility();
    BeFailedFlag = false;
    m_RuningState = RuningState::Runing;

    if (engine::Animator* animator = ChosenAnimator()) animator->Play(AnimName_ExeAbility);
    if (m_AdditAnim && AnimContIndex == -1) m_AdditAnim->Play(AnimName_ExeAbility);
    if (AbExeType == TypeOfAbExecution::AutoLoop_HasKeepTime)
        EndAbCoroByLoopKeepTime = Start(AutoEndAbAfterExeAb());
}

engine::Routine BasicTrapAbility::AutoEndAbAfterExeAb() {
    co_await engine::Seconds(double(KeepTime_AutoLoopHasKeepT));
    EndTrapAb();
}

void BasicTrapAbility::ExecuteAllAction() {
    for (const auto& action : TrapActions) action->ReadyToExeAction();
}

// ---- Ending

void BasicTrapAbility::EndTrapAb() {
    GeneralFuncOnFailAb();
    for (const auto& action : TrapActions) action->FailureAction();
}

void BasicTrapAbility::SuspendAbility() {
    GeneralFuncOnFailAb();
    for (const auto& action : TrapActions) action->SuspendAction();
}

void BasicTrapAbility::GeneralFuncOnFailAb() {
    m_RuningState = RuningState::Idle;
    BeFailedFlag = true;
    EndAbCoroByLoopKeepTime.Stop();
    if (engine::Animator* animator = ChosenAnimator()) animator->Play(AnimName_EndAbility);
    // Makes the loop wait for BreakTime_AutoLoopExe before the next run.
    if (AbExeType == TypeOfAbExecution::AutoLoop_Once) AutoLoopBreakTimeFlag = true;
}

// ---- The automatic loop

bool BasicTrapAbility::CheckUpdateFuncCondition() const {
    return MyTrapOwner && MyTrapOwner->IsWorking() && BasicAbility::CheckUpdateFuncCondition();
}

void BasicTrapAbility::FuncOnUpdate() {
    BasicAbility::FuncOnUpdate();
    if (AbExeType == TypeOfAbExecution::TriggerByOutside) return;

    if (AutoLoopBreakTimeFlag) {
        passedTime_AutoLoopExe += FrameTime();
        // The frame that completes the pause only clears it; the ability is tried on the next
        // update. With a pause of 0.5 and frames of 0.2 seconds, the sum reaches 0.6 on the third
        // update and the fourth one tries to run.
        if (passedTime_AutoLoopExe < BreakTime_AutoLoopExe) return;
        AutoLoopBreakTimeFlag = false;
        passedTime_AutoLoopExe = 0;
    } else if (!IsRunning()) {
        ReadyToExeTrapAb();
    }
}

// ---- What clips call

bool BasicTrapAbility::Holds(const BasicAbAction& action) const {
    return std::count(TrapActions.begin(), TrapActions.end(), &action);
}

bool BasicTrapAbility::FindAndExecute(BasicAbAction& action) {
    // A refusal here lets Offer() go on to the next ability, so an action held by two of them can
    // reach the one that has not ended. True means that the action was passed on, not that it took
    // effect.
    if (BeFailedFlag || !Holds(action)) return false;

    action.ReadyToExeAction();
    return true;
}

bool BasicTrapAbility::FindAndFailAction(BasicAbAction& action) {
    if (!Holds(action)) return false;

    // The core action carries the ability: when it fails, all the actions fail with it, while
    // another one fails alone.
    if (CoreAction == &action)
        EndTrapAb();
    else
        action.FailureAction();
    return true;
}

void TrapAnimEvent::Describe(engine::Fields<TrapAnimEvent>& fields) {
    fields.Add<&TrapAnimEvent::ActionList, &TrapAnimEvent::AbilitiesList>();
    fields.Event<&TrapAnimEvent::ExecuteAction, &TrapAnimEvent::FailAction>();
}

void TrapAnimEvent::ExecuteAction(int index) { Offer(index, &BasicTrapAbility::FindAndExecute); }
void TrapAnimEvent::FailAction(int index) { Offer(index, &BasicTrapAbility::FindAndFailAction); }

void TrapAnimEvent::Offer(int index, bool (BasicTrapAbility::*order)(BasicAbAction&)) {
    // A negative index becomes huge through the cast, so with two actions both -1 and 2 throw, as
    // does an empty slot.
    if (size_t(index) >= ActionList.size() || !ActionList[size_t(index)])
        throw std::out_of_range(Object().Name() + " has no action " + std::to_string(index));

    for (const auto& ability : AbilitiesList)
        if ((*ability.*order)(*ActionList[size_t(index)])) return;
}
