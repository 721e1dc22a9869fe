/*
 * Builds sub-levels and checks their grid, the order and hardness of a run, the waves, the
 * enemies' jobs and the under-rooms. BareRow supplies rows with an exact number of rooms, and
 * ExpectOnePathFromStartToEnd walks the finished grid doorway by doorway. The tests work on the
 * one shared generator, so what an earlier Build left behind counts: the wave test relies on this
 * when it builds twice within one level. Where chance decides, a test either sets the seed or
 * draws often enough to meet every expected result.
 */
#include "dungeon/doors/room_areas.h"
#include "dungeon/testing/played_run.h"
#include "dungeon/under_rooms/under_room.h"
#include "engine/storage/files.h"
#include "game/range/room_visits.h"
#include "world/transport/under_room_portal.h"

#include <gmock/gmock.h>
#include <set>

namespace {

using enum ZoDirovu::DungeonLevel;
using ZoDirovu::EnemyJob;
using ZoDirovu::StrengthOfEnemy;

struct Generation : PlayedRun, testing::Test {
    using PlayedRun::Run;

    // With rooms that are nothing but their doorways, so that many can be laid out.
    static DungeonConfigRecord BareRow(int subLevelIndex, int rooms, float twist) {
        // The template is written and added to the catalogue by the first call only; later calls
        // find it there.
        if (!engine::Catalogue::Get().Has("Bare/Room")) {
            const auto doorway = [](std::string_view side) {
                return fmt::format(R"("{0}": {{"components": {{"RoomNewArea":
                    {{"m_AreaDir": "{0}", "PosForEnterRoom": "."}}}}}})",
                                   side);
            };
            const auto folder = engine::DataFolder() / "content";
            std::filesystem::create_directories(folder / "Bare");
            engine::WriteFile(folder / "Bare/Room.template.json",
                              fmt::format(R"({{"components": {{"DungeonRoom":
                                  {{"DoorNewAreaParent": "."}}}}, "children": {{{}, {}, {}, {}}}}})",
                                          doorway("UP"), doorway("DOWN"), doorway("LEFT"),
                                          doorway("RIGHT")));
            engine::Catalogue::Get().AddFolder(folder);
        }
        // Sub-levels 0 and 1 of Cyberspace are not its final ones, so both end in a safe room with
        // ordinary doors and need no boss room.
        DungeonConfigRecord row = Row(Cyberspace, subLevelIndex);
        row.originRoomRef = row.safeRoomRef = Asset("Bare/Room");
        row.normalRoomPrefabRefs = {Asset("Bare/Room")};
        row.doorRefs = {Asset("Dungeon/DoorUp"), Asset("Dungeon/DoorDown"),
                        Asset("Dungeon/DoorLeft"), Asset("Dungeon/DoorRight")};
        row.battleUnderRoomRefs = Row(Desert, 1).battleUnderRoomRefs; // all quests
        // Without under-rooms the pool holds the upper rooms alone, which the count in
        // ExpectOnePathFromStartToEnd relies on.
        row.battleUnderRoomNumber = row.eventUnderRoomNumber = 0;
        row.twistValue = twist;
        row.minNormalRoomNumber = row.maxNormalRoomNumber = rooms;
        // With equal bounds the draw can only give the wanted number. It has to follow them, as it
        // reads both.
        row.RandomizeNormalRoomNumber();
        return row;
    }

    static void ExpectOnePathFromStartToEnd(size_t normalRooms) {
        const auto& rooms = Generator().UpperRooms();
        ASSERT_EQ(Generator().NormalRooms().size(), normalRooms);
        // The starting and the final room are no normal rooms, hence two more.
        ASSERT_EQ(rooms.size(), normalRooms + 2);
        // The dictionary keeps one room for each cell, while UpperRooms lists every room placed,
        // so a doubled cell shows as a difference in size.
        ASSERT_EQ(Generator().PlaceSituationDict.size(), rooms.size()) << "a cell was taken twice";
        // Rooms left over from a failed attempt would make the pool larger than the list.
        ASSERT_EQ(Generator().DungRoomPool().Spawned().size(), rooms.size());
        ASSERT_EQ(Generator().FinalRoom()->LinkedRoom(DirOfDoor::Down),
                  Generator().NormalRooms().back());

        for (size_t i = 0; i < rooms.size(); i++) {
            const DungeonRoom& room = *rooms[i];
            // UpperRooms is in the order of placing, so the first and last entries are the two
            // ends of the path with one doorway each. Any other room has one way in and one way
            // out; a branch would give a third.
            ASSERT_EQ(room.ActivedNewAreaList.size(), i == 0 || i + 1 == rooms.size() ? 1u : 2u);
            for (const auto& doorway : room.ActivedNewAreaList) {
                const DungeonRoom& next = *doorway->LinkedRoom;
                ASSERT_EQ(next.Coordinate, CellBeside(room.Coordinate, doorway->Side()));
                ASSERT_EQ(next.LinkedRoom(Opposite(doorway->Side())), &room);
                ASSERT_TRUE(doorway->LinkedPos->IsBelow(next.Object()));
            }
        }
    }
};

