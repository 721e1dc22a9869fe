// Boss rooms in a real run.
#include "dungeon/boss_rooms/basic_boss_room.h"
#include "dungeon/testing/played_run.h"
#include "enemies/bosses/basic_boss.h"
#include "engine/animation/animator.h"
#include "game/flow/level/round_recorder.h"
#include "game/flow/loot/loot_manager.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "ui/framework/window.h"
#include "world/interactive/loot_boxes.h"
#include "world/transport/transport_machine.h"

#include <gtest/gtest.h>

namespace {

// Plays whole boss fights inside a run and reads the camera's size and offset to see that what a
// fight borrowed has come back.
struct BossRoomTest : testing::Test, PlayedRun {
    using PlayedRun::Run;

    static float View() { return CameraManager::Instance()->MainCamera().Size(); }
    static engine::Vec3 Offset() { return Level().MainCamControl().PosOffset(); }

    BasicBossRoom& GoToTheBossOf(DungeonLevel level) {
        const auto& rows = DungeonData::Instance().LevelConfigs();
        // Rows are counted from 0, so a level with 5 rows is entered at 4, its last.
        SkipTo(level, int(std::ranges::count(rows, level, &DungeonConfigRecord::level)) - 1);

        auto& room = *Generator().FinalRoom()->As<BasicBossRoom>();
        // The room before the boss is marked as cleared and entered, so that GoOn leads straight
        // to the boss. The wait then covers the whole entrance, and callers get a room whose fight
        // has begun.
        room.LinkedNormalRoom().ClearRoomFunctionally();
        room.LinkedNormalRoom().OnPlayerEnterRoom();
        GoOn();
        WaitUntil([&] { return room.IsInBattle(); }, "in battle");
        return room;
    }

