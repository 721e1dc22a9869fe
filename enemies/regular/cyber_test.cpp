/*
 * Plays short fights against the cursor, pop-up, wisp, backup, firewall, watchdog and compiler. A
 * test calls one up, waits with Begins until the ability of a given index is at work, then moves
 * the player or strikes the enemy at a chosen moment. What counts is read from positions, points
 * and the lists of what is alive or in flight. The waits are tied to the timing of the abilities,
 * so a change of that timing can upset a test whose rule still holds.
 */
#include "enemies/abilities/stalking.h"
#include "enemies/testing/enemy_stage.h"
#include "game/testing/walls.h"
#include "ui/controls/player_sticks.h"

namespace {

struct CyberEnemies : EnemyTest {
    // Returns a copy of the pointers, so a caller may kill the ones it found while walking through
    // them. The dead have left the room's list and aren't found again.
    std::vector<Enemy*> SmallPopUps() const {
        std::vector<Enemy*> found;
        for (Enemy& enemy : room.CurRoomAliveEnemyList)
            if (enemy.EnemyId == k_smallPopUp) found.push_back(&enemy);
        return found;
    }
    // Returns in the moment the ability starts, so waits that follow are counted from there; false
    // after 8 seconds without it.
    bool Begins(const Enemy& enemy, int ability) {
        return RunUntil([&] { return enemy.AbilityAt(ability)->IsWorking(); }, 8);
    }
    // The order matters: the enemies go first, then their shots run out, and only then is the
    // player moved back and healed, so a late hit can't spoil the next round.
    void Reset() {
        level->EnemyPool().DespawnAll();
        Run(5); // what still flies lands
        player.AssignNewPosition({});
        player.RecoverToBestState(true);
    }
};

TEST_F(CyberEnemies, TheCursorVanishesAndComesUpAtItsCaretNearThePlayerAgainAndAgain) {
    player.MakeMeInvincible();
    const Enemy& cursor = CallUp(k_cursor, {8, 0});
    for (int round = 0; round < 3; round++) {
        ASSERT_TRUE(RunUntil([&] { return cursor.IsInvisible(); }, 10));
        const engine::SceneObject& caret = *world.FindObject("Caret");
        EXPECT_TRUE(caret.Active() && !cursor.LogicCollider->Active());
        // Copied now, because the caret is gone once the cursor has come up.
        const engine::Vec3 shown = caret.Position();
        ASSERT_TRUE(RunUntil([&] { return !cursor.IsInvisible(); }, 1));
        EXPECT_LT(Distance(cursor.Position(), shown), 0.05f);
        // It has to appear between 1.95 and 3.05 units from the player, wherever the caret was
        // shown in that round.
        EXPECT_NEAR(Distance(cursor.Position(), player.Position()), 2.5f, 0.55f);
        EXPECT_TRUE(RunUntil([&] { return cursor.AbilityAt(0)->IsWorking(); }, 1.5));
        EXPECT_TRUE(cursor.LogicCollider->Active() && !caret.Active());
    }
}

TEST_F(CyberEnemies, APopUpThatIsClosedOpensTwoWhichOpenNone) {
    Enemy& popUp = CallUp(k_popUp, {5, 0});
    Run(1);
    Hit(popUp, 999);
    ASSERT_EQ(SmallPopUps().size(), 2u);
    // Lets a small one get as far as its own attack, so that it dies as a full enemy and not while
    // still opening.
    ASSERT_TRUE(Begins(*SmallPopUps()[0], 0));

    for (Enemy* small : SmallPopUps()) Hit(*small, 999);
    EXPECT_TRUE(SmallPopUps().empty());
}

TEST_F(CyberEnemies, TheWispsOrbsFollowWhoStepsAside) {
    const int before = PlayersPoints();
    Enemy& wisp = CallUp(k_wisp, {6.5f, 0});
    ASSERT_TRUE(Begins(wisp, 0));
    Run(1);
    // With the wisp dead nothing new is fired. Points lost after the step aside can only come from
    // orbs that were already out and changed their course.
    wisp.Suicide();
    player.AssignNewPosition({0, -2.5f});
    EXPECT_TRUE(RunUntil([&] { return PlayersPoints() < before; }, 4));
}

TEST_F(CyberEnemies, TheWispComesNearerUntilItsOrbsGetPastABlock) {
    AddWall({2.2f, 1.45f}, {3, 1}); // at their height
    const Enemy& wisp = CallUp(k_wisp, {4, 0});
    ASSERT_TRUE(Begins(wisp, 0));
    // The block reaches from x = 0.7 to 3.7, so the wisp has passed nearly all of it before it
    // attacks.
    EXPECT_LT(wisp.Position().x, 1);
}

TEST_F(CyberEnemies, TheWispBreaksOffItsDriftWhenThePlayerIsUponIt) {
    player.MakeMeInvincible();
    Enemy& wisp = CallUp(k_wisp, {6.5f, 0});
    wisp.AbilityAt(0)->CurCDTime = 60; // it attacks once
    ASSERT_TRUE(Begins(wisp, 0));
    Run(5);
    for (int i = 0; i < 6; i++) {
        // 5.5 units and 2.1 seconds leave it room and time to drift. Then the player stands 1 unit
        // away, and within 0.35 seconds the wisp has to have gained at least another 0.8.
        player.AssignNewPosition(wisp.Position() + engine::Vec3{5.5f, 0});
        Run(2.1);
        player.AssignNewPosition(wisp.Position() + engine::Vec3{1, 0});
        Run(0.35);
        EXPECT_GT(Distance(wisp.Position(), player.Position()), 1.8);
    }
}

TEST_F(CyberEnemies, TheBackupKeepsThreeCopiesAbout) {
    player.MakeMeInvincible();
    CallUp(k_backup, {6, 0});
    Run(20);
    // The copies carry the id of the small pop-ups, which is why the same search counts them.
    ASSERT_EQ(SmallPopUps().size(), 3u);

    Hit(*SmallPopUps()[0], 999);
    EXPECT_EQ(SmallPopUps().size(), 2u);
    Run(10);
    EXPECT_EQ(SmallPopUps().size(), 3u);
}

TEST_F(CyberEnemies, TheFirewallStopsBulletsOnlyFromTheFront) {
    player.MakeMeInvincible();
    const uint32_t longtooth = 1000210, drawingPin = 1000610,
                   popcorn = 1001110; // rays, and a trigger
    for (const uint32_t weapon : {longtooth, drawingPin, popcorn}) {
        SCOPED_TRACE(weapon);
        Reset();
        Order(fmt::format("give {}", weapon));
        Enemy& firewall = CallUp(k_firewall, {7, 0});
        // Side -1 is the left, where the player stood when the wall went up, and so the front. The
        // stick is pushed the other way, towards the firewall. The second wait, after the finger
        // is lifted, leaves time for a shot that goes off on release or is still flying. Only the
        // shield is compared, so it must not be used up beforehand.
        const auto isHurtFrom = [&](float side) {
            const int before = firewall.ShieldValue();
            const Joystick& stick = Joystick::Get<FiringJoystick>();
            player.AssignNewPosition(firewall.Position().XY() + engine::Vec2(5.5f * side, 0));
            Hold(1, stick);
            Slide(1, CenterOf(stick) + engine::Vec2(-300 * side, 0));
            Run(0.6);
            Lift(1);
            Run(0.6);
            return firewall.ShieldValue() < before;
        };
        ASSERT_TRUE(Begins(firewall, 0));
        Run(1);
        EXPECT_FALSE(isHurtFrom(-1));
        EXPECT_TRUE(isHurtFrom(1));
    }
}

TEST_F(CyberEnemies, ACursorGivesWayOnlyToWhomItSees) {
    AddWall({1.2f, 0}, {0.4f, 3});
    const Enemy& cursor = CallUp(k_cursor, {2.3f, 0});
    // The wall covers x from 1.0 to 1.4 and hides the player, who is only 2.3 units away. A cursor
    // that saw him would back off past 2.6.
    EXPECT_FALSE(RunUntil([&] { return cursor.Position().x > 2.6f; }, 5));
}

TEST_F(CyberEnemies, ACursorBlinksAsSoonAsItSeesThePlayer) {
    AddWall({4.4f, 1.2f}, {4, 1}); // it sees past that only when it is near
    const Enemy& cursor = CallUp(k_cursor, {5, 0});
    ASSERT_TRUE(Begins(cursor, 1));
    EXPECT_LT(Distance(cursor.Position(), player.Position()), 2.6f);
}

TEST_F(CyberEnemies, AWarpByFadingNeedsNoClip_AndABrokenOffOneLeavesNobodyHidden) {
    using Warp = EnemyAb_InvisibleWarp;
    Enemy& cursor = CallUp(k_cursor, {8, 0});
    // Its own behaviour has to rest, as the warp is started by hand below.
    cursor.StopWorking();
    Warp& blink = *cursor.AbilityAt(1)->As<Warp>();
    engine::Authored<Warp::TypeOfExeWarp>(blink, "ExeWarpType") = Warp::TypeOfExeWarp::ByAlphaTween;
    engine::Authored<std::string>(blink, "TargetBodyAnimStateName").clear();

    for (const bool isBrokenOff : {false, true}) {
        cursor.PlaceMeAtAPos({8, 0});
        blink.Object().Child("Pick/Caret")->SetPosition({-5, 3});
        Run(3);
        blink.ReadyToExeAbility();
        Run(0.5);
        EXPECT_TRUE(cursor.IsInvisible() && cursor.Invincible);
        // Broken off while hidden, it must become visible, vulnerable and solid again where it
        // was, at x = 8; left alone, it comes up at the caret at x = -5.
        if (isBrokenOff) cursor.SuspendAllBehaviour();
        Run(2);
        EXPECT_FALSE(blink.IsWorking() || cursor.IsInvisible() || cursor.Invincible);
        EXPECT_TRUE(cursor.LogicCollider->Active());
        EXPECT_NEAR(cursor.Position().x, isBrokenOff ? 8 : -5, 0.05f);
    }
}

TEST_F(CyberEnemies, TheWatchdogLandsWhereThePlayerStood) {
    const Enemy& dog = CallUp(k_watchdog, {8, 0});
    const int before = PlayersPoints();
    ASSERT_TRUE(Begins(dog, 1));
    Run(0.3);
    // 0.3 seconds into the leap its goal is already fixed, so the dog still lands at the origin
    // and misses.
    player.AssignNewPosition({0, 2.5f});
    Run(0.9);
    EXPECT_LT(Length(dog.Position()), 0.15f);
    EXPECT_EQ(PlayersPoints(), before);
}

TEST_F(CyberEnemies, TheWatchdogsLeashSlowsUntilItEndsInAnyWay) {
    const std::pair<const char*, std::function<void(Enemy&)>> endings[] = {
        {"time", [&](Enemy&) { Run(2); }},
        {"tear",
         [&](Enemy& dog) {
             // 5.5 units are more than the leash can bear.
             player.AssignNewPosition(dog.Position().XY() + engine::Vec2{5.5f, 0});
         }},
        {"stun", [&](Enemy& dog) { dog.SuspendAllBehaviour(); }},
        {"recycling", [&](Enemy& dog) { dog.RecycleByRecycleAction(); }}};
    for (const auto& [name, end] : endings) {
        SCOPED_TRACE(name);
        Reset();
        const float speed = player.CurMoveSpeed;
        Enemy& dog = CallUp(k_watchdog, {8, 0});
        BehavAbility& leash = *dog.AbilityAt(2);
        ASSERT_TRUE(Begins(dog, 2));
        int ends = 0;
        // The handler has to survive the first end, or a second one would go uncounted.
        leash.ClearEndEventAfterExeIt = false;
        leash.OnAbEndEvent.Connect(&dog, [&] { ends++; });
        Run(1);
        EXPECT_LT(player.CurMoveSpeed, speed);

        end(dog);
        Frames(2);
        EXPECT_EQ(player.CurMoveSpeed, speed);
        EXPECT_EQ(ends, 1);
        EXPECT_TRUE(player.ActListKeepRelateWithMe.IsEmpty());
        // The dog may come back from the pool in the next round, while the handler refers to a
        // counter that ends with this one.
        leash.OnAbEndEvent.Clear();
    }
}

// The face of the wall is at x = -3. From {4, 4} the line runs through the player at the origin,
// meets the wall at {-3, -3} and comes off it downwards to the right, through {0, -6}. The first
// pass is only shown and costs nothing; the player then waits on the second leg and takes one hit
// of 16.
TEST_F(CyberEnemies, TheCompilersLineBouncesAndItsDryRunHurtsNobody) {
    AddWall({-3.5f, 0}, {1, 30});
    const int before = PlayersPoints();
    ASSERT_TRUE(Begins(CallUp(k_compiler, {4, 4}), 0));
    Run(1.5);
    EXPECT_EQ(PlayersPoints(), before);
    player.AssignNewPosition({0, -6});
    Run(1);
    EXPECT_EQ(before - PlayersPoints(), Felt(16));
}

// Straight on, the line returns from the wall at x = -1 over its own path, so the player is
// covered twice but may be hurt only once.
TEST_F(CyberEnemies, TheCompilersLineHitsOnceWhereItComesBackOnItself) {
    AddWall({-1.5f, 0}, {1, 30});
    const int before = PlayersPoints();
    ASSERT_TRUE(Begins(CallUp(k_compiler, {5, 0}), 0));
    Run(2.5);
    EXPECT_EQ(before - PlayersPoints(), Felt(16));
}

TEST_F(CyberEnemies, NeitherWallNorLineOutlivesItsOwner) {
    for (const uint32_t id : {k_firewall, k_compiler}) {
        Enemy& enemy = CallUp(id, {6, 0});
        ASSERT_TRUE(Begins(enemy, 0));
        Run(1.5);
        // Something has to be out first, or the empty pool at the end would mean nothing.
        ASSERT_FALSE(level->EnemyProjectilePool().Spawned().empty());
        Hit(enemy, 9999);
        Run(0.2);
        EXPECT_TRUE(level->EnemyProjectilePool().Spawned().empty()) << id;
    }
}

} // namespace
