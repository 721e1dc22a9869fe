#pragma once

#include "enemies/abilities/basic_enemy_ability.h"

class AbActSpawnEnemy;
class AbActSummonAm;

// Counts whom it summons in one run, and runs a last action when they are enough.
class SummonUntilNum : public BasicEnemyAbility {
public:
    static void Describe(engine::Fields<SummonUntilNum>& fields);

    void AssignRelativeObj(const AbilityOwner& owner) override;

protected:
    bool HasEnough() const { return CurNum >= TargetMaxSpawnNum; }
    void Count(int summoned);
    void OnRunOver(bool wasSuspended) override;

private:
    int TargetMaxSpawnNum = 1;
    engine::Ref<BasicAbAction> ActOnFinishSummon;

    int CurNum = 0;
};

// Those that are alive also stand in a variable of the owner's tree, if it has one of that name.
class SpawnEnemyUntilNum : public SummonUntilNum {
public:
    using Prefab = engine::Ref<engine::SceneObject>;
    using Enemies = std::vector<engine::SpawnRef<Enemy>>;

    static void Describe(engine::Fields<SpawnEnemyUntilNum>& fields);

    engine::Signal<> BeforeSummonEnemy; // these two go by ClearEndEventAfterExeIt
    engine::Signal<Enemy&> OnSummonedEnemyDead;
    engine::Signal<> OnSummonEnemy;

    void ExecuteAssignedMyAct(BasicAbAction& theAct) override;
    void OnMyEnemyDie(Enemy& summoned);

    // For all its spawning actions.
    void RemoveAllInviBuffInSpawnedEnemy();
    void UpdateEnemyPreList(Prefab prefab);
    void UpdateEnemyPreList(std::span<const Prefab> prefabs);
    void UpdateEnmeyPreList(Prefab prefab, std::span<const Prefab> prefabs);

    void OnDespawned() override;

    std::vector<engine::Ref<AbActSpawnEnemy>> SpawnEnemyActList;
    std::string EnemyStoreListName = "MySummonedPawnList";

    Enemies HasSummonedAliveEnemyList;

private:
    Enemies* TreesList() const;
};

class SpawnAmUntilNum : public SummonUntilNum {
public:
    static void Describe(engine::Fields<SpawnAmUntilNum>& fields);

    void ExecuteAssignedMyAct(BasicAbAction& theAct) override;
    void OnSpawnedAmDespawn(Automata& am);

    void OnDespawned() override;

private:
    using Automatas = std::vector<engine::SpawnRef<Automata>>;

    void TellTree() const;

    std::vector<engine::Ref<AbActSummonAm>> SpawnAmActList;
    std::string RelBTVariable = "MySummonedAmList";

    Automatas HasSummonedAliveAmList;
};