TEST_F(Generation, EverySeedGivesOnePathToTheFinalRoom) {
    struct Case {
        int subLevel, rooms, seeds;
    };
    // The longest paths wall themselves in again and again.
    for (const auto [subLevel, rooms, seeds] : {Case{0, 3, 100}, {1, 12, 400}, {0, 60, 30}}) {
        const DungeonConfigRecord row = BareRow(subLevel, rooms, 1);
        std::set<GridCoord> firstCells;
        for (int seed = 0; seed < seeds; seed++) {
            SCOPED_TRACE(fmt::format("{} rooms, seed {}", rooms, seed));
            // The seed is set before each build, so a failure can be repeated from the number in
            // the trace.
            engine::SeedChance(uint64_t(seed));
            Generator().Build(row);
            // A fatal failure in the helper leaves only the helper; this ends the test at the
            // first bad seed.
            ASSERT_NO_FATAL_FAILURE(ExpectOnePathFromStartToEnd(size_t(rooms)));
            firstCells.insert(Generator().NormalRooms().front()->Coordinate);
        }
        // The first sub-level draws its direction, and the seeds together have to show all four
        // sides. A later one has a single choice, the cell below the start.
        if (subLevel == 0)
            EXPECT_EQ(firstCells.size(), 4u);
        else
            EXPECT_THAT(firstCells, testing::ElementsAre(GridCoord{0, -1}));
    }
}

TEST_F(Generation, WithoutTwistThePathRunsStraightUpToItsLastTwoRooms) {
    Generator().Build(BareRow(1, 8, 0));
    // Of 8 rooms the first 6 keep to the base direction, which is down here. Index 5 is the sixth,
    // six cells below the start, and with cells 100 high it stands at -600.
    EXPECT_EQ(Generator().NormalRooms()[5]->Coordinate, (GridCoord{0, -6}));
    EXPECT_EQ(Generator().NormalRooms()[5]->Object().Position().y, -600);
}

TEST_F(Generation, ARunLeadsThroughTwoOuterLevelsAndCyberspaceAndGetsHarder) {
    DungeonData& data = DungeonData::Instance();
    std::set<DungeonLevel> firstLevels;
    data.Reset();
    for (int run = 0; run < 30; run++) { // each draws the next one by ending
        std::vector<DungeonLevel> levels;
        std::string subLevels; // the final ones with a mark
        float hardest = -1;
        // Seven steps make one run: two outer levels of two sub-levels each, then Cyberspace with
        // three.
        for (int step = 0; step < 7; step++, data.MoveNext()) {
            const DungeonConfigRecord& row = data.NextConfig();
            levels.push_back(row.level);
            subLevels +=
                fmt::format("{}{}", row.subLevelIndex, data.IsFinalSubLevel(row) ? "!" : "");
            const auto& enemies = data.CurrentPropertyModifier();
            const float hardness = enemies.ShieldModifier + enemies.DmgModifier;
            // exchange hands back the hardness of the step before and stores the present one, so
            // each step has to be harder than the last. The -1 lets the first step pass.
            EXPECT_GT(hardness, std::exchange(hardest, hardness));
            EXPECT_THAT(row.NormalRoomNumber(), testing::AnyOf(3, 4));
        }
        EXPECT_EQ(subLevels, "01!01!012!");
        // Steps 0 and 2 open the two outer levels, which must differ.
        EXPECT_NE(levels[0], levels[2]);
        // The first Cyberspace step is number 4, right after the two outer levels.
        EXPECT_EQ(std::ranges::find(levels, Cyberspace) - levels.begin(), 4);
        firstLevels.insert(levels[0]);
    }
    // Thirty runs are enough to see three different levels come first.
    EXPECT_EQ(firstLevels.size(), 3u);
}

