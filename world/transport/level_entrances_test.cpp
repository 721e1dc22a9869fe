/*
 * Plays the ways into and through a run inside a whole level. The SubLevelTest fixture moves the
 * player, taps buttons and lets time pass with Run, in seconds. Most checks then read the number
 * of the current sub-level or the current room, since a trip that ran twice or not at all shows
 * there.
 */
#include "world/transport/level_entrances.h"

#include "game/flow/level/round_recorder.h"
#include "game/range/run_shortcuts.h"
#include "ui/controls/action_buttons.h"
#include "ui/manager/continue_menu.h"
#include "ui/widgets/custom_button.h"
#include "world/testing/sub_level_test.h"
#include "world/transport/boss_room_door_portal.h"

#include <gtest/gtest.h>

namespace {

using Entrances = SubLevelTest;

TEST_F(Entrances, ThePadLaunchesOnceHoweverOftenItIsUsedAndStaysAtHome) {
    Leave();
    Mecha().AssignNewPosition(world.FindObject("Pad")->Position());
    Run(0.1);
    Tap(VirtualButton::Get<InteractiveButton>());
    // Fifty presses at 0.1 seconds apart go on for five seconds, so they also fall into the launch
    // itself. A second launch would show in the recorders or in the sub-level number.
    for (int presses = 0; presses < 50; presses++) {
        Run(0.1);
        Mecha().InteractAction();
    }
    WaitForControl();
    EXPECT_EQ(Level().RoundRecorders().size(), 2u);
    EXPECT_EQ(Level().CurrentRoundInformation()->SubLevelNum(), 1);
    EXPECT_TRUE(Mecha().IsFreeToAct());
    EXPECT_FALSE(Mecha().CurInteractObj() || Mecha().IsInvisible());
}

TEST_F(Entrances, BothAnswersOfTheContinueMenuBeginTheRun) {
    for (const char* answer : {"Go", "SaveAndGo"}) {
        Leave();
        ContinueMenu::ShowContinueMenu();
        Tap(On<CustomButton>(answer));
        WaitForControl();
        EXPECT_EQ(Level().GamePart(), PartOfGame::InDungeon) << answer;
    }
}

TEST_F(Entrances, TheGuideLeadsOnAgainInHerNextLife) {
    SkipTo(DungeonLevel::Cyberspace, 0);
    for (int subLevel : {0, 1}) { // both end in the same safe room
        Visit(*Generator().FinalRoom());
        // Read anew in each round and compared with itself plus one, so the check holds wherever
        // the run stands.
        const int entered = Level().CurrentRoundInformation()->SubLevelNum();
        WalkOn();
        Run(3);
        EXPECT_EQ(Level().CurrentRoundInformation()->SubLevelNum(), entered + 1) << subLevel;
    }
}

// No room has one, so this one is used without a trigger to stand in.
struct BareTransporter : SublevelTransporter {
    void Use() { ActualInteractFunc(); }
};

TEST_F(Entrances, ATransporterLeadsOnAndLocksUnlessItsNextLifeHasBegun) {
    const auto entered = [] { return Level().CurrentRoundInformation()->SubLevelNum(); };
    engine::Pool& pool = engine::Pool::Create("Transporters");
    const auto& source = Add<BareTransporter>();
    BareTransporter& transporter = pool.Spawn(source, {});

    // Connected for one entry, so the second use below meets no respawn and can show the lock.
    MainLevelScene::OnEnterSubLevel.ConnectOnce(&transporter, [&] { // as its room would be reused
        pool.DespawnAll();
        // The pool hands out the same object again, so an address can't tell one life from the
        // next, and the reference stays usable.
        EXPECT_EQ(&pool.Spawn(source, {}), &transporter);
    });
    transporter.Use();
    Run(3);
    EXPECT_EQ(entered(), 2);
    EXPECT_TRUE(transporter.CanInteract());

    transporter.Use();
    Run(3);
    EXPECT_EQ(entered(), 3);
    EXPECT_FALSE(transporter.CanInteract());
}

TEST_F(Entrances, TheGateToTheBossOpensWithItsRoom) {
    SkipTo(DungeonLevel::Desert, 1);
    DungeonRoom& last = *Generator().FinalRoom()->LinkedRoom(DirOfDoor::Down);
    ASSERT_TRUE(last.MyBossRoomPortal);
    EXPECT_FALSE(last.MyBossRoomPortal->CanInteract());

    Visit(last);
    StepUpAndUse(*last.MyBossRoomPortal);
    // The room changes between 1 and 1.2 seconds after the press, so the first check still finds
    // the player before the gate.
    Run(1);
    EXPECT_EQ(&Room(), &last);
    Run(0.2);
    EXPECT_EQ(&Room(), Generator().FinalRoom());
}

} // namespace
