#pragma once

#include "abilities/ability_action.h"
#include "engine/routine.h"

#include <span>

class AbActCellPanelAndSelectCell;
class Buff;
class DungeonRoom;
class SoundEffectObj;
class SpawnEnemyUntilNum;

// Summons enemies into its owner's room.
class AbActSpawnEnemy : public BasicAbAction {
public:
    enum class MUL_POS_SUMMON_TYPE { RANDOM_SELECT, LOOP_POS };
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
    std::vector<engine::Ref<engine::SceneObject>> SpanwTransList;
    std::vector<engine::SpawnRef<Enemy>> SpawnedEnemyList; // by the last attempt

protected:
    void InitAbActionProperty() override { IfNeedPlayerOwner = false; }
    bool CheckSpecificExtraCond() override;
    void OnDidntPassExeCondition() override { SpawnedEnemyList.clear(); }
    void ExecuteAction() override;

private:
    DungeonRoom* RoomThatTakesEnemies() const;
    Prefab DecideEnemy();
    engine::Vec3 DecidePlace(const DungeonRoom& room);
    void Welcome(Enemy& enemy, DungeonRoom& room);

    bool IfRandomEnemyPrefab = false;
    bool IfSpawnEnemyByOrderInRandomList = false;

    // The first of these three that is set says where; without any, the list of points does.
    bool RandomSelectPosInRoom = false;
    bool SpawnNearOwner = false;
    bool SummonOnOnePos = true;
    float MaxRange = 0;
    float TargetRadius = 2; // that must be free
    bool UseSelfPosForSpawnWhenSelectPosIllegal = true;
    engine::Ref<engine::SceneObject> SpawnTrans;
    MUL_POS_SUMMON_TYPE MulPosSummonType = MUL_POS_SUMMON_TYPE::LOOP_POS;
    engine::Ref<AbActCellPanelAndSelectCell> SelectAct; // nobody comes while it has no free cell

    Prefab EffectOnSpawn;
    engine::Ref<SoundEffectObj> SFXOnSpawn;
    bool ActiveEnemyWhenSpawned = true;
    bool InviEnemyAfterSpawned = false; // until RecycleInviBuff

    int m_CurOrderEnemyIndex = 0;
    int m_CurSpawnPosIndex = 0;
    std::vector<engine::SpawnRef<Buff>> m_inviBuffs;
};

// Takes summoned enemies away again, at once or after a warning.
class AbActDespawnEnemy : public BasicAbAction {
public:
    enum class RECYCLE_SOURCE { ABILITY, ENEMY, BEHAVIOUR_TREE };
    enum class ADDIT_EFFECT_SORT_ORDER { FIXED, COVER_ENEMY, UNDER_ENEMY };

    static void Describe(engine::Fields<AbActDespawnEnemy>& fields);

    engine::Signal<> OnReadyToRecycleEnemey; // not after a delay

    void OnDespawned() override;

    engine::Ref<Enemy> TargetEnemy;

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

private:
    using Enemies = std::vector<engine::SpawnRef<Enemy>>;

    const Enemies* TreesList() const;
    Enemies OfSource(RECYCLE_SOURCE source) const; // a copy: they leave the list as they go
    Enemies OfAbilityAndTarget() const;
    void ShowEffectOn(const Enemy& enemy) const;
    void Recycle(Enemy& enemy) const;
    engine::Routine RecycleLater();

    RECYCLE_SOURCE RecycleSource = RECYCLE_SOURCE::ABILITY;
    engine::Ref<SpawnEnemyUntilNum> EnemyListSource;
    std::string BTreeListName = "MySummonedPawnList";
    bool IsRecycleByEnemyEffect = false; // they are transported away
    bool ByRecycleActionWithDely = false;
    float RecycleDely = 0;
    engine::Ref<engine::SceneObject> EffectBeforeDespawn;
    ADDIT_EFFECT_SORT_ORDER AdditEffectSortOrder = ADDIT_EFFECT_SORT_ORDER::FIXED;
    int FixedLayer = 0;
    bool ClearEventAfterExe = false;

    engine::RoutineHandle m_RecycleCoro;
};
