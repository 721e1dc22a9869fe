/*
 * Visits the rooms of each region in a running game and checks what their JSON alone cannot tell:
 * that a walker gets everywhere it should, that pieces can be sorted and used, and that waves can
 * be filled with enemies. Each room goes through the same checks, and the one that breaks crates
 * comes last because it changes the room. Two further tests cover how neighbouring letters are
 * joined and how a landmark fades.
 */
#include "data/definitions/definitions.h"
#include "dungeon/actions/enemy_wave.h"
#include "dungeon/doors/room_areas.h"
#include "dungeon/generator/dungeon_data.h"
#include "dungeon/generator/dungeon_generator.h"
#include "dungeon/plans/room_writer.h"
#include "enemies/enemy.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/navigation/navigation.h"
#include "game/range/room_visits.h"
#include "game/range/testing/played_range.h"
#include "world/breakable_gizmos.h"
#include "world/interactive/pick_ups.h"
#include "world/scenery/landmark.h"
#include "world/transport/transport_machine.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <set>

// What only shows when a room stands, for all rooms of a region.
struct RoomsContentTest : testing::TestWithParam<const char*> {
    using Vec3 = engine::Vec3;

    // The spawn points, the arrivals of the open mouths and, where the room has them, its
    // transport machine and the portal to an under-room.
    static std::vector<engine::SceneObject*> PlacesToGetTo(const DungeonRoom& room) {
        const auto points = room.SpawnPosGroup->Children();
        std::vector<engine::SceneObject*> places(points.begin(), points.end());
        for (const auto& way : room.ActivedNewAreaList)
            places.push_back(way->PosForEnterRoom.Get());
        if (room.MyTPM) places.push_back(&room.MyTPM->Object());
        if (room.m_UnderRoomPortalPos) places.push_back(room.m_UnderRoomPortalPos.Get());
        return places;
    }

    static void CheckWays(const DungeonRoom& room) {
        auto& walker = engine::SceneObject::Create("Walker").Add<engine::NavAgent>();
        // Without a start on the navigation mesh no path below would mean anything, so the check
        // of this room ends here.
        ASSERT_TRUE(walker.Warp(room.ArrivalPlace()));
        for (const engine::SceneObject* place : PlacesToGetTo(room)) {
            const auto way = walker.PathTo(place->Position());
            // The end of the path is compared as well, because a path can stop short of its goal.
            EXPECT_TRUE(!way.empty() && Distance(way.back(), place->Position()) < 0.3f)
                << "no way leads to " << place->Name() << " at " << place->LocalPosition().x << ", "
                << place->LocalPosition().y;
        }
        // Or the player could stand where no enemy gets.
        for (const auto& floor : room.RoomGroundCollList) {
            const auto [least, most] = floor->Bounds();
            // Samples lie one unit apart, half a unit in from the edge: a floor from 0 to 3 is
            // tried at 0.5, 1.5 and 2.5. A place fails only if a body of radius 0.4 has room there
            // and yet no path leads to it.
            for (float x = least.x + 0.5f; x < most.x; x++)
                for (float y = least.y + 0.5f; y < most.y; y++)
                    EXPECT_TRUE(!room.IsRoomPosAvailable({x, y, 0}, 0.4f) ||
                                walker.HasPathTo({x, y, 0}))
                        << "nobody gets to " << x - room.Object().Position().x << ", " << y;
        }
        // Rooms are visited one after another in the same range, so the walker must not stay
        // behind.
        walker.Object().Destroy();
    }

