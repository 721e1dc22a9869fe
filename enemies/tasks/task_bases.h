#pragma once

#include "enemies/actor/behav_avatar.h"
#include "engine/behaviour/tasks.h"

class Automata;
class Enemy;

// Further types for the variables of trees.
struct SharedEnemy : engine::Shared<engine::SpawnRef<Enemy>> {};
struct SharedEnemyList : engine::Shared<std::vector<engine::SpawnRef<Enemy>>> {};
struct SharedAutomata : engine::Shared<engine::SpawnRef<Automata>> {};
struct SharedAutomataList : engine::Shared<std::vector<engine::SpawnRef<Automata>>> {};
struct SharedFloatList : engine::Shared<std::vector<float>> {};

enum class DecideTypeOfTarget { ChaseSearchedOne, BeAssignedByOutside, MasterOfMyAm };
enum class PurposeOfChase { ForReachNormalAtkDis, ForArrive, ForReachAssignedDis };

// What a task knows of the actor whose tree it is in. It lives no longer than that one.
class AvatarsTask {
protected:
    using TaskStatus = engine::TaskStatus;
    using BtTaskResult = BehavAvatar::BtTaskResult;

    void FindAvatar(const engine::SceneObject& object);

    engine::SceneObject* SearchedTarget() const; // the first of the list that is still there
    engine::SceneObject* Master() const;         // the player, for an automaton
    float DistanceTo(const engine::SceneObject& target) const;
    float StopDistanceFor(PurposeOfChase purpose, float assigned) const;
    bool CanWalk() const;

    // Running stays stored; anything else is reported once.
    TaskStatus ReturnTaskResult();

    BehavAvatar* MyBehavAva = nullptr;
    Enemy* MyEnemy = nullptr; // the same actor, as the one of these that it is
    Automata* MyAutomata = nullptr;
    engine::Ref<engine::SharedObjectList> SearchedObjList; // without one, the variable of that name
    BtTaskResult AvaTaskResult = BtTaskResult::None;
};

class BtActBehavAvaAction : public engine::BehaviourTask, public AvatarsTask {
public:
    static void Describe(engine::Fields<BtActBehavAvaAction>& fields);

    void OnLoad() override;
    void OnEnd() override { AvaTaskResult = BtTaskResult::None; }

protected:
    static constexpr float k_shortestCooldown = 0.1f;

    // For the tasks that cool down. It lasts over their runs.
    void EnterCD() { m_LastFinishTime = engine::Now(); }
    bool CheckIsInCD() const { return engine::Now() < m_LastFinishTime + double(CDTime); }

    bool IfHasCD = true; // an ability's task takes over the ability's time
    float CDTime = k_shortestCooldown;

private:
    double m_LastFinishTime = -engine::k_never;
};

class BtCdtBehavAvaCondt : public engine::ConditionTask, public AvatarsTask {
public:
    static void Describe(engine::Fields<BtCdtBehavAvaCondt>& fields);

    void OnLoad() override { FindAvatar(Object()); }
    void OnEnd() override { AvaTaskResult = BtTaskResult::None; }
};

// These tell for whose trees a task is meant.
class BtActEnemyAction : public BtActBehavAvaAction {};
class BtCdtEnemyCondt : public BtCdtBehavAvaCondt {};
class BtCdtAmCondt : public BtCdtBehavAvaCondt {};
