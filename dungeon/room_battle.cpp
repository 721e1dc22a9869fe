/*
 * Runs a room's fight from the choice of its waves to the reward. BeginWave settles which waves
 * count and moves the index on; after that, each death reported to OnMyEnemyDie leads to
 * CheckIfNextWaveOrCleared, which spawns the next wave or ends a normal room through
 * ClearThisRoom. The steps share m_decidedSpawnWaveEActList, the index of the last wave begun (-1
 * for none) and m_isCleared, which makes the reward come once.
 */
#include "actors/player/player.h"
#include "dungeon/actions/enemy_wave.h"
#include "dungeon/dungeon_room.h"
#include "dungeon/generator/dungeon_data.h"
#include "dungeon/generator/dungeon_generator.h"
#include "enemies/enemy.h"
#include "engine/pool.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/loot/loot_manager.h"
#include "ui/manager/ui_manager.h"
#include "ui/map/mini_map_widget.h"
#include "world/interactive/loot_boxes.h"
#include "world/transport/under_room_portal.h"

// From a room's first wave to its loot.

bool DungeonRoom::CheckRoomIfHasBattle() const {
    // A normal room has a battle only while somebody in it is alive, so the answer is false
    // between two waves if the first is all dead. A boss room says true even when cleared, and
    // other classes say false.
    return RoomClass == ClassOfRoom::Normal ? !CurRoomAliveEnemyList.IsEmpty()
                                            : RoomClass == ClassOfRoom::BossRoom;
}

// ---- Waves

void DungeonRoom::DecideTotalEnemyWaveByCurWaveLv() {
    const LevelOfWave level = QzDungeonGenerator::Instance()->CurrentEnemyWaveLevel();
    if (ExternalWaveSetting) {
        SpawnSpecWaveEActList =
            DungeonData::Instance().EnemyCombination().GetEnemyWave(RoomSizeType, level);
        // Rooms of one size share them, so that they are told anew each time whose they are.
        for (const auto& wave : SpawnSpecWaveEActList) wave->InitRoomAction(*this, *SpawnPosGroup);
    }
    // The filter works on a copy, so SpawnSpecWaveEActList keeps the waves of all levels and a
    // later call at another level can choose afresh. Only normal rooms are filtered.
    m_decidedSpawnWaveEActList = SpawnSpecWaveEActList;
    if (RoomClass == ClassOfRoom::Normal)
        std::erase_if(m_decidedSpawnWaveEActList,
                      [&](const auto& wave) { return wave->NeedOfCurWaveLv != level; });
}

void DungeonRoom::BeginWave(const SpawnSpecificWaveEnemy& wave) {
    DecideTotalEnemyWaveByCurWaveLv();
    if (wave.IfBelongToContinWaves) m_curEnemyWaveIndex++;
    m_isCleared = false;
}

bool DungeonRoom::IsAnyWaveSpawning() const {
    return std::ranges::any_of(m_decidedSpawnWaveEActList,
                               [](const auto& wave) { return wave->IsSpawning(); });
}

void DungeonRoom::CheckIfNextWaveOrCleared() {
    if (IsAnyWaveSpawning()) return;

    const Waves& waves = m_decidedSpawnWaveEActList;
    // The index counts from -1, so this is how many waves have begun. With three waves and index 0
    // it is 1: waves[0] gives the threshold and waves[1] is next. If that threshold is 2, the next
    // wave comes as soon as two enemies or fewer are left. The test for begun > 0 keeps begun - 1
    // from wrapping round.
    const auto begun = size_t(m_curEnemyWaveIndex + 1);
    if (m_spawnNewEnemyPermission && begun > 0 && begun < waves.size() &&
        CurRoomAliveEnemyList.Count() <= waves[begun - 1]->TriggerNextWaveEnemyNum)
        return waves[begun]->SpawnTheWaveEnemyByEffect();

    // With several waves, all must have begun before the room can end. With one or none the index
    // is not asked, as a wave outside the continuous ones never moves it.
    if (CheckRoomIfCleared() && (waves.size() <= 1 || begun == waves.size()))
        OnTheLastEnemyKilled();
}

void DungeonRoom::OnWaveSpawned() { Start(CheckInNextFrame()); }

// Deaths during spawning are passed over by CheckIfNextWaveOrCleared. If the whole wave died in
// that time, no later death would ask again, so the question is put once more here.
engine::Routine DungeonRoom::CheckInNextFrame() {
    co_await engine::NextFrame(); // whoever began the wave is through by then
    if (!m_isCleared && m_curEnemyWaveIndex >= 0 && CheckRoomIfCleared())
        CheckIfNextWaveOrCleared();
}

void DungeonRoom::SuspendSpawningEnemy() {
    // The member is emptied before the first wave is stopped, so anything that looks at the room's
    // waves during a stop finds none.
    for (const auto& wave : std::exchange(m_decidedSpawnWaveEActList, {})) wave->StopSpawnEnemy();
    m_spawnNewEnemyPermission = false;
    m_curEnemyWaveIndex = -1;
}

// ---- Its enemies

void DungeonRoom::OnMyEnemyDie(Enemy& enemy) {
    // Has to come before the check below, which compares the number still alive with the wave's
    // threshold.
    CurRoomAliveEnemyList.Remove(enemy);
    AddKilledEnemyCount(enemy);
    CheckIfNextWaveOrCleared();
}