    // A player could stand there as well.
    static void CheckWhereCratesStood(PlayedRange& range, const DungeonRoom& room) {
        if (room.IfClearedAtBegin) return;

        auto& walker = engine::SceneObject::Create("Walker").Add<engine::NavAgent>();
        walker.Warp(room.ArrivalPlace());
        std::vector<Vec3> places;
        for (BreakAbleGizmos* crate : room.Object().FindAllBelow<BreakAbleGizmos>()) {
            // Crates on other layers do not stand in the way, so breaking them opens no new
            // ground.
            if (crate->Object().Layer() != Defination::LayerNTagDef::IObstacle) continue;
            // Noted before the crate breaks, as the object may be gone afterwards.
            places.emplace_back(crate->Object().Position().XY());
            crate->BrokenOnce();
        }
        // Gives the broken crates time to go and the navigation time to take in the freed ground.
        range.Run(1);
        for (const Vec3 place : places) {
            const auto way = walker.PathTo(place);
            // Wider than the 0.3 for places to get to: coming near the middle of the crate is
            // enough.
            EXPECT_TRUE(!way.empty() && Distance(way.back(), place) < 0.75f)
                << "nobody gets to where a crate stood at " << place.x - room.Object().Position().x
                << ", " << place.y;
        }
        walker.Object().Destroy();
    }

    static void CheckPieces(const DungeonRoom& room) {
        static constexpr int k_mostSorted = 40; // their orders must stay below that of the walls

        int sorted = 0;
        // Pieces without a base point are not counted.
        for (const BasicObj& piece : room.NeedSortRenderObjList)
            sorted += bool(piece.GetBasePoint());
        EXPECT_LE(sorted, k_mostSorted);
        EXPECT_FALSE(room.Object().FindBelow<RepairPackage>()) << "only a spawned one can vanish";
        for (const auto* thing : room.Object().FindAllBelow<InteractiveObj>())
            EXPECT_TRUE(thing->InteractAreaSprite) << thing->Object().Name() << " shows no button";
    }

    // Wants three enemies or more, and for each either a fixed prefab or a job and strength for
    // which the generator finds somebody. Otherwise the wave would come up short in play.
    static void CheckWave(const SpawnSpecificWaveEnemy& wave, LevelOfWave level) {
        const auto entries = wave.SpawnInfoByWaveLv(level);
        EXPECT_GT(entries.size(), 2u) << "a pair looks finished between its two";
        EXPECT_TRUE(wave.IfAutoAssignPlayerTarget);
        for (const auto& entry : entries)
            EXPECT_TRUE(entry.IfFixedEnemyPrefab ||
                        QzDungeonGenerator::Instance()->GetEnemyIDByAssignedJob(
                            entry.EnemyJob, entry.EnemyStrength))
                << "nobody is a " << engine::NameOf(entry.EnemyJob);
    }

    static void CheckWaves(const DungeonRoom& room) {
        using enum LevelOfWave;
        using enum DungeonRoom::ClassOfRoom;
        // Rooms that begin cleared, and classes other than these two, are not asked for waves.
        if (room.IfClearedAtBegin || (room.RoomClass != Normal && room.RoomClass != UnderRoom))
            return;

        for (const LevelOfWave level : {Lv1, Lv2, Lv3, Lv4}) {
            SCOPED_TRACE(engine::NameOf(level));
            // A copy, so that the filter below does not take waves from the room itself. A room
            // with waves of its own has ExternalWaveSetting off and is asked directly; the others
            // draw from the dungeon's data by size and level.
            auto waves = room.ExternalWaveSetting
                             ? DungeonData::Instance().EnemyCombination().GetEnemyWave(
                                   room.RoomSizeType, level)
                             : room.SpawnSpecWaveEActList;
            // The room writer repeats a room's waves for the four levels, and this leaves those of
            // the present one. An under-room keeps its whole list at each level.
            if (room.RoomClass == Normal)
                std::erase_if(waves, [&](auto& wave) { return wave->NeedOfCurWaveLv != level; });
            EXPECT_FALSE(waves.empty());
            for (const auto& wave : waves) CheckWave(*wave, level);
        }
    }
};

