#pragma once

#include "abilities/basic_ability.h"
#include "engine/routine.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
}

class BasicAbAction;

// One thing that a trap does. Executing it plays a clip, and the clip's events run its actions.
class BasicTrapAbility : public BasicAbility {
public:
    enum class TypeOfAbExecution { TriggerByOutside, AutoLoop_Once, AutoLoop_HasKeepTime };
    enum class RuningState { CD, Runing, Idle };

    static void Describe(engine::Fields<BasicTrapAbility>& fields);

    bool IsRunning() const { return m_RuningState == RuningState::Runing; }
    BasicAbAction* FirstAction() const;

    void AssignRelativeObj(const AbilityOwner& owner) override;
    void ReadyToExeTrapAb(); // if its trap works, its clips rest and all its actions can run
    void ExecuteAllAction(); // at once: no questions, no clip
    void EndTrapAb();
    void SuspendAbility() override;

    // Both tell whether it has taken the order. One that has ended executes nothing.
    bool FindAndExecute(BasicAbAction& action);
    bool FindAndFailAction(BasicAbAction& action);

private:
    bool CheckUpdateFuncCondition() const override;
    void FuncOnUpdate() override;

    bool CheckAllActCondition();
    void ExeTrapAb();
    void GeneralFuncOnFailAb();
    engine::Routine AutoEndAbAfterExeAb();
    engine::Animator* ChosenAnimator() const;
    bool Holds(const BasicAbAction& action) const;

    TypeOfAbExecution AbExeType = TypeOfAbExecution::TriggerByOutside;
    float BreakTime_AutoLoopExe = 1; // seconds
    bool IfWaitForFirstBreak = true;
    float KeepTime_AutoLoopHasKeepT = 3;
    int AnimContIndex = -1; // the trap's own animator
    std::string AnimName_IdleAbility;
    std::string AnimName_ExeAbility;
    std::string AnimName_EndAbility;
    std::vector<engine::Ref<BasicAbAction>> TrapActions;
    engine::Ref<BasicAbAction> CoreAction;     // its failure ends the ability
    engine::Ref<engine::Animator> m_AdditAnim; // also plays the execution

    RuningState m_RuningState = RuningState::Idle;
    bool BeFailedFlag = false; // it has ended, and was not executed since
    bool AutoLoopBreakTimeFlag = false;
    float passedTime_AutoLoopExe = 0;
    engine::RoutineHandle EndAbCoroByLoopKeepTime;
};

// Stands beside a trap's animator and hands what the clips call to the first ability that takes it.
class TrapAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<TrapAnimEvent>& fields);

    void ExecuteAction(int index);
    void FailAction(int index);

private:
    void Offer(int index, bool (BasicTrapAbility::*order)(BasicAbAction&));

    std::vector<engine::Ref<BasicAbAction>> ActionList;
    std::vector<engine::Ref<BasicTrapAbility>> AbilitiesList;
};