void DungeonRoom::AddKilledEnemyCount(Enemy& enemy) {
    if (m_isCleared) return;
    TotalKilledEnemyNum++;
    // The comparison adds 1 or 0. An enemy that is neither elite nor normal counts in the total
    // alone.
    TotalKilledEliEnemyNum += enemy.EnemyStrengthClass == Enemy::StrengthOfEnemy::Elite;
    TotalKilledNorEnemyNum += enemy.EnemyStrengthClass == Enemy::StrengthOfEnemy::Normal;
}

void DungeonRoom::GetCurEnemyReady() {
    for (Enemy& enemy : CurRoomAliveEnemyList) enemy.ActiveAndGetReady();
}

void DungeonRoom::KillAllAliveEnemy() {
    for (Enemy& enemy : CurRoomAliveEnemyList) enemy.Death();
}

void DungeonRoom::StopAllEnemyWorking() {
    for (Enemy& enemy : CurRoomAliveEnemyList) enemy.StopWorking();
}

void DungeonRoom::StopAllEnemyBehav() {
    for (Enemy& enemy : CurRoomAliveEnemyList) enemy.ToggleExeBTMainPartPermission(false, Object());
}

void DungeonRoom::OnPlayFailedInTheRoom() {
    m_isRunLost = true;
    StopAllEnemyBehav();
}

// ---- The end of it

void DungeonRoom::OnTheLastEnemyKilled() {
    if (RoomClass != ClassOfRoom::Normal) return;
    ClearThisRoom();
    MainLevelScene::Instance()->EnemyProjectilePool().DespawnAll();
}

void DungeonRoom::ClearThisRoom() {
    // Set before anything else, so a death caused further down cannot bring a second round of
    // loot, nor add to the kill counts. Withdrawing the spawn permission likewise keeps such a
    // death from starting a wave.
    if (std::exchange(m_isCleared, true)) return;
    m_spawnNewEnemyPermission = false;
    RestoreWidgets();
    KillAllAliveEnemy();

    Player* player = Player::Current();
    // By now the enemies are dead and the widgets are back, but the doors stay as they are and
    // there is no loot.
    if (!player || player->IsDead() || m_isRunLost) return; // nobody has won it
    if (IfAutoOpenDoorOnCleared) OpenRoomAllDoors();
    CreateLoot();
    player->HurryBetweenFights();
    if (LeadsDown()) {
        ShowWayDown();
        Start(DelySEEventPortalShow());
    }
    if (auto* generator = QzDungeonGenerator::Find()) generator->HandleOnClearedRoom(*this);

    AudioManager::Instance()->PlayClearRoomSE(player->Position());
    AudioManager::Instance()->SetCurBGMLFPass_AfterBattle();
    UIManager::ShowRoomCompTip();
    HasBeenExplored = true;
    player->TriggerOnPlayerOutOfCombat();
    player->StartOnPlayerInOutOfCombat();
}

// Clears without a winner: no loot, sounds, tip or way down. Since m_isCleared is set, a later
// ClearThisRoom returns at once.
void DungeonRoom::ClearRoomFunctionally() {
    m_spawnNewEnemyPermission = false;
    m_isCleared = true;
    KillAllAliveEnemy();
    if (IfAutoOpenDoorOnCleared) OpenRoomAllDoors();
}

engine::Routine DungeonRoom::DelySEEventPortalShow() {
    co_await engine::Seconds(1);
    AudioManager::Instance()->PlayEventPortalShowSE(URPortal->Object().Position());
}

void DungeonRoom::CreateLoot() {
    CreateCurrencyLoot();
    CreateGearLoot();
}

RoomLootBox* DungeonRoom::CreateCurrencyLoot() {
    return &LootManager::LootMngIns().CreateCurrencyLootBox(
        *this, LootManager::SearchLootDropPosition(*this));
}

RoomLootBox* DungeonRoom::CreateGearLoot() {
    return LootManager::LootMngIns().TryCreateGearLootBox(
        *this, LootManager::SearchLootDropPosition(*this));
}

// ---- What a battle means to the player

void DungeonRoom::BeginCombat() {
    Player& player = *Player::Current();
    player.TriggerOnPlayerEnterRoomCombat();
    player.StopOnPlayerInOutOfCombat();
    player.StopHurrying();
    AudioManager::Instance()->RecoverCurBGMToOrigin();
}

void DungeonRoom::EndBattlePassives() {
    if (Player* player = Player::Current()) player->StopOnRoomInBattlePAb();
    if (auto* generator = QzDungeonGenerator::Find()) generator->ReduceURoomPAbRemainTimes();
}

void DungeonRoom::HideMapWidget() {
    // The flag pairs this with RestoreWidgets: a second call configures nothing, and a restore
    // without a configuration reverts nothing.
    if (std::exchange(m_isConfiguredWidgetUsage, true)) return;
    Kelvane::WidgetUsageConfig usage = MainLevelScene::Instance()->DungeonWidgetUsage();
    if (usage.RequestWidgetTypes)
        std::erase(*usage.RequestWidgetTypes, &engine::ClassOf<MiniMapWidget>());
    Kelvane::Widget::ConfigureUsage(*this, usage);
}

void DungeonRoom::RestoreWidgets() {
    if (std::exchange(m_isConfiguredWidgetUsage, false)) Kelvane::Widget::RevertUsage(*this);
}
