/*
 * Drives other actions from outside: a target is run or failed after a delay, run again and again
 * with breaks, or set off once one object has come near another. ExecuteAction starts the waiting
 * as a routine and StopWork stops it, so a failure also ends what is still pending. The routines
 * use their target without testing it again, so the check before execution has to have passed.
 */
#include "actions/control/control_actions.h"

#include "abilities/basic_ability.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/scene_object.h"

void ControlAction::Describe(engine::Fields<ControlAction>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&ControlAction::ActToBeExe>();
}

bool ControlAction::HasUsableTarget() const {
    // A delay on the target's object rules the target out, whatever that delay is set to. The null
    // test comes first because Object() needs a target.
    return ActToBeExe && !ActToBeExe->Object().Find<AbActDelayExeOrFailAnAct>();
}

void ControlAction::InitAbActionProperty() {
    // The target takes over this action's binding, so no ability has to bind it separately.
    if (ActToBeExe) ActToBeExe->BindLike(*this);
}

TypeOfTriggerAction ControlAction::CheckDirectCauseTriggerType() const {
    return ActToBeExe ? ActToBeExe->TriggerTypeActWillDirectCause : TypeOfTriggerAction::Null;
}

void ControlAction::FailureAction() {
    BasicAbAction::FailureAction();
    // HasUsableTarget is virtual, so a repetition applies its own stricter rule here. A refused
    // target is left alone.
    if (HasUsableTarget()) ActToBeExe->FailureAction();
}

void ControlAction::SuspendAction() {
    BasicAbAction::SuspendAction();
    if (HasUsableTarget()) ActToBeExe->SuspendAction();
}

// ---- After a while

void AbActDelayExeOrFailAnAct::Describe(engine::Fields<AbActDelayExeOrFailAnAct>& fields) {
    fields.Base<ControlAction>();
    fields.Add<&AbActDelayExeOrFailAnAct::ActType, &AbActDelayExeOrFailAnAct::DelayTime>();
}

// Overlapping executions wait independently: with DelayTime 1, those at 0 and 0.4 s take effect at
// 1 and 1.4 s.
engine::Routine AbActDelayExeOrFailAnAct::DelayExecute() {
    co_await engine::Seconds(double(DelayTime));
    // The ability may have lost its owner during the wait, so this is asked now and not at the
    // start.
    if (!LastCheckCondt()) co_return;

    if (ActType == TypeOfAct::Execute)
        ActToBeExe->ReadyToExeAction();
    else
        ActToBeExe->FailureAction();
}

bool AbActDelayExeOrFailAnAct::LastCheckCondt() const {
    // Without an ability there is nothing to ask and the target goes ahead; otherwise an avatar or
    // a trap must own the ability.
    return !RelativeAb || RelativeAb->MyAvaOwner || RelativeAb->MyTrapOwner;
}

// ---- Again and again

void AbActKeepBreakExeAct::Describe(engine::Fields<AbActKeepBreakExeAct>& fields) {
    using A = AbActKeepBreakExeAct;
    fields.Base<ControlAction>();
    fields.Add<&A::WorkType, &A::ContinTime, &A::TargetExeNum, &A::BreakTime, &A::IfRandomBreakTime,
               &A::MinBreakTime, &A::MaxBreakTime>();
}

bool AbActKeepBreakExeAct::HasUsableTarget() const {
    return ControlAction::HasUsableTarget() && !ActToBeExe->Object().Find<AbActKeepBreakExeAct>();
}

void AbActKeepBreakExeAct::ExecuteAction() {
    // A new execution replaces the repetition under way. Count and deadline are locals of the
    // routine, so both begin anew.
    StopRoutines();
    Start(ContinBreakExeAct());
}

engine::Routine AbActKeepBreakExeAct::ContinBreakExeAct() {
    const double timeIsUp = Now() + double(ContinTime);
    int executedTimes = 0;
    for (bool goesOn = true; goesOn;) {
        ActToBeExe->ReadyToExeAction();
        executedTimes++;

        // Decided before the break: time that runs out during it still leaves one more run.
        if (WorkType == TypeOfWork::UntilTimeUp) goesOn = Now() <= timeIsUp;
        // The count is compared after the run, so even a TargetExeNum of 0 gives one run.
        // ControlByOutside meets neither test and repeats until something stops it.
        if (WorkType == TypeOfWork::UntilTargetNum) goesOn = executedTimes < TargetExeNum;
        co_await engine::Seconds(double(NextBreak()));
    }
    CompleteAction();
}

float AbActKeepBreakExeAct::NextBreak() const {
    // The default BreakTime of 0 thus becomes 0.05 s, as does a random draw below that.
    constexpr float shortest = 0.05f;
    return std::max(shortest, IfRandomBreakTime ? engine::Draws().Float(MinBreakTime, MaxBreakTime)
                                                : BreakTime);
}

void AbActKeepBreakExeAct::CompleteAction() {
    // Completion can also be called from outside; stopping the routine here prevents further runs
    // after it.
    StopRoutines();
    ControlAction::CompleteAction();
}

// ---- On arrival

void AbActTriggerExeOrFailActByPosCheck::Describe(
    engine::Fields<AbActTriggerExeOrFailActByPosCheck>& fields) {
    using A = AbActTriggerExeOrFailActByPosCheck;
    fields.Base<BasicAbAction>();
    fields.Add<&A::ConditionType, &A::RecyclePosTran, &A::CheckTran, &A::CheckDis, &A::TargetAction,
               &A::TriggerType>();
}

void AbActTriggerExeOrFailActByPosCheck::InitAbActionProperty() {
    if (TargetAction) TargetAction->BindLike(*this);
}

void AbActTriggerExeOrFailActByPosCheck::ExecuteAction() {
    // An execution during a running watch is dropped, so one arrival sets the target off once.
    if (!m_PosCheckCoro.IsRunning()) m_PosCheckCoro = Start(PosCheck());
}

float AbActTriggerExeOrFailActByPosCheck::DistanceLeft() const {
    const engine::Vec3 way = RecyclePosTran->Position() - CheckTran->Position();
    return ConditionType == CONDITION_TYPE::CHECK_HORIZONTAL ? std::abs(way.x)
           : ConditionType == CONDITION_TYPE::CHECK_VERTICAL ? std::abs(way.y)
                                                             : engine::Length(way);
}

engine::Routine AbActTriggerExeOrFailActByPosCheck::PosCheck() {
    // The comparison is strict and a distance is never negative, so a CheckDis of 0 would wait for
    // ever.
    co_await engine::Until([this] { return DistanceLeft() < CheckDis; });

    // A watch along one axis snaps the height alone, whichever axis it is.
    if (ConditionType == CONDITION_TYPE::CHECK_BOTH_HORIZONTAL_VERTICAL)
        CheckTran->SetPosition(RecyclePosTran->Position());
    else
        CheckTran->SetPlace({CheckTran->Position().x, RecyclePosTran->Position().y});

    if (TriggerType == TRIGGER_TYPE::EXECUTE)
        TargetAction->ReadyToExeAction();
    else
        TargetAction->FailureAction();
}
