/*
 * Plays the range through the whole game and checks the room, the player and the log afterwards.
 * The first test starts at home and goes by the pad; the others build a PlayedRange, which has
 * already brought the player onto the range. Orders are given as text, and those that take time go
 * on while the test lets the game run, so the length of a run has to fit the waits in its orders.
 */
#include "data/tables/equipment_data.h"
#include "dungeon/boss_rooms/basic_boss_room.h"
#include "enemies/bosses/basic_boss.h"
#include "engine/base/log.h"
#include "engine/pool.h"
#include "engine/ui/label.h"
#include "game/range/testing/played_range.h"
#include "game/stage/camera_manager.h"

#include <gmock/gmock.h>

namespace {

TEST(RangeTest, LaunchPadLeadsThereAndTheWayHomeLeavesNothingBehind) {
    PlayedGame game;
    game.ArriveAtHome();
    game.world.FindFirst<Range>()->ReplaceTheDungeon();
    const engine::Camera& camera = CameraManager::Instance()->MainCamera();
    const engine::Grading* lightAtHome = camera.Grading();

    // The second run starts from whatever the first one left, and both are compared with the
    // grading taken before either of them.
    for (int run = 0; run < 2; run++) {
        Player::Current()->AssignNewPosition(game.world.FindObject("Pad")->Position());
        game.Run(0.1);
        Player::Current()->InteractAction();
        game.Run(5);
        ASSERT_TRUE(Range::Room());
        EXPECT_TRUE(Player::Current()->IsFreeToAct());
        EXPECT_FALSE(Player::Current()->IsInvisible());
        EXPECT_EQ(camera.Size(), 7.5f);

        // The orders wait 2 seconds and the game runs 2.2, so the player leaves with a wave begun
        // and the buff only just given.
        ObeyOrders("wave; wait 2; buff PlayerFlames");
        game.Run(2.2);
        MainLevelScene::Instance()->BackToBornPlace(LeaveDungeonReason::Manually);
        game.Run(2.5);
        // The button need not be there, so the test goes on without it.
        if (auto* reward = game.world.FindObject("ConfirmBtn"))
            game.Tap(*reward->Find<engine::Button>());
        EXPECT_FALSE(game.world.FindFirst<RangeRoom>());
        EXPECT_FALSE(game.world.FindFirst<Enemy>());
        EXPECT_TRUE(BasicAvatar::BuffPool().Spawned().empty());
        EXPECT_EQ(camera.Grading(), lightAtHome);
    }
}

TEST(RangeTest, TellsWhatActsOnWhom) {
    PlayedRange range;
    // Reads the newest log entry with no frame in between, so it suits only orders that answer in
    // the log at once.
    const auto told = [&](std::string_view order) {
        range.Order(order);
        return engine::Log::Recent().back().text;
    };
    range.Order("buff Chill 0; passive People/Gifts/Curry");
    range.Run(1);
    // The room's object is passed as the one who forbids, and the report has to name it.
    range.Mecha().TogglePlayerActionPermit(false, range.Room().Object());
    EXPECT_THAT(told("holds 0"), testing::ContainsRegex("buff +Chill x1, 7.0 s left, by Mecha"));
    EXPECT_THAT(told("holds"), testing::ContainsRegex("may not act +Yard"));
    EXPECT_THAT(told("holds"), testing::ContainsRegex("passive +Curry, ready"));
}

TEST(RangeTest, FallenTargetStandsUpAgain) {
    PlayedRange range;
    range.Target().Death();
    EXPECT_EQ(range.Room().Targets().size(), 2u);
    // Two targets are counted right after the death; 2.5 seconds later the third must be back,
    // first in the list and at its old place.
    range.Run(2.5);
    EXPECT_EQ(range.Room().Targets().size(), 3u);
    EXPECT_EQ(range.Target().Position(), engine::Vec3(5, 0));
}

TEST(RangeTest, PlateSendsOneWaveAfterTheOtherAndEachIsWonWithItsLastEnemy) {
    PlayedRange range;
    range.Order("invincible");
    // The sizes expected of the first and the second wave.
    for (const int size : {4, 7}) {
        range.Order("go 0 3");
        range.Frames(2);
        EXPECT_TRUE(range.Room().Targets().empty());

        int killed = 0;
        // Gives a wave up to 60 * 0.25 = 15 seconds. Each look counts those alive and kills them
        // at once, so that late arrivals are counted by a later look and nobody twice.
        for (int look = 0; look < 60 && !range.Room().IsCleared(); look++) {
            range.Run(0.25);
            killed += range.Room().CurRoomAliveEnemyList.Count();
            range.Room().KillAllAliveEnemy();
        }
        EXPECT_EQ(killed, size);
        range.Run(2.5); // staying on the plate sends no other
        EXPECT_TRUE(range.Room().IsCleared());
        EXPECT_EQ(range.Room().Targets().size(), 3u);
        // Steps off the plate, so that the next round steps onto it anew.
        range.Order("go 0 0");
        range.Frames(2);
    }
    EXPECT_EQ(range.Room().WavesWon(), 2);
}

TEST(RangeTest, NoMoreThanSixOfAWaveAreThereAtATime) {
    PlayedRange range;
    range.Order("invincible; wave Desert 9"); // without a Mechanic, who builds more
    range.Run(6);
    EXPECT_EQ(range.Room().CurRoomAliveEnemyList.Count(), 6);
}

TEST(RangeTest, PlayerWhoFallsInAWaveComesHome) {
    PlayedRange range;
    range.Order("wave Desert 11; wait 2; hurt 9999");
    // The damage falls after 2 of these 12 seconds; the rest is for dying and the way home.
    range.Run(12);
    EXPECT_FALSE(Range::Room());
    EXPECT_TRUE(range.Mecha().IsAlive());
}

TEST(RangeTest, BossWhoIsCalledUpIsMetInHisRoom) {
    PlayedRange range;
    range.Order("enemy 3401");
    range.Run(3);
    const auto* room = range.Mecha().RelativeDungRoom()->As<BasicBossRoom>();
    ASSERT_TRUE(room && room->CurMainBoss);
    EXPECT_EQ(room->CurMainBoss->EnemyId, 3401u);
}

TEST(RangeTest, OrderThatIsNotUnderstoodIsToldAndTheOthersAreObeyed) {
    PlayedRange range;
    // The first three orders fail and the log must hold three entries, while the last one must
    // still move the player.
    range.Order("give 42; dance; go 1; go 2 -1");
    EXPECT_EQ(range.Mecha().Position(), engine::Vec3(2, -1));
    ASSERT_EQ(engine::Log::Recent().size(), 3u);
    EXPECT_THAT(engine::Log::Recent()[1].text, testing::HasSubstr("automaton ID"));
    engine::Log::Clear();
}

TEST(RangeTest, WhoPassesADoorIsTakenToNoOtherRoomAndSeesTheNextOne) {
    PlayedRange range;
    // The second room is asked for 0.3 seconds after the door is taken, while the player is still
    // being carried. VisitRoom throws then, and the log must hold just one entry.
    range.Order("room Rooms/Desert/Small1 calm; wait 1; next; wait 0.3; room Rooms/Forest/Small1");
    range.Run(4);
    EXPECT_TRUE(CameraManager::Instance()->UI2dCamera().Enabled());
    EXPECT_EQ(engine::Log::Recent().size(), 1u);
    engine::Log::Clear();
}

TEST(RangeTest, DeskHandsOutAnEngineByTouchAndTheGameGoesOn) {
    PlayedRange range;
    range.Run(1);
    range.Tap(range.On<engine::Button>("RangeDeskButton"));
    range.Run(0.5);
    EXPECT_EQ(engine::TimeScale(), 0);

    // The tab is found by its place as the third child, so the order of the tabs matters here.
    range.Tap(*range.world.FindObject("Tabs")->Children()[2]->Find<engine::Button>());
    range.Run(0.1);
    range.Tap(range.On<engine::Button>("give 3000310"));
    EXPECT_EQ(range.Mecha().InstallSlotToId()[EquipmentInstallSlot::Engine], 3000310u);
    EXPECT_EQ(range.On<engine::Label>("Line").Text(),
              ZoDirovu::Data::EquipmentData::GetAbilityInfo(3000310));

    range.Tap(range.On<engine::Button>("CloseBtn"));
    range.Run(0.5);
    EXPECT_EQ(engine::TimeScale(), 1);
}

TEST(RangeTest, PlacesOnTheFloorAreFreeAndNeverOutside) {
    PlayedRange range;
    const RangeRoom& room = range.Room();
    EXPECT_TRUE(room.IsRoomPosAvailable({0, 0}, 0.5f));
    EXPECT_FALSE(room.IsRoomPosAvailable({-5.6f, -1}, 0.5f)); // tyres
    EXPECT_FALSE(room.IsRoomPosAvailable({30, 0}, 0.5f));
    // Nothing within reach of this place is free, and the wish itself must come back.
    EXPECT_EQ(room.RandomGetRoomGroundPos({50, 0}, 3, 0.5f), engine::Vec3(50, 0));
    // The places are random, hence fifty draws: from x = 12 a reach of 4 could lead to 16.
    for (int i = 0; i < 50; i++) EXPECT_LT(room.RandomGetRoomGroundPos({12, -2}, 4, 0.5f).x, 12.5f);
}

} // namespace