TEST_P(RoomsContentTest, CanBeWalkedFoughtAndLeft) {
    using enum DungeonRoom::ClassOfRoom;
    PlayedRange range;
    const auto rooms = engine::Catalogue::Get().WithLabels<engine::Template>({"Rooms", GetParam()});
    // Keeps the test from passing on an empty or half loaded catalogue.
    ASSERT_GE(rooms.size(), 17u);
    for (const engine::Template* source : rooms) {
        SCOPED_TRACE(source->Key());
        const DungeonRoom& room = VisitRoom(*source, Visit::InPeace);
        range.Frames(1);
        if (room.RoomClass == Origin || room.RoomClass == SafeRoom)
            EXPECT_TRUE(room.IfClearedAtBegin);
        CheckWays(room);
        CheckPieces(room);
        CheckWaves(room);
        CheckWhereCratesStood(range, room);
    }
}

INSTANTIATE_TEST_SUITE_P(EachRegion, RoomsContentTest,
                         testing::Values("Desert", "Forest", "Station", "Cyber"),
                         [](const auto& info) { return std::string(info.param); });

// The shapes are tried in the order wide, deep, single. In the top row the wide one takes columns
// 1 to 3 and leaves column 4 alone. In column 1 the top cell is then gone, so the deep one takes
// the two below it. The pair in the fourth row is too short for the wide shape and lies flat, so
// it becomes two single pieces.
TEST(RoomWriter, JoinsNeighboursIntoTheFirstShapeThatFits) {
    const PlayedRange range;
    const auto entry = engine::Json::parse(R"({
        "parent": "Rooms/Kinds/Small", "region": "Regions/Desert/Region",
        "letters": { "B": { "group": "Cover", "parent": "One", "joined": [
            { "cells": [3, 1], "parent": "Wide" }, { "cells": [1, 2], "parent": "Deep" }] } },
        "plan": ["#########",
                 "#BBBB..B#",
                 "#B.....B#",
                 "#B.BB..B#",
                 "#########"] })");

    // The order in which pieces are written does not matter here, but how often each occurs does.
    std::multiset<std::tuple<std::string, float, float>> pieces;
    const engine::Json room = WriteRoom("Yard", entry);
    for (const engine::Json& piece : room["children"]["Cover"]["children"])
        pieces.emplace(piece["parent"], piece["position"][0], piece["position"][1]);
    // The plan is 9 x 5 with its middle at column 4, row 2. The wide piece has its middle at
    // column 2, row 1, which gives -2, 1; a deep piece lies between two rows, hence the halves.
    const decltype(pieces) expected = {{"Wide", -2, 1}, {"Deep", 3, 0.5f}, {"Deep", -3, -0.5f},
                                       {"One", 0, 1},   {"One", -1, -1},   {"One", 0, -1},
                                       {"One", 3, -1}};
    EXPECT_EQ(pieces, expected);
}

TEST(Landmark, FadesWhileAnEnemyIsBehindIt) {
    PlayedRange range;
    const DungeonRoom& room = VisitRoom(
        engine::Catalogue::Get().Load<engine::Template>("Rooms/Forest/Large2"), Visit::AsItIs);
    const Landmark& landmark = *room.Object().FindBelow<Landmark>();
    const auto alphaWithEnemiesAt = [&](engine::Vec3 offset) {
        for (int frame = 0; frame < 150; frame++) {
            // Put back in each frame, since living enemies walk off, and those that spawn later
            // have to be moved too.
            for (Enemy& enemy : room.CurRoomAliveEnemyList)
                enemy.Object().SetPosition(landmark.Object().Position() + offset);
            range.Frames(1);
        }
        return landmark.BaseSprite()->Color().a;
    };
    EXPECT_LT(alphaWithEnemiesAt({0, 1.5f, 0}), 0.5f);
    // Beside the landmark at the same height it must be opaque again, which also shows that the
    // fading is undone.
    EXPECT_EQ(alphaWithEnemiesAt({5, 1.5f, 0}), 1);
}
