#pragma once

#include "abilities/ability_action.h"

#include <span>

class Enemy;

// Summons enemies into its owner's room.
class AbActSpawnEnemy : public BasicAbAction {
public:
    using Prefab = engine::Ref<engine::SceneObject>;

    static void Describe(engine::Fields<AbActSpawnEnemy>& fields);

    void UpdateEnemyPre(Prefab prefab) { EnemyPrefab = prefab; }
    void UpdateEnemyPre(std::span<const Prefab> prefabs) {
        RandomEnemyPreList.assign(prefabs.begin(), prefabs.end());
    }
    void OnMyEnemyDie(Enemy& enemy);
    void RecycleInviBuff();

    Prefab EnemyPrefab;
    std::vector<Prefab> RandomEnemyPreList;
    int SpawnNum = 1;
    std::vector<engine::SpawnRef<Enemy>> SpawnedEnemyList; // by the last execution
};