TEST_F(Generation, EveryRoomComesInSomeSubLevel) {
    std::set<const engine::Template*> coming;
    const auto add = [&](const ZoDirovu::Data::Dungeon::TemplateRefs& rooms) {
        // Templates are compared by address, here and in the search below.
        for (const auto& room : rooms) coming.insert(room.Get());
    };
    for (const DungeonConfigRecord& row : DungeonData::Instance().LevelConfigs()) {
        add({row.originRoomRef, row.safeRoomRef});
        for (const auto* rooms : {&row.normalRoomPrefabRefs, &row.BossRoomPrefabRefs,
                                  &row.battleUnderRoomRefs, &row.eventUnderRoomRefs})
            add(*rooms);
    }
    for (const engine::Template* room : AllRooms())
        EXPECT_TRUE(coming.contains(room)) << "no row of the dungeon's table has " << room->Key();
}

TEST_F(Generation, WavesGrowWithTheClearedRoomsOfOneLevel) {
    Generator().Build(BareRow(0, 3, 0));
    std::string levels;
    for (int cleared = 0; cleared < 13; cleared++) {
        levels += std::to_string(int(Generator().CurrentEnemyWaveLevel()) + 1);
        Generator().HandleOnClearedRoom(*Generator().FinalRoom());
        // After six cleared rooms the next sub-level of the same level is built, and the count has
        // to go on across it.
        if (cleared == 5) Generator().Build(BareRow(1, 3, 0));
    }
    // Each digit is the wave before one more room is cleared: 0 to 3 cleared rooms give 1, 4 to 6
    // give 2, 7 to 10 give 3, and from 11 on it is 4.
    EXPECT_EQ(levels, "1111222333344");

    // Another level starts from the first wave again, in spite of the thirteen rooms cleared
    // before.
    Generator().Build(Row(Forest, 0));
    EXPECT_EQ(Generator().CurrentEnemyWaveLevel(), LevelOfWave::Lv1);
}

TEST_F(Generation, JobsAreGivenToTheEnemiesOfTheLevel) {
    const auto drawn = [](EnemyJob job, StrengthOfEnemy strength) {
        std::set<uint32_t> ids;
        // One call returns one enemy at random, so many calls are needed to collect all that fit.
        for (int i = 0; i < 200; i++)
            ids.insert(Generator().GetEnemyIDByAssignedJob(job, strength));
        return ids;
    };
    using namespace testing; // others may join them
    Generator().EnterLevel(Desert);
    EXPECT_THAT(drawn(EnemyJob::LightRange, StrengthOfEnemy::Normal),
                AllOf(IsSupersetOf({1102, 1104}), Not(Contains(1101))));
    // No enemy of this level fits, and 0 is the only answer.
    EXPECT_THAT(drawn(EnemyJob::LightRange, StrengthOfEnemy::Boss), ElementsAre(0));
    EXPECT_THAT(drawn(EnemyJob::Null, StrengthOfEnemy::Null),
                AllOf(IsSupersetOf({1101, 1102, 1103, 1104, 1105, 2101}), Not(Contains(2202))));
    // Entering another level replaces the enemies to draw from: 2202 was missing in the desert and
    // is found now.
    Generator().EnterLevel(Forest);
    EXPECT_THAT(drawn(EnemyJob::HeavyRange, StrengthOfEnemy::Null), Contains(2202));
}

TEST_F(Generation, UnderRoomsAvoidTheFirstRoomUnlessTheyAreTooMany) {
    DungeonConfigRecord row = BareRow(1, 4, 0);
    for (uint64_t seed = 0; seed < 8; seed++) {
        engine::SeedChance(seed);
        row.battleUnderRoomNumber = 3;
        Generator().Build(row);
        ASSERT_EQ(Generator().UnderRooms().size(), 3u);
        // With 4 normal rooms and 3 under-rooms the others suffice, so the first stays without a
        // portal.
        EXPECT_FALSE(Generator().NormalRooms()[0]->URPortal);
        // The two portals of a pair must lead to each other.
        for (const UnderRoom* below : Generator().UnderRooms())
            EXPECT_EQ(below->UpperRoom()->URPortal->LinkedPortal(), below->URPortal.Get());
    }

    row = BareRow(1, 3, 0);
    row.battleUnderRoomNumber = 4;
    Generator().Build(row);
    // Four are asked for, but there are only three normal rooms to hang them on. Each gets one,
    // the first included, and the fourth is dropped.
    EXPECT_EQ(Generator().UnderRooms().size(), 3u);
    // Five above, the three normal rooms and both ends, and three below.
    EXPECT_EQ(Generator().DungRoomPool().Spawned().size(), 5u + 3u);
}

} // namespace
