/*
 * Plays the battle in room 3302 and checks how boss, batteries and switch depend on each other.
 * The fixture enters the room and binds its parts. Its helpers press the switch, fix the odds of a
 * sync and measure damage, and the tests then let game time pass and read the state. Begin has to
 * come before Roll, because the first press only starts the battle.
 */
#include "enemies/bosses/terminal/terminal.h"

#include "dungeon/boss_rooms/terminal_room.h"
#include "enemies/abilities/behav_ability.h"
#include "enemies/bosses/terminal/battery.h"
#include "enemies/bosses/testing/fight_with.h"
#include "ui/controls/action_buttons.h"
#include "world/interactive/ax_switch.h"

#include <gtest/gtest.h>

namespace {

struct TerminalFight : BossRange {
    BossRoom_AXTerminal& room = *EnterRoomOf(3302).As<BossRoom_AXTerminal>();
    AXTerminal& boss = *room.CurMainBoss->As<AXTerminal>();
    AXTerminal_Battery& left = *room.LeftBattery;
    AXTerminal_Battery& right = *room.RightBattery;
    AXSwitch& button = *room.MyAXSwitch;

    void Press() {
        // The switch reacts to a player who stands at it, so the move gets three frames to take
        // effect. The wait may use up to 30 seconds of game time. A failed ASSERT leaves only this
        // helper, not the test that called it.
        player.AssignNewPosition(button.Object().Position());
        Frames(3);
        ASSERT_TRUE(RunUntil([&] { return button.CanInteract(); }, 30));
        button.OnBeInteracted();
    }
    void Begin() {
        Press();
        ASSERT_TRUE(RunUntil([&] { return room.IsInBattle(); }, 8));
    }
    void Roll(bool bringsSync) {
        Press();
        // Set after the press, as the chance is read while the 2.6 seconds run. With 1 or 0 luck
        // has no say.
        boss.SyncModeChance = bringsSync ? 1 : 0;
        Run(2.6);
    }
    int TakenOf(int damage) {
        const int before = boss.StructValue();
        Hit(boss, damage);
        return before - boss.StructValue();
    }
    int BatteriesOn() const { return left.IsBatteryActived() + right.IsBatteryActived(); }
};

TEST_F(TerminalFight, TheFirstPressOnlyBeginsTheBattle_AndThreeSleepingBatteriesFellIt) {
    Run(8);
    EXPECT_TRUE(player.IsFreeToAct());
    EXPECT_EQ(TakenOf(100), 0);
    EXPECT_EQ(BatteriesOn(), 0);

    // With a chance of 1 a roll would surely bring a sync, so its absence shows that the first
    // press doesn't roll.
    boss.SyncModeChance = 1;
    Begin();
    EXPECT_FALSE(boss.IsInSyncMode());
    EXPECT_EQ(BatteriesOn(), 2);
    EXPECT_EQ(TakenOf(100), 5);
    EXPECT_TRUE(left.DrawsAim() && !boss.DrawsAim());
    // This push adds nothing to CurHitDownV: the first battery then brings it to 28, the second to
    // 56, two equal steps.
    boss.StartHitBackForceMove(player, {1, 0}, 50, 1, TypeOfBehavLimit::Lv2);

    Hit(left, 999);
    EXPECT_EQ(boss.CurHitDownV, 28);
    Hit(right, 999);
    EXPECT_EQ(boss.CurHitDownV, 56);
    EXPECT_FALSE(CanBeHit(left));
    // A sleeping battery can't be hit, so the third blow has to wait until the left one is awake.
    ASSERT_TRUE(RunUntil([&] { return !left.IsInSleepMode; }, 8));
    EXPECT_TRUE(CanBeHit(left));
    Hit(left, 999);
    EXPECT_TRUE(boss.IsShutDown() && boss.DrawsAim());
    EXPECT_EQ(TakenOf(100), 100);

    ASSERT_TRUE(RunUntil([&] { return !boss.IsShutDown(); }, 9));
    EXPECT_EQ(TakenOf(100), 5);
    EXPECT_EQ(BatteriesOn(), 2);
}

TEST_F(TerminalFight, WhoWaitsOnTheButtonIsShownTheHandWhileItIsUp) {
    const engine::SceneObject& hand = VirtualButton::Get<InteractiveButton>().Object();
    Begin();
    ASSERT_TRUE(RunUntil([&] { return button.CanInteract(); }, 30));
    Frames(3);
    EXPECT_TRUE(hand.Active());
    // No frame runs before the next check, so the hand has to go within this very call.
    boss.EnterHittedDownState();
    EXPECT_FALSE(hand.Active());
}

TEST_F(TerminalFight, ARollWithoutSyncTurnsOneBatteryOffAndMakesSyncLikelier) {
    Begin();
    Roll(false);
    EXPECT_EQ(BatteriesOn(), 1);
    // Roll set the chance to 0, so a roll without sync has added 0.12.
    EXPECT_FLOAT_EQ(boss.SyncModeChance, 0.12f);

    const AXTerminal_Battery& idle = left.IsBatteryActived() ? right : left;
    EXPECT_FALSE(
        RunUntil([&] { return idle.AbilityAt(0)->IsWorking() || button.CanInteract(); }, 11));
}

TEST_F(TerminalFight, OneSleeperInSyncFellsIt_AndTheSwitchWorksTwelveSecondsAfterItGetsUp) {
    Begin();
    Roll(true);
    ASSERT_TRUE(boss.IsInSyncMode());
    // The chance was 1 before the roll, so a sync sets it back to 0.33 and adds nothing.
    EXPECT_FLOAT_EQ(boss.SyncModeChance, 0.33f);

    Hit(right, 999);
    EXPECT_TRUE(boss.IsShutDown() && left.IsInSleepMode);
    EXPECT_FALSE(boss.IsInSyncMode());
    ASSERT_TRUE(RunUntil([&] { return !boss.IsShutDown(); }, 9));
    // The two waits follow each other and bracket the twelve seconds: not within 11.9, but by
    // 12.1.
    EXPECT_FALSE(RunUntil([&] { return button.CanInteract(); }, 11.9));
    EXPECT_TRUE(RunUntil([&] { return button.CanInteract(); }, 0.2));
}

TEST_F(TerminalFight, SyncEndsAfterSixVolleys_AlsoWithABatteryThatWasToWakeUpOff) {
    Begin();
    left.TurnOffBattery();
    left.IfActiveAfterExitSleep = false;
    Press();
    boss.SyncModeChance = 1;
    Hit(left, 999);

    int volleys = 0;
    BehavAbility& volley = *right.AbilityAt(2);
    // The counter has to hear the end of all six volleys, so the event must keep its listeners
    // after a run.
    volley.ClearEndEventAfterExeIt = false;
    volley.OnAbEndEvent.Connect(&right, [&] { volleys++; });
    ASSERT_TRUE(RunUntil([&] { return boss.IsInSyncMode(); }, 3));
    ASSERT_TRUE(RunUntil([&] { return !boss.IsInSyncMode(); }, 20));
    EXPECT_EQ(volleys, 6);
    EXPECT_EQ(BatteriesOn(), 0);
    Run(3.1);
    EXPECT_EQ(BatteriesOn(), 2);
    EXPECT_TRUE(RunUntil([&] { return button.CanInteract(); }, 12.1));
}

TEST_F(TerminalFight, ARollThatEndsWhileItIsDownDoesNothing) {
    Begin();
    Press();
    // The roll would surely bring a sync, but the boss goes down before it is over.
    boss.SyncModeChance = 1;
    boss.EnterHittedDownState();
    Run(3);
    EXPECT_FALSE(boss.IsInSyncMode());
    EXPECT_EQ(BatteriesOn(), 0);
    EXPECT_TRUE(RunUntil([&] { return button.CanInteract(); }, 18));
}

TEST_F(TerminalFight, TheRestAfterSyncFreesNoSwitchOnceItIsBeaten) {
    Begin();
    Roll(true);
    ASSERT_TRUE(RunUntil([&] { return !boss.IsInSyncMode(); }, 20));
    Hit(boss, 99999);
    ASSERT_TRUE(room.HasDefeatedBoss);
    EXPECT_TRUE(left.IsDead() && right.IsDead());
    // In the sync test the switch came back within 3.1 and 12.1 seconds, 15.2 together, so 16 are
    // enough to catch a late one.
    EXPECT_FALSE(RunUntil([&] { return button.CanInteract(); }, 16));
}

TEST_F(TerminalFight, ARoomRestoredAsWonShowsTheWreck_AndItsNextLifeHasAWorkingSwitch) {
    const auto visit = [&](std::string_view order) -> BossRoom_AXTerminal& {
        Order(order);
        Frames(3);
        return *player.RelativeDungRoom()->As<BossRoom_AXTerminal>();
    };
    const auto showsWreck = [](auto& it) { return it.Object().Child("Works/Wreck")->Active(); };
    const auto invites = [](auto& it) {
        // Two bools added up: 0 means neither usable nor shown, 2 means both, and 1 fails either
        // check.
        return it.MyAXSwitch->CanInteract() + it.MyAXSwitch->Object().Child("Button")->Active();
    };

    auto& won = visit("room Rooms/Station/Terminal calm");
    won.RedoMidway(won.ExtractMidway());
    EXPECT_TRUE(showsWreck(won));
    EXPECT_EQ(invites(won), 0);

    auto& fresh = visit("boss 3302");
    fresh.RedoMidway(fresh.ExtractMidway());
    EXPECT_FALSE(showsWreck(fresh));
    EXPECT_EQ(invites(fresh), 2);
}

} // namespace
