/*
 * Spawns one wave of enemies in a dungeon room. SpawnTheWaveEnemyByEffect decides who comes and
 * where, then starts a routine that plays one effect for each enemy; when an effect ends,
 * SpawnEnemyAtEndOfEffect puts the real enemy in its place. m_pending counts the effects still
 * open, and the wave is complete when it reaches zero. InitRoomAction has to come first, since it
 * sets the parent of the spawn points.
 */
#include "dungeon/actions/enemy_wave.h"

#include "actors/player/player.h"
#include "dungeon/generator/dungeon_generator.h"
#include "enemies/enemy.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "foundation/collections/sequences.h"
#include "game/flow/level/main_level_scene.h"

using Wave = SpawnSpecificWaveEnemy;

void SpawnSpecificWaveEnemy::SpawnEnemyInfo::Describe(engine::Fields<SpawnEnemyInfo>& fields) {
    using I = SpawnEnemyInfo;
    fields.Add<&I::EnemyJob, &I::EnemyStrength, &I::IfFixedEnemyPrefab, &I::EnemyID>();
}

void SpawnSpecificWaveEnemy::Describe(engine::Fields<Wave>& fields) {
    fields.Base<BasicRoomAction>();
    fields.Add<&Wave::NeedOfCurWaveLv, &Wave::IfBelongToContinWaves,
               &Wave::IfAutoAssignPlayerTarget, &Wave::TriggerNextWaveEnemyNum,
               &Wave::BaseWaveEnemyInfoList, &Wave::Lv2ExtraEnemyInfoList,
               &Wave::Lv3ExtraEnemyInfoList, &Wave::Lv4ExtraEnemyInfoList>();
}

void SpawnSpecificWaveEnemy::InitRoomAction(DungeonRoom& room) {
    // Points placed below this action take precedence; the room's own group serves only when there
    // are none.
    const bool usesThoseOfTheRoom = Object().Children().empty() && room.SpawnPosGroup;
    InitRoomAction(room, usesThoseOfTheRoom ? *room.SpawnPosGroup : Object());
}

void SpawnSpecificWaveEnemy::InitRoomAction(DungeonRoom& room, engine::SceneObject& nodeRoot) {
    BasicRoomAction::InitRoomAction(room);
    m_roomSpawnEnemyTransParent = &nodeRoot;
    // Drops the listeners of an earlier setup, and below, the threshold for the next wave is
    // raised to at least 1.
    OnSpawnCompletedEvent = {};
    TriggerNextWaveEnemyNum = std::max(TriggerNextWaveEnemyNum, 1);
}

// ---- Who comes, and where

Wave::Entries SpawnSpecificWaveEnemy::SpawnInfoByWaveLv(LevelOfWave level) const {
    const std::array lists{&BaseWaveEnemyInfoList, &Lv2ExtraEnemyInfoList, &Lv3ExtraEnemyInfoList,
                           &Lv4ExtraEnemyInfoList};
    Entries entries;
    // The lists add up: level 0 takes only the base list, level 2 the first three. The level's
    // value must not exceed 3, as there are four lists.
    for (const Entries* list : std::span(lists).first(size_t(level) + 1))
        entries.insert(entries.end(), list->begin(), list->end());
    return entries;
}

void SpawnSpecificWaveEnemy::DecideEnemySpawnInfoByWaveLv() {
    using namespace Kelvane::EnumerableExtensions;
    static constexpr uint32_t k_whenNobodyFits = 1102;

    const QzDungeonGenerator& generator = *QzDungeonGenerator::Instance();
    // Shuffled once, then handed out in order, so the first enemies get different points. With
    // three points and five entries, the last two get a random one.
    const auto points = Shuffle(m_roomSpawnEnemyTransParent->Children());
    auto& decided = m_finalEnemySpawnInfo;
    decided.clear();
    for (const SpawnEnemyInfo& entry : SpawnInfoByWaveLv(generator.CurrentEnemyWaveLevel())) {
        const uint32_t id =
            entry.IfFixedEnemyPrefab
                ? entry.EnemyID
                : generator.GetEnemyIDByAssignedJob(entry.EnemyJob, entry.EnemyStrength);
        // Points are shared only when all are taken.
        decided.push_back(
            {id, decided.size() < points.size() ? points[decided.size()] : PickRandom(points)});
    }
    // This applies only if no entry at all has an id. If just some are 0 they stay so, and the
    // routine skips them.
    if (std::ranges::none_of(decided, &FinalConfirmedSpawnInfo::EnemyID))
        for (FinalConfirmedSpawnInfo& entry : decided) entry.EnemyID = k_whenNobodyFits;
}

// ---- They come

