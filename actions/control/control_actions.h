#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"

// Actions that steer other actions instead of acting on the world.

// Binds its target, and passes failure and suspension on to it.
class ControlAction : public BasicAbAction {
public:
    static void Describe(engine::Fields<ControlAction>& fields);

    // False also when the target's object carries a control action that must not be steered.
    virtual bool HasUsableTarget() const;

    void FailureAction() override;
    void SuspendAction() override;

    engine::Ref<BasicAbAction> ActToBeExe;

protected:
    void InitAbActionProperty() override;
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override;
    bool CheckSpecificExtraCond() override { return HasUsableTarget(); }
    void StopWork() override { StopRoutines(); }
};

// Runs or fails its target after a while, once for each execution.
class AbActDelayExeOrFailAnAct : public ControlAction {
public:
    enum class TypeOfAct { Execute, Failure };
    static void Describe(engine::Fields<AbActDelayExeOrFailAnAct>& fields);

    TypeOfAct ActType = TypeOfAct::Execute;
    float DelayTime = 0;

private:
    void ExecuteAction() override { Start(DelayExecute()); }
    engine::Routine DelayExecute();
    bool LastCheckCondt() const;
};

// Runs its target at once, and again after each break.
class AbActKeepBreakExeAct : public ControlAction {
public:
    enum class TypeOfWork { UntilTimeUp, UntilTargetNum, ControlByOutside };
    static void Describe(engine::Fields<AbActKeepBreakExeAct>& fields);

    bool HasUsableTarget() const override;
    void CompleteAction() override;

    TypeOfWork WorkType = TypeOfWork::UntilTimeUp;
    float ContinTime = 0;
    int TargetExeNum = 1;
    float BreakTime = 0;
    bool IfRandomBreakTime = false;
    float MinBreakTime = 0;
    float MaxBreakTime = 0;

private:
    void ExecuteAction() override;
    engine::Routine ContinBreakExeAct();
    float NextBreak() const;
};

// Waits until one object has come to another, snaps it there, and runs or fails its target.
class AbActTriggerExeOrFailActByPosCheck : public BasicAbAction {
public:
    enum class CONDITION_TYPE { CHECK_HORIZONTAL, CHECK_VERTICAL, CHECK_BOTH_HORIZONTAL_VERTICAL };
    enum class TRIGGER_TYPE { EXECUTE, FAIL };
    static void Describe(engine::Fields<AbActTriggerExeOrFailActByPosCheck>& fields);

    CONDITION_TYPE ConditionType = CONDITION_TYPE::CHECK_BOTH_HORIZONTAL_VERTICAL;
    engine::Ref<engine::SceneObject> RecyclePosTran; // where it shall come to
    engine::Ref<engine::SceneObject> CheckTran;
    float CheckDis = 0.1f;
    engine::Ref<BasicAbAction> TargetAction;
    TRIGGER_TYPE TriggerType = TRIGGER_TYPE::EXECUTE;

private:
    void InitAbActionProperty() override;
    bool CheckSpecificExtraCond() override { return CheckTran && RecyclePosTran && TargetAction; }
    void ExecuteAction() override;
    void StopWork() override { m_PosCheckCoro.Stop(); }

    engine::Routine PosCheck();
    float DistanceLeft() const;

    engine::RoutineHandle m_PosCheckCoro;
};
