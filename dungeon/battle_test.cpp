/*
 * Plays battles in a real room and checks how waves follow each other, when the room counts as
 * cleared, and what survives leaving, entering again or restoring a record. The fixture empties
 * the room's own wave list, so a test fights just the waves it adds, and counts each report of a
 * clear. Tests add their waves first, then walk in with GoOn, let the spawn effects run out, and
 * kill by hand. The player is made invincible, so no test ends by a lost fight.
 */
#include "dungeon/actions/enemy_wave.h"
#include "dungeon/testing/played_run.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "world/interactive/loot_boxes.h"

#include <gmock/gmock.h>

namespace {

// The first room behind the origin, with the waves that the test gives it.
struct Battle : PlayedRun, testing::Test {
    using PlayedRun::Run;
    using Ids = std::vector<uint32_t>;

    static constexpr uint32_t k_mite = 1101, k_bulwark = 2101, k_unknown = 4711;
    const Ids three{k_mite, k_mite, k_mite};

    DungeonRoom& room = *Generator().NormalRooms().front();
    int clears = 0;

    Battle() {
        Mecha().MakeMeInvincible();
        room.ExternalWaveSetting = false;
        room.SpawnSpecWaveEActList.clear();
        Generator().OnClearedRoom.Connect(&room, [this](DungeonRoom&) { clears++; });
    }

    // Uses fixed ids instead of a job and strength, so that the outcome doesn't hang on a random
    // pick. The wave gets its room before it joins the list that the room fights through.
    SpawnSpecificWaveEnemy& AddWave(const Ids& ids) {
        auto& wave = Add<SpawnSpecificWaveEnemy>();
        for (const uint32_t id : ids)
            wave.BaseWaveEnemyInfoList.push_back({.IfFixedEnemyPrefab = true, .EnemyID = id});
        wave.InitRoomAction(room);
        room.SpawnSpecWaveEActList.emplace_back(&wave);
        return wave;
    }