void SpawnSpecificWaveEnemy::SpawnTheWaveEnemyByEffect() {
    if (m_isSpawning || !QzDungeonGenerator::Instance()->EnemySpawnEffectPre) return;

    RelativeRoom->BeginWave(*this);
    DecideEnemySpawnInfoByWaveLv();
    IfHasBeenSuspended = false;
    // Set before the routine starts, because the routine reads it when it decides whether the wave
    // is already over.
    m_isSpawning = true;
    SpawnedEnemyThisWave.Clear();
    m_SpawnEnemyCoro = Start(BreakSpawnEnemyByEffect());
}

engine::Routine SpawnSpecificWaveEnemy::BreakSpawnEnemyByEffect() {
    // In whole seconds: a pair comes one after the other, more come frame by frame.
    const size_t count = m_finalEnemySpawnInfo.size();
    const double pause = count == 2 ? 1 : 0;

    for (size_t i = 0; i < m_finalEnemySpawnInfo.size(); i++) {
        if (i > 0) co_await engine::Seconds(pause);
        if (const auto [id, point] = m_finalEnemySpawnInfo[i]; id != 0 && point)
            SpawnEnemyShowEffect(point->Position(), id);
    }
    // Completion otherwise comes from the last effect to end. If every entry was skipped there is
    // no effect, and the wave would stay open for good.
    if (m_isSpawning && m_pending == 0) OnSpawnWaveEnemyCompleted(); // it brings nobody
}

void SpawnSpecificWaveEnemy::SpawnEnemyShowEffect(engine::Vec3 position, uint32_t enemyID) {
    // Counted when the effect begins, not when the enemy appears, so the wave stays open while
    // effects are playing.
    m_pending++;
    EnemySpawnEffect& effect =
        EffectPool().Spawn(*QzDungeonGenerator::Instance()->EnemySpawnEffectPre, position);
    effect.AssignSpriteRenderSort(MainLevelScene::Instance()->TopRenderSortLayer);
    effect.AssignRelativeObj(*this, enemyID);
}

void SpawnSpecificWaveEnemy::SpawnEnemyAtEndOfEffect(EnemySpawnEffect&, uint32_t enemyID,
                                                     engine::SceneObject& place) {
    // Effects may still be playing when the wave is stopped or the room is cleared. They bring
    // nobody then, and the rest of the wave is called off.
    if (IfHasBeenSuspended || !RelativeRoom->SpawnNewEnemyPermission() || RelativeRoom->IsCleared())
        return StopSpawnEnemy();

    if (Enemy* enemy = MainLevelScene::Instance()->SpawnEnemy(enemyID, place.Position()))
        Welcome(*enemy);
    else
        engine::LogError("wave {}: there is no enemy {}, it is left out", Object().Name(), enemyID);
    // An enemy that couldn't be made counts too, or the wave would never complete.
    if (--m_pending <= 0) OnSpawnWaveEnemyCompleted();
}

void SpawnSpecificWaveEnemy::Welcome(Enemy& enemy) {
    SpawnedEnemyThisWave.Append(enemy);
    // The enemy learns its room and its wave before it is activated.
    enemy.AssignEnemyRelatedRoom(*RelativeRoom);
    enemy.AssignRoomActRelation(*this);
    enemy.ActiveAndGetReady();
    if (IfAutoAssignPlayerTarget) enemy.ForceToGetAvaAsTarget(Player::Current());
}

void SpawnSpecificWaveEnemy::OnSpawnWaveEnemyCompleted() {
    m_isSpawning = false;
    m_pending = 0;
    RelativeRoom->OnWaveSpawned();
    // The event is emptied before it is raised, so each listener is called once, and one that is
    // added during the call stays for the next completion.
    std::exchange(OnSpawnCompletedEvent, {}).Raise();
}

// Ends the wave without OnWaveSpawned or the completion event. The flag stays set until the next
// start, so effects that are still playing bring no enemies.
void SpawnSpecificWaveEnemy::StopSpawnEnemy() {
    m_SpawnEnemyCoro.Stop();
    m_isSpawning = false;
    m_pending = 0;
    IfHasBeenSuspended = true;
}

void SpawnSpecificWaveEnemy::OnMyEnemyDie(Enemy& enemy) { SpawnedEnemyThisWave.Remove(enemy); }

Enemy* SpawnSpecificWaveEnemy::SpawnEnemyByPrefab(const engine::SceneObject* enemyTemplate,
                                                  engine::Vec3 spawnPos) {
    // Without a template there is nothing to spawn, and the caller gets null.
    if (!enemyTemplate) return nullptr;
    return &EnemySpawner().Spawn(*enemyTemplate, spawnPos, MainLevelScene::Instance()->EnemyPool());
}
