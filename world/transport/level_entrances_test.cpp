#include "world/transport/level_entrances.h"

#include "game/flow/level/born_place_manager.h"
#include "game/flow/level/round_recorder.h"
#include "game/range/run_shortcuts.h"
#include "game/stage/born_place.h"
#include "ui/controls/action_buttons.h"
#include "ui/framework/window.h"
#include "ui/manager/continue_menu.h"
#include "ui/widgets/custom_button.h"
#include "world/testing/sub_level_test.h"
#include "world/transport/boss_room_door_portal.h"

#include <gtest/gtest.h>

namespace {

struct Entrances : SubLevelTest {
    void GoHome() {
        Level().BackToBornPlace(LeaveDungeonReason::Manually);
        Run(2.5);
        if (auto* reward = world.FindObject("ConfirmBtn")) Tap(*reward->Find<engine::Button>());
        if (Kelvane::Window::Current()) Kelvane::Window::Current()->Leave();
    }
};

TEST_F(Entrances, ThePadLaunchesOnceHoweverOftenItIsUsedAndStaysAtHome) {
    GoHome();
    Mecha().AssignNewPosition(world.FindObject("Pad")->Position());
    Run(0.1);
    Tap(VirtualButton::Get<InteractiveButton>());
    for (int presses = 0; presses < 50; presses++) {
        Run(0.1);
        Mecha().InteractAction();
    }
    WaitForTheLanding();
    EXPECT_EQ(Level().RoundRecorders().size(), 2u);
    EXPECT_EQ(Level().CurrentRoundInformation()->SubLevelNum(), 1);
    EXPECT_TRUE(Mecha().IsFreeToAct());
    EXPECT_FALSE(Mecha().CurInteractObj() || Mecha().IsInvisible());
}

TEST_F(Entrances, BothAnswersOfTheContinueMenuBeginTheRun) {
    for (const char* answer : {"Go", "SaveAndGo"}) {
        GoHome();
        ContinueMenu::ShowContinueMenu();
        Tap(On<CustomButton>(answer));
        WaitForTheLanding();
        EXPECT_EQ(Level().GamePart(), PartOfGame::InDungeon) << answer;
    }
}

TEST_F(Entrances, TheTransporterServesAgainInItsNextLife) {
    for (int subLevel : {0, 1}) { // both end in the same safe room
        if (subLevel == 0) SkipToSubLevel(ZoDirovu::DungeonLevel::Cyberspace, 0);
        WaitForTheLanding();
        Visit(*Dungeon().FinalRoom());
        const int entered = Level().CurrentRoundInformation()->SubLevelNum();
        StepUpAndUse(*Here().Object().FindBelow<SublevelTransporter>());
        Run(1);
        EXPECT_EQ(Level().CurrentRoundInformation()->SubLevelNum(), entered + 1) << subLevel;
    }
}

TEST_F(Entrances, TheGateToTheBossOpensWithItsRoom) {
    SkipToSubLevel(ZoDirovu::DungeonLevel::Desert, 1);
    WaitForTheLanding();
    DungeonRoom& last = *Dungeon().FinalRoom()->LinkedRoom(DirOfDoor::Down);
    ASSERT_TRUE(last.MyBossRoomPortal);
    EXPECT_FALSE(last.MyBossRoomPortal->CanInteract());

    Visit(last);
    StepUpAndUse(*last.MyBossRoomPortal);
    Run(1);
    EXPECT_EQ(&Here(), &last);
    Run(0.2);
    EXPECT_EQ(&Here(), Dungeon().FinalRoom());
}

} // namespace
