/*
 * The common ground of the actor tasks: finding the actor, its target, its distances and the
 * stored result. OnLoad calls FindAvatar, and the other helpers rely on the pointers it sets, so
 * an override of OnLoad must call its base.
 */
#include "enemies/tasks/task_bases.h"

#include "actors/player/player.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/fields.h"

void AvatarsTask::FindAvatar(const engine::SceneObject& object) {
    MyBehavAva = object.Find<BehavAvatar>();
    MyEnemy = object.Find<Enemy>();
    MyAutomata = object.Find<Automata>();
}

// A list assigned to the task takes precedence over the tree's own, even when it is empty.
engine::SceneObject* AvatarsTask::SearchedTarget() const {
    if (auto* list = SearchedObjList ? &SearchedObjList->Value : MyBehavAva->SearchedObjList())
        for (const auto& target : *list)
            if (target) return target.Get();
    return nullptr;
}

// Null for an actor that isn't an automaton and for an automaton without a player, so callers have
// to check.
engine::SceneObject* AvatarsTask::Master() const {
    return MyAutomata && MyAutomata->RelativePlayer ? &MyAutomata->RelativePlayer->Object()
                                                    : nullptr;
}

float AvatarsTask::DistanceTo(const engine::SceneObject& target) const {
    return Distance(MyBehavAva->Position(), target.Position());
}

float AvatarsTask::StopDistanceFor(PurposeOfChase purpose, float assigned) const {
    switch (purpose) {
    case PurposeOfChase::ForReachNormalAtkDis:
        return MyBehavAva->StartAttackingRange;
    case PurposeOfChase::ForArrive:
        return MyBehavAva->StopDistance;
    case PurposeOfChase::ForReachAssignedDis:
        break;
    }
    // Only the assigned distance has a lower bound: 0.2 becomes 0.5.
    return std::max(assigned, 0.5f);
}

// An automaton needs the class Entity besides its agent; other actors need just the agent.
bool AvatarsTask::CanWalk() const {
    return MyBehavAva->MyAgent &&
           (!MyAutomata || MyAutomata->AmTotalClass == Automata::TotalClassOfAutomata::Entity);
}

engine::TaskStatus AvatarsTask::ReturnTaskResult() {
    if (AvaTaskResult == BtTaskResult::Running) return TaskStatus::Running;

    // The exchange clears the result as it is read, so the next tick can't report it again.
    // Whatever isn't Success, even a result never set, comes out as Failure.
    return engine::SuccessIf(std::exchange(AvaTaskResult, {}) == BtTaskResult::Success);
}

void BtActBehavAvaAction::Describe(engine::Fields<BtActBehavAvaAction>& fields) {
    using T = BtActBehavAvaAction;
    fields.Base<BehaviourTask>();
    fields.Add<&T::SearchedObjList, &T::IfHasCD, &T::CDTime>();
}

void BtActBehavAvaAction::OnLoad() {
    FindAvatar(Object());
    // A cooldown of 0.05 is raised to 0.1; longer ones stay.
    CDTime = std::max(CDTime, k_shortestCooldown);
}

void BtCdtBehavAvaCondt::Describe(engine::Fields<BtCdtBehavAvaCondt>& fields) {
    fields.Base<BehaviourTask>();
    fields.Add<&BtCdtBehavAvaCondt::SearchedObjList>();
}