    void ExpectTheViewOfTheHall() {
        // 5.625 is the view size expected at home, against 7.5 in the rooms of a level.
        EXPECT_EQ(View(), 5.625f);
        EXPECT_EQ(Offset(), engine::Vec3());
        EXPECT_TRUE(Mecha().IsFreeToAct() && Level().MainCamControl().CanFollowPlayer());
    }
};

TEST_F(BossRoomTest, TheCabinLeadsOnAlsoAfterTheRoomWasLeftAndEnteredAgain) {
    BasicBossRoom& room = GoToTheBossOf(DungeonLevel::Desert);
    // The boss room widens the view for its fight. The later 7.5 therefore shows that leaving gave
    // the size back.
    EXPECT_GT(View(), 8);
    DefeatTheBoss(room);

    room.LinkedNormalRoom().OnPlayerEnterRoom();
    EXPECT_EQ(View(), 7.5f);
    GoOn();
    ASSERT_TRUE(room.CurIfPlayerInRoom);
    EXPECT_TRUE(room.CheckRoomIfCleared()) << "no second boss comes";

    // Inside the cleared room the way on is the cabin, which must still work on the second visit.
    // The count of one boss confirms that no other was fought.
    GoOn();
    WaitForControl();
    EXPECT_EQ(Level().GamePart(), PartOfGame::InDungeon);
    EXPECT_EQ(View(), 7.5f);
    EXPECT_EQ(Offset(), engine::Vec3());
    EXPECT_EQ(Level().CurrentRoundInformation()->BossKilledNum(), 1);
}

// A boss room begins its combat at the end of the entrance and not with a wave, so this checks
// that passives hear of it all the same.
TEST_F(BossRoomTest, AFightWithABossIsAFightForThePassivesToo) {
    Order("give 251110"); // an extra shield as each fight begins
    GoToTheBossOf(DungeonLevel::Desert);
    EXPECT_EQ(Mecha().AdditShieldBuffList.Count(), 1);
}

TEST_F(BossRoomTest, TheRewardAppearsWhenTheBossHasGone) {
    BasicBossRoom& room = GoToTheBossOf(DungeonLevel::Desert);
    while (!room.HasDefeatedBoss) room.CurMainBoss->Hurt({}, {.damage = 5000});
    const auto boxes = Lying<CurrencyLootBox>();
    ASSERT_EQ(boxes.size(), 1u);
    const engine::SceneObject& box = boxes.front()->Object();
    // The box exists from the moment of the defeat but is switched off until the death animation
    // has ended.
    EXPECT_FALSE(box.Active());

    WaitUntil([&] { return box.Active(); }, "saw the reward");
    EXPECT_EQ(room.CurMainBoss->MyAnim->State().time, 1) << "the boss's death is over";
    Run(2);
    StepUpAndUse(*boxes.front());
    Run(2);
    EXPECT_TRUE(Lying<CurrencyLootBox>().empty()) << "it was opened";
}

TEST_F(BossRoomTest, TheRewardLeavesRoomForTheStopThatIsHiddenDuringTheFight) {
    const BasicBossRoom& room = GoToTheBossOf(DungeonLevel::Desert);
    ASSERT_FALSE(room.MyTPM->Object().Active());
    // The stop is switched off during the fight, yet its position still counts when a place for
    // loot is sought.
    const engine::Vec3 stop = room.MyTPM->Object().Position();
    Mecha().Object().SetPosition(stop);
    // Loot may land in many places, so one good result would prove little. The bound of 2.5 lies
    // within the 3 that the room keeps free.
    for (int i = 0; i < 100; i++)
        ASSERT_GT(Distance(LootManager::SearchLootDropPosition(room), stop), 2.5f);
}

TEST_F(BossRoomTest, TheLastCabinEndsTheRunAsAWonOne) {
    int victories = 0;
    // The signal is static and the counter is local, so the connection must end with the test.
    const engine::ScopedConnection counting =
        MainLevelScene::OnFinalBossDefeated.Connect([&] { victories++; });

    DefeatTheBoss(GoToTheBossOf(DungeonLevel::Cyberspace));
    WalkOn();
    WaitAtHome();

    EXPECT_EQ(victories, 1);
    ASSERT_EQ(Level().RoundRecorders().size(), 1u);
    EXPECT_TRUE(Level().CurrentRoundInformation()->IsClearedGame());
    EXPECT_EQ(View(), 5.625f);
    EXPECT_EQ(Offset(), engine::Vec3());
}

TEST_F(BossRoomTest, AWonRunIsPaidAlsoIfItsCabinIsLeftOut) {
    DefeatTheBoss(GoToTheBossOf(DungeonLevel::Cyberspace));
    // Read after the defeat and before going home, so that the difference is the pay for the run
    // alone.
    const int before = Emblems();
    // The buttons appear one after another, and each gets half a second to bring up the next.
    for (const char* button : {"PasueFunctionWidget", "BackToBornPlaceBtn", "ConfirmBtn"}) {
        Tap(On<engine::Element>(button));
        Run(0.5);
    }
    WaitAtHome();
    const int pay = Level().CurrentRoundInformation()->RoundReward()->dizedevEmbleReward;
    EXPECT_GT(pay, 0);
    EXPECT_EQ(Emblems(), before + pay);
    ASSERT_TRUE(Kelvane::Window::Current());
    EXPECT_TRUE(Kelvane::Window::Current()->Object().Child("Victory")->Active());
}

TEST_F(BossRoomTest, WhoGivesUpOrDiesInTheLastOneComesHomeWithTheViewOfTheHall) {
    GoToTheBossOf(DungeonLevel::Cyberspace);
    // The offset has to differ from zero here, or finding it at zero afterwards would say nothing.
    EXPECT_NE(Offset(), engine::Vec3());
    Leave();
    ExpectTheViewOfTheHall();

    // The same room is then left by dying, a path that doesn't go through the menu. The boss must
    // be gone from the pool as well.
    Launch();
    GoToTheBossOf(DungeonLevel::Cyberspace);
    Order("hurt 100000");
    WaitAtHome();
    EXPECT_EQ(View(), 5.625f);
    EXPECT_EQ(Offset(), engine::Vec3());
    EXPECT_TRUE(Level().EnemyPool().Spawned().empty());
}

} // namespace
