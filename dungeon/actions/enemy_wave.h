#pragma once

#include "data/definitions/enums.h"
#include "dungeon/actions/room_actions.h"
#include "dungeon/dungeon_types.h"
#include "engine/routine.h"
#include "foundation/collections/live_list.h"
#include "game/effects/owned_effects.h"

class Enemy;

// One wave of a battle. It picks its enemies anew at each start, and lets each of them come out of
// an effect at a spawn point of its own.
class SpawnSpecificWaveEnemy : public BasicRoomAction, public EnemyWave {
public:
    using LevelOfWave = ::LevelOfWave;

    // Any enemy of the level with that job and strength, or a fixed one.
    struct SpawnEnemyInfo {
        ZoDirovu::EnemyJob EnemyJob = ZoDirovu::EnemyJob::Null;
        ZoDirovu::StrengthOfEnemy EnemyStrength = ZoDirovu::StrengthOfEnemy::Null;
        bool IfFixedEnemyPrefab = false;
        uint32_t EnemyID = 0;

        static void Describe(engine::Fields<SpawnEnemyInfo>& fields);
    };
    using Entries = std::vector<SpawnEnemyInfo>;

    struct FinalConfirmedSpawnInfo {
        uint32_t EnemyID = 0; // 0 when nobody fits
        engine::Ref<engine::SceneObject> Pos;
    };

    static void Describe(engine::Fields<SpawnSpecificWaveEnemy>& fields);

    engine::Signal<> OnSpawnCompletedEvent; // the last one has come out; for the next time only

    // ---- From the template

    LevelOfWave NeedOfCurWaveLv = LevelOfWave::Lv1; // a normal room fights it at this level only
    bool IfBelongToContinWaves = true;              // it is one of those that follow each other
    bool IfAutoAssignPlayerTarget = false;
    int TriggerNextWaveEnemyNum = 1; // the next one comes when no more than so many are left
    Entries BaseWaveEnemyInfoList;
    Entries Lv2ExtraEnemyInfoList, Lv3ExtraEnemyInfoList, Lv4ExtraEnemyInfoList; // from there on

    Kelvane::LiveList<Enemy> SpawnedEnemyThisWave; // who lives of its last start

    Entries SpawnInfoByWaveLv(LevelOfWave level) const;
    const auto& FinalEnemySpawnInfo() const { return m_finalEnemySpawnInfo; }
    bool IsSpawning() const { return m_isSpawning; }
    int CurSpawningEnemyIndex() const { return m_pending; } // effects whose enemy is still to come

    // Its children are the spawn points; without any it takes those of the room.
    void InitRoomAction(DungeonRoom& room) override;
    void InitRoomAction(DungeonRoom& room, engine::SceneObject& nodeRoot);
    void SpawnTheWaveEnemyByEffect(); // begins it; once all have come it may begin again
    void StopSpawnEnemy();            // effects that are under way bring nobody
    void OnMyEnemyDie(Enemy& enemy);
    Enemy* SpawnEnemyByPrefab(const engine::SceneObject* enemyTemplate, engine::Vec3 spawnPos);

    bool IsSpawningLastOne() const override { return false; }
    void SpawnEnemyAtEndOfEffect(EnemySpawnEffect& effect, uint32_t enemyID,
                                 engine::SceneObject& place) override;

    void OnDespawned() override { StopSpawnEnemy(); }

private:
    void DecideEnemySpawnInfoByWaveLv();
    engine::Routine BreakSpawnEnemyByEffect();
    void SpawnEnemyShowEffect(engine::Vec3 position, uint32_t enemyID);
    void Welcome(Enemy& enemy);
    void OnSpawnWaveEnemyCompleted();

    engine::Ref<engine::SceneObject> m_roomSpawnEnemyTransParent;
    std::vector<FinalConfirmedSpawnInfo> m_finalEnemySpawnInfo;
    engine::RoutineHandle m_SpawnEnemyCoro;
    int m_pending = 0;
    bool m_isSpawning = false;
    bool IfHasBeenSuspended = false;
};