    int Alive() const { return room.CurRoomAliveEnemyList.Count(); }
    void KillOne() { room.CurRoomAliveEnemyList.First()->Death(); }
    bool ShowsTheMap() { return world.FindObject("MiniMapWidget"); }
    // Empties the log as well, so a later call counts from zero.
    static int TakeErrors() {
        const int errors = engine::Log::ErrorCount();
        engine::Log::Clear();
        return errors;
    }
};

// The next wave is due when one enemy is left, the default of TriggerNextWaveEnemyNum. Of three,
// the first death leaves two and changes nothing, and the second leaves one and moves the index to
// 1.
TEST_F(Battle, EachWaveFollowsWhenOneIsLeftAndTheLastDeathClearsOnce) {
    AddWave(three);
    AddWave(three);
    AddWave({k_mite, k_mite, k_bulwark});
    AddWave(three).NeedOfCurWaveLv = LevelOfWave::Lv2;
    EXPECT_TRUE(ShowsTheMap());
    GoOn();
    WaitForEnemies();
    EXPECT_EQ(Alive(), 3);
    EXPECT_FALSE(ShowsTheMap());

    KillOne();
    EXPECT_EQ(room.CurEnemyWaveIndex(), 0);
    KillOne();
    EXPECT_EQ(room.CurEnemyWaveIndex(), 1);
    // Nobody is alive now, yet the index must stay at 1: enemies that are still to come keep the
    // third wave from being called early.
    KillOne(); // while the second wave is on its way
    Run(1.2);
    EXPECT_EQ(room.CurEnemyWaveIndex(), 1);
    EXPECT_EQ(Alive(), 3);

    room.KillAllAliveEnemy();
    Run(1.2);
    EXPECT_FALSE(room.IsCleared());
    room.KillAllAliveEnemy();
    EXPECT_TRUE(room.IsCleared() && room.HasBeenExplored);
    // Three and three mites and two more make 8, and the bulwark is the one elite. The fourth wave
    // adds nothing, as it wants Lv2 and the room is fought at a lower level.
    EXPECT_EQ(room.TotalKilledNorEnemyNum, 8);
    EXPECT_EQ(room.TotalKilledEliEnemyNum, 1);
    EXPECT_TRUE(ShowsTheMap());

    // A second clear must neither report again nor drop a second box.
    room.ClearThisRoom();
    Run(2);
    EXPECT_EQ(clears, 1);
    EXPECT_EQ(Lying<CurrencyLootBox>().size(), 1u);
}

// Going home in the middle of a fight sweeps the enemies away, which must not pass for a victory.
TEST_F(Battle, WhoGivesUpHasNotClearedTheRoom) {
    AddWave(three);
    GoOn();
    WaitForEnemies();
    Level().BackToBornPlace(LeaveDungeonReason::Manually);
    EXPECT_EQ(clears, 0);
    Run(0.2);
    EXPECT_EQ(world.FindObject("RoomCompleteTip")->LocalScale().x, 0);
}

// An empty wave, one without spawn points and one with ids that nobody fits must each give way to
// the next, or the player would be locked in. The four kills are the three of the second wave and
// the single mite of the fifth.
TEST_F(Battle, WavesThatBringNobodyDoNotHoldThePlayer) {
    int completed = 0;
    AddWave({}).OnSpawnCompletedEvent.Connect(&room, [&] { completed++; });
    AddWave(three);
    AddWave({});
    AddWave(three).InitRoomAction(room, engine::SceneObject::Create("NoPoints"));
    AddWave({k_unknown, k_mite, 0});
    AddWave({k_unknown});
    GoOn();
    WinTheFight();
    EXPECT_EQ(room.TotalKilledEnemyNum, 4);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(clears, 1);
    EXPECT_EQ(TakeErrors(), 2);
}

// With no wave to wait for, the room is cleared on entry, at the price of one logged error.
TEST_F(Battle, ARoomWithoutWavesComplainsAndClears) {
    GoOn();
    EXPECT_TRUE(room.IsCleared());
    EXPECT_EQ(TakeErrors(), 1);
}

TEST_F(Battle, AWaveGrowsWithTheLevelAndSharesPointsOnlyWhenAllAreTaken) {
    // Seven reported clears bring the run to the third wave level, so the extras of Lv2 and Lv3
    // join and that of Lv4 stays out: points + 2 in all.
    for (int cleared = 0; cleared < 7; cleared++) Generator().HandleOnClearedRoom(room);
    const size_t points = room.SpawnPosGroup->Children().size();
    auto& wave = AddWave(Ids(points, k_mite));
    wave.NeedOfCurWaveLv = LevelOfWave::Lv3;
    wave.Lv2ExtraEnemyInfoList = {{.IfFixedEnemyPrefab = true, .EnemyID = 1102}};
    wave.Lv3ExtraEnemyInfoList = {{.IfFixedEnemyPrefab = true, .EnemyID = 1103}};
    wave.Lv4ExtraEnemyInfoList = {{.IfFixedEnemyPrefab = true, .EnemyID = 1104}};
    GoOn();

    const auto& decided = wave.FinalEnemySpawnInfo();
    ASSERT_EQ(decided.size(), points + 2);
    EXPECT_EQ(decided[points].EnemyID, 1102u);
    EXPECT_EQ(decided[points + 1].EnemyID, 1103u);
    EXPECT_TRUE(decided.back().Pos);
    // A set keeps one of each place, so its size equals the number of points only if none was
    // given out twice among the first ones.
    std::set<const engine::SceneObject*> taken;
    for (size_t i = 0; i < points; i++) taken.insert(decided[i].Pos.Get());
    EXPECT_EQ(taken.size(), points);
}

TEST_F(Battle, EnteringAgainBeginsNothingAnewAndAnEarlyClearDropsWhoWasToCome) {
    AddWave(three);
    AddWave(three);
    GoOn();
    WaitForEnemies();
    room.OnPlayerEnterRoom();
    Run(1.2);
    EXPECT_EQ(Alive(), 3);

    KillOne();
    KillOne();
    // Two deaths have called the second wave, whose effects are still running. The clear has to
    // stop those and remove the one survivor, who doesn't count as a kill: the total stays at 2.
    room.ClearThisRoom();
    Run(1.2);
    EXPECT_EQ(Alive(), 0);
    EXPECT_EQ(room.TotalKilledEnemyNum, 2);
    EXPECT_TRUE(ShowsTheMap());
}

TEST_F(Battle, AWaveThatIsCalledIntoARoomAtPeaceBeginsABattle) {
    auto& wave = AddWave(three);
    // The room counts as cleared before the player comes in, so nothing but the direct call can
    // start this wave.
    room.SetIsCleared(true);
    GoOn();
    wave.SpawnTheWaveEnemyByEffect();
    WaitForEnemies();
    EXPECT_EQ(Alive(), 3);
    EXPECT_EQ(room.CurEnemyWaveIndex(), 0);
    room.KillAllAliveEnemy();
    EXPECT_EQ(clears, 1);
}

TEST_F(Battle, ARecordBringsBackAClearedRoomWithOpenDoors) {
    AddWave(three);
    GoOn();
    WinTheFight();
    const auto record = room.ExtractMidway();
    const engine::Vec3 place = room.Object().Position();
    // The room is moved and reset with its doors shut, so that place, state and open doors can
    // only come from the record. The last GoOn needs a way out.
    room.Object().SetPosition({});
    room.InitRoomData();
    room.CloseRoomAllDoors();

    room.ResetMidway(record);
    room.RedoMidway(record);
    EXPECT_EQ(room.Object().Position(), place);
    EXPECT_TRUE(room.IsCleared() && room.HasBeenExplored);
    GoOn();
}

TEST_F(Battle, PlacesAreFoundOnTheRoomsOwnFreeFloor) {
    const engine::Vec3 middle = room.Object().Position();
    for (int i = 0; i < 50; i++) {
        for (const engine::Vec3 place : {room.RandomGetRoomGroundPos(middle, 15, 0.5f),
                                         room.SearchClearAreaPosition(50, middle, 15, 0.6f)})
            EXPECT_TRUE(place != middle && room.IsRoomPosAvailable(place, 0.5f));
    }
    // This spot lies in the room where the player stands, so that room accepts it and its
    // neighbour refuses it.
    const engine::Vec3 atTheNeighbours = Mecha().Position() - engine::Vec3{0, 2};
    EXPECT_TRUE(Room().IsRoomPosAvailable(atTheNeighbours, 0.3f));
    EXPECT_FALSE(room.IsRoomPosAvailable(atTheNeighbours, 0.3f));
    // When all tries fail, the search hands back the middle it was given.
    EXPECT_EQ(room.SearchClearAreaPosition(50, atTheNeighbours, 2, 0.3f), atTheNeighbours);

    const engine::Vec3 nowhere{0, 5000, 3};
    // The ground search falls back on the middle too, but with z set to 0.
    EXPECT_EQ(room.RandomGetRoomGroundPos(nowhere, 5, 0.5f), (engine::Vec3{0, 5000, 0}));
}

} // namespace
