/*
 * Lets a behaviour tree run an actor's abilities and ask for their cooldown. The first tick of a
 * run executes the ability, and later ticks only report AvaTaskResult, which the ability's end or
 * suspension changes through the two callbacks. For those to arrive, InitData must have entered
 * this task in the ability's MyBtTask.
 */
#include "enemies/tasks/ability_tasks.h"

#include "enemies/abilities/behav_ability.h"
#include "engine/fields.h"

void BtActExeAbility::Describe(engine::Fields<BtActExeAbility>& fields) {
    fields.Base<BtActBehavAvaAction>();
    fields.Add<&BtActExeAbility::TargetAbilityIndex>();
}

void BtActExeAbility::OnLoad() {
    BtActBehavAvaAction::OnLoad();
    InitData();
}

void BtActExeAbility::OnStart() {
    AvaTaskResult = BtTaskResult::None; // an ability may be ended outside of any run
    InitData();
}

void BtActExeAbility::InitData() {
    BehavAbility* ability = Ability();
    if (!ability) return;

    // An ability holds one task at a time, so each start enters it anew, in case another task has
    // used the same ability since.
    ability->MyBtTask = this;
    if (IfHasCD) CDTime = std::max(ability->CurCDTime, k_shortestCooldown);
}

engine::TaskStatus BtActExeAbility::OnTick() {
    BehavAbility* ability = Ability();
    if (!ability || MyBehavAva->IsShutDown()) return TaskStatus::Failure;

    // None means not yet executed in this run; without this test each tick would start the ability
    // again.
    if (AvaTaskResult == BtTaskResult::None) {
        if (CheckIsInCD() || ability->IsInCD) return TaskStatus::Failure;
        Execute(*ability);
    }
    return ReturnTaskResult();
}

// It may already have ended, or have been suspended, when the call returns.
void BtActExeAbility::Execute(BehavAbility& ability) {
    AvaTaskResult = BtTaskResult::Running;
    ability.ReadyToExeAbility();
    // Running here means that neither callback came during the call, so the ability must be at
    // work now or it was refused.
    if (AvaTaskResult == BtTaskResult::Running && !(ability.IfPassExeCondt && ability.IsWorking()))
        AvaTaskResult = BtTaskResult::Failure;
}

void BtActExeAbility::OnAbilityEnd() {
    EnterCD();
    AvaTaskResult = BtTaskResult::Success;
}

void BtActExeAbility::OnAbilitySuspended() {
    if (AvaTaskResult == BtTaskResult::Running) AvaTaskResult = BtTaskResult::Failure;
}

void BtActExeAbility::OnEnd() {
    BtActBehavAvaAction::OnEnd();
    if (BehavAbility* ability = Ability(); ability && ability->IsWorking())
        ability->SuspendAbility();
}

void BtCdtCheckAbCD::Describe(engine::Fields<BtCdtCheckAbCD>& fields) {
    fields.Base<BtCdtBehavAvaCondt>();
    fields.Add<&BtCdtCheckAbCD::CheckTarget>();
}

engine::TaskStatus BtCdtCheckAbCD::OnTick() {
    const BehavAbility* ability = MyBehavAva->AbilityAt(m_abIndex);
    // Both sides are bools: AbNotInCD succeeds when IsInCD is false. Without an ability, either
    // question fails.
    return engine::SuccessIf(ability && ability->IsInCD == (CheckTarget == TargetOfCheck::AbInCD));
}

void BtCdtCheckEnemyAbCD::Describe(engine::Fields<BtCdtCheckEnemyAbCD>& fields) {
    fields.Base<BtCdtCheckAbCD>();
    fields.AddAs<&BtCdtCheckEnemyAbCD::m_abIndex>("EnemyAbIndex");
}

void BtCdtCheckAmAbCD::Describe(engine::Fields<BtCdtCheckAmAbCD>& fields) {
    fields.Base<BtCdtCheckAbCD>();
    fields.AddAs<&BtCdtCheckAmAbCD::m_abIndex>("AmAbIndex");
}
