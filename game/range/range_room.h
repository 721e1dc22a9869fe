#pragma once

#include "data/definitions/enums.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "game/effects/owned_effects.h"

namespace engine {
struct Grading;
class WorldText;
} // namespace engine

class SoundEffectObj;

// Stands still to be shot at. Its points are those of its template.
class RangeTarget : public Enemy {
protected:
    void InitEnemyData() override;
};

// The room of the range. In peace it has targets, which stand up again when they have fallen. Who
// steps on its plate fights the next wave, each one larger than the last, region after region.
class RangeRoom : public DungeonRoom, public EnemyWave {
public:
    struct Post {
        engine::Ref<RangeTarget> target; // a template
        engine::Vec2 place;

        static void Describe(engine::Fields<Post>& fields);
    };

    // Its enemies are painted to be seen on its floor and in its light.
    struct Region {
        ZoDirovu::DungeonLevel level{};
        engine::Ref<engine::SceneObject> floor; // is laid over the sand
        engine::Ref<const engine::Grading> light;

        static void Describe(engine::Fields<Region>& fields);
    };

    static void Describe(engine::Fields<RangeRoom>& fields);

    int WavesWon() const { return m_wavesWon; }
    std::vector<Enemy*> Targets() const; // those that stand
    void SetTargetsUp(bool areUp);

    // Each of these begins a fight unless there is one. It lasts until the last enemy has fallen.
    void BeginFight();
    // At once and at work; absent when the table doesn't know it.
    Enemy* CallUp(uint32_t enemyId, engine::Vec2 place);
    void SendWave(ZoDirovu::DungeonLevel region, int size);
    void SendNextWave();
    void ShowRegionOfNextWave() { ShowRegion(RegionOfNextWave()); }

    engine::Vec2 FreePlaceAwayFromThePlayer() const;

    void OnPlayerEnterRoom() override;
    void ClearThisRoom() override;
    void CreateLoot() override {} // everything is free here
    bool IsSpawningLastOne() const override { return m_toCome == 1; }
    void SpawnEnemyAtEndOfEffect(EnemySpawnEffect& effect, uint32_t enemyID,
                                 engine::SceneObject& place) override;

    void OnFrame() override;

protected:
    void CheckIfNextWaveOrCleared() override;

private:
    engine::Routine KeepTargetsStanding(double delay);
    engine::Routine LetComeOneByOne(std::vector<uint32_t> enemyIds);
    void SetToWork(Enemy& enemy);
    void ShowState();
    ZoDirovu::DungeonLevel RegionOfNextWave() const;
    void ShowRegion(ZoDirovu::DungeonLevel level);

    std::vector<Region> m_regions; // in the order of the waves
    std::vector<Post> m_posts;
    engine::Ref<engine::SceneObject> m_plate;
    engine::Ref<engine::Animator> m_signals; // its "Fight" lets plate, gate and lamps follow
    engine::Ref<engine::WorldText> m_board;  // tells the number of the wave
    engine::Ref<EnemySpawnEffect> m_spawnEffect;
    engine::Ref<SoundEffectObj> m_bell;

    std::vector<engine::SpawnRef<Enemy>> m_targets; // one for each post
    engine::RoutineHandle m_keepingTargets;
    int m_toCome = 0;   // enemies of the wave who are not there yet
    int m_arriving = 0; // those of them whose effect has begun
    int m_wavesWon = 0;
    bool m_isWaveFought = false;
    bool m_wasOnThePlate = false;
};
