/*
 * Plays out the Inquisitor's fight in a running level and checks it by what is hit, hurt and
 * spawned. The fixture starts each test with the shield up; BreakHand kills a hand by a hit,
 * GiveHand puts a chosen one in its place, and EnterPhase2 goes through the whole fake death. From
 * there a test lets time run until a condition holds or a limit in seconds is up, or sets off
 * single actions through ActionAt, often with the boss's tree paused so that it adds no attacks of
 * its own.
 */
#include "enemies/bosses/inquisitor/inquisitor.h"

#include "actions/enemies/laser_sweeps.h"
#include "actors/player/aiming.h"
#include "dungeon/boss_rooms/inquisitor_room.h"
#include "enemies/abilities/basic_enemy_ability.h"
#include "enemies/bosses/inquisitor/punch.h"
#include "enemies/bosses/testing/fight_with.h"
#include "engine/testing/authored.h"
#include "projectiles/kinds/boss_shots.h"
#include "ui/controls/player_sticks.h"

#include <gtest/gtest.h>
#include <set>

namespace {

using enum Inquisitor::HAND_SIDE;
using Fist = InquisitorHand_PunchHand;
using Ball = ProjectileInquisitorElectroBall;
using Spark = ProjectileInquisitorElectroBall_Small;

// It has 300 shield, which voids a tenth, 1450 structure and a gauge of 150.
struct InquisitorTest : FightWith<Inquisitor, 3401> {
    InquisitorTest() { Run(1); } // its shield is up

    int Points() const { return boss.ShieldValue() + boss.StructValue(); }

    void BreakHand(Inquisitor::HAND_SIDE side) {
        // Held as a reference of its own, because CurHand gives the successor as soon as there is
        // one; the second wait is for this hand to be gone.
        const engine::SpawnRef<InquisitorHand> hand = boss.CurHand(side);
        ASSERT_TRUE(RunUntil([&] { return CanBeHit(*hand); }, 2));
        Hit(*hand, 9999);
        ASSERT_TRUE(RunUntil([&] { return !hand; }, 2));
    }
    // For good, and without a knock-down.
    void GiveHand(Inquisitor::HAND_SIDE side, const std::string& name) {
        auto& group = engine::Authored<std::vector<Inquisitor::Prefab>>(
            boss, side == LEFT ? "LeftHandGroup" : "RightHandGroup");
        // With one entry the draw has no choice, so this side builds the same hand from now on.
        group = {&Template("Hands/" + name)};
        BreakHand(side);
        boss.CurHitDownV = 0;
    }
    static engine::SceneObject& Template(const std::string& key) {
        return PlayedRange::Template("Bosses/Inquisitor/" + key);
    }

    void EnterPhase2() {
        // Hurt goes past the shield, which a Hit does not, and 9999 exceeds the 1750 points. The
        // wait covers the change up to the moment when BossStatus follows.
        boss.Hurt({}, {.damage = 9999});
        ASSERT_TRUE(RunUntil([&] { return boss.CheckSpecificStateByIndex(2); }, 12));
        boss.PauseMyBt();
        level.EnemyProjectilePool().DespawnAll();
    }
    template <class Action> Action& ActionAt(const char* ability, size_t index) {
        return *boss.Object()
                    .Child(ability)
                    ->Find<BasicEnemyAbility>()
                    ->Actions()[index]
                    ->As<Action>();
    }
};

// A Hit on the shield costs nothing; then the first broken hand takes 1750 - 1592 = 158 points and
// fills 0.3 of the gauge, 150 * 0.3 = 45. After three it stands at 135, and the fourth would make
// 180, so that one knocks the boss down.
TEST_F(InquisitorTest, FourBrokenHandsFellItUntilItHasTakenItsShare) {
    Hit(boss, 100);
    EXPECT_EQ(Points(), 1750);

    for (int broken = 1; broken <= 4; broken++) {
        const auto kind = boss.CurHand(LEFT)->HandType;
        EXPECT_FALSE(boss.IsShutDown());
        BreakHand(LEFT);
        EXPECT_NE(boss.CurHand(LEFT)->HandType, kind);
        if (broken > 1) continue;
        EXPECT_EQ(Points(), 1592);
        EXPECT_EQ(boss.CurHitDownV, 45);
    }
    ASSERT_TRUE(boss.IsShutDown());

    // 699 stays below the limit and 1 reaches it, so of 800 dealt 700 are lost.
    const int before = Points();
    for (const int damage : {699, 1, 100}) Hit(boss, damage); // the last one meets the shield again
    EXPECT_EQ(before - Points(), 700);
    EXPECT_TRUE(RunUntil([&] { return !boss.IsShutDown(); }, 1));
}

TEST_F(InquisitorTest, TheAimLooksPastItsShieldAndPastHandsThatAreBeingBuilt) {
    EXPECT_FALSE(ScreenViewAimLockStrategy::ValidTarget(&boss));
    BreakHand(LEFT);
    EXPECT_FALSE(ScreenViewAimLockStrategy::ValidTarget(boss.CurHand(LEFT)));
    EXPECT_TRUE(ScreenViewAimLockStrategy::ValidTarget(boss.CurHand(RIGHT)));
    // Close by the boss, so that sheer distance would favour it.
    player.AssignNewPosition(boss.Position() + engine::Vec3(-2, -1.5f));
    EXPECT_NE(player.FindNearestEnemy(), &boss);
    EXPECT_NE(player.FindNearestEnemy(), boss.CurHand(LEFT));

    boss.EnterHittedDownState();
    EXPECT_TRUE(ScreenViewAimLockStrategy::ValidTarget(&boss));
}

TEST_F(InquisitorTest, ItsFirstDeathIsAFakeEvenInTheMiddleOfAnAttack) {
    int victories = 0;
    MainLevelScene::OnFinalBossDefeated.Connect(&room, [&] { victories++; });
    ASSERT_TRUE(RunUntil([&] { return boss.AbilityAt(1)->IsWorking(); }, 10));

    boss.Hurt({}, {.damage = 9999});
    EXPECT_EQ(Points(), 1750);
    EXPECT_FALSE(room.HasDefeatedBoss || player.IsFreeToAct() || CanBeHit(boss));
    for (const Enemy& left : room.CurRoomAliveEnemyList) EXPECT_EQ(&left, &boss);

    const engine::SceneObject& crashedFloor = *room.Object().Child("Crashed");
    ASSERT_TRUE(RunUntil([&] { return crashedFloor.Active(); }, 6));
    // The broken floor appears when the mask is full, so it serves as the zero for the times
    // below, which all count from here and not from one another.
    const double maskWasFull = engine::Now();
    const auto secondsUntil = [&](auto holds) {
        RunUntil(holds, 7);
        return engine::Now() - maskWasFull;
    };
    EXPECT_NEAR(secondsUntil([&] { return CanBeHit(boss); }), 2, 0.1);
    EXPECT_NEAR(secondsUntil([&] { return player.IsFreeToAct(); }), 4, 0.1);
    EXPECT_NEAR(secondsUntil([&] { return boss.CheckSpecificStateByIndex(2); }), 6, 0.1);

    boss.IncreaseHitDownValue(999);
    EXPECT_FALSE(boss.IsShutDown());
    EXPECT_EQ(victories, 0);
    for (int hurts = 0; hurts < 3; hurts++) boss.Hurt({}, {.damage = 9999});
    EXPECT_EQ(victories, 1);
}

TEST_F(InquisitorTest, ItKeepsItsSecondFaceWhenItsFirstAttackIsBrokenOff) {
    boss.Hurt({}, {.damage = 9999});
    ASSERT_TRUE(RunUntil([&] { return boss.AbilityAt(2)->IsWorking(); }, 12));
    // ChangeToStatus2 renames the idle state as well; the crashed hull has to show two frames
    // after the attack is broken off, not only in the clip of the change.
    room.OnPlayFailedInTheRoom();
    Frames(2);
    EXPECT_TRUE(boss.Object().Child("Body/Hull/Crash")->Active());
}

TEST_F(InquisitorTest, ItsMaskDoesNotFollowThePlayerHome) {
    const auto& mask = *level.SceneCurtainController().CautionMask;
    boss.Hurt({}, {.damage = 9999});
    ASSERT_TRUE(RunUntil([&] { return mask.Active(); }, 12));
    // Leaves as soon as the mask appears, when the rest of the change is still to come.
    level.BackToBornPlace(LeaveDungeonReason::Manually);
    EXPECT_FALSE(mask.Active());
}

TEST_F(InquisitorTest, TwoFistsClapInThePlayersRowAndGoOnWhenOneBreaks) {
    GiveHand(LEFT, "LeftPunch");
    // The second punch completes the pair, and SpawnHand then allows the clap.
    GiveHand(RIGHT, "RightPunch");
    boss.PauseMyBt();
    const auto fists = Enemies<Fist>();
    ASSERT_EQ(fists.size(), 2u);

    ASSERT_TRUE(RunUntil([&] { return fists[0]->StartSyncAtk(); }, 15));
    level.EnemyProjectilePool().DespawnAll();
    ASSERT_TRUE(RunUntil([&] { return Shots<BasicProjectile>().size() > 2; }, 4));
    // One frame more lets the second fist call too; two rings would make 24.
    Frames(1);
    EXPECT_EQ(Shots<BasicProjectile>().size(), 12u); // one ring, although both call for it
    for (const Fist* fist : fists) {
        EXPECT_NEAR(fist->Position().y, player.Position().y, 0.1);
        EXPECT_NEAR(fist->Position().x, room.Object().Position().x, 2);
    }

    Fist& left = *boss.CurHand(LEFT)->As<InquisitorHand_Punch>()->RelHand;
    ASSERT_TRUE(RunUntil([&] { return left.CheckSpecificStateByIndex(5); }, 20));
    // Replacing the right hand in the middle of the pairing runs Cancel, which has to release the
    // left fist so that it strikes alone.
    GiveHand(RIGHT, "RightCoil");
    EXPECT_TRUE(RunUntil([&] { return left.AbilityAt(1)->IsWorking(); }, 8));

    InquisitorHand& shoulder = *boss.CurHand(LEFT);
    // Damage to the fist is borne by its shoulder: after 60 it has 180 left, so the next 180 are
    // just enough for both to die.
    Hit(left, 60);
    EXPECT_EQ(shoulder.StructValue(), 180);
    Hit(left, 180);
    EXPECT_TRUE(shoulder.IsDead() && left.IsDead());
}

TEST_F(InquisitorTest, AClapBurstsWhereTheFistsMeetAlsoWhenThePlayerStandsNearerToTheBoss) {
    boss.PauseMyBt();
    engine::SceneObject& ring = *boss.Object().Child("Clap/Ring");
    // First the player is sqrt(9 + 4) = 3.6 from the boss and the ring 4.6, then both are at the
    // same point 0.7 below it.
    for (const auto& [row, place] : {std::pair(-4.6f, engine::Vec2(3, -2)), {-0.7f, {0, -0.7f}}}) {
        level.EnemyProjectilePool().DespawnAll();
        ring.SetPosition(boss.Position() + engine::Vec3(0, row));
        player.AssignNewPosition(boss.Position().XY() + place);
        ActionAt<AbActEnemyLaunchPro>("Clap", 0).ReadyToExeAction();
        const auto shots = Shots<BasicProjectile>();
        ASSERT_EQ(shots.size(), 12u);
        for (const auto* shot : shots)
            EXPECT_LT(Distance(shot->Object().Position().XY(), ring.Position().XY()), 0.3f);
    }
}

TEST_F(InquisitorTest, AFistFollowsThePlayerOnlyAsFarAsItsTrackGoes) {
    GiveHand(RIGHT, "RightCoil");
    GiveHand(LEFT, "LeftPunch");
    const engine::Vec3 middle = room.Object().Position();
    // 4.2 above the middle lies beyond the track, which ends at 3.
    player.AssignNewPosition(middle + engine::Vec3(8, 4.2f));
    Fist& fist = *Enemies<Fist>().front();

    ASSERT_TRUE(RunUntil([&] { return fist.AbilityAt(1)->IsWorking(); }, 8));
    Run(1.2);
    EXPECT_NEAR(fist.Position().y - middle.y, 3, 0.01);
}

TEST_F(InquisitorTest, AFistHitsAlsoWhoeverStandsAtTheWallBeforeOrBehindIt) {
    GiveHand(RIGHT, "RightDrill");
    // This hand and the boss are paused to leave the attack to the fist.
    boss.CurHand(RIGHT)->PauseMyBt();
    GiveHand(LEFT, "LeftPunch");
    boss.PauseMyBt();
    player.DespawnAllBuff();
    for (const float x : {12.1f, -12.1f}) {
        player.AssignNewPosition(room.Object().Position() + engine::Vec3(x, -1));
        level.EnemyProjectilePool().DespawnAll();
        player.RecoverToBestState(true);
        const int before = player.ShieldValue();
        EXPECT_TRUE(RunUntil([&] { return player.ShieldValue() < before; }, 15)) << x;
    }
}

TEST_F(InquisitorTest, ItsVerdictReachesWhoeverStandsBesideIt) {
    EnterPhase2(); // without hands
    player.DespawnAllBuff();
    player.AssignNewPosition(room.Object().Position() + engine::Vec3(9, 4.5f));
    const int before = player.ShieldValue();
    ActionAt<AbActEnemyLaunchPro>("Verdict", 0).ReadyToExeAction();
    EXPECT_TRUE(RunUntil([&] { return player.ShieldValue() < before; }, 4));
}

TEST_F(InquisitorTest, StampsFallOntoTheFloorAlsoWhereThePlayerStandsAtAWall) {
    GiveHand(LEFT, "LeftGun");
    player.AssignNewPosition(room.Object().Position() + engine::Vec3(12, -4));
    level.EnemyProjectilePool().DespawnAll();
    const auto& stamps = *boss.CurHand(LEFT)->Object().Child("Stamps")->Find<BasicEnemyAbility>();
    // Twenty rounds must give exactly twenty stamps, so none may be dropped for want of a place.
    for (int count = 0; count < 20; count++)
        for (const auto& action : stamps.Actions()) action->ReadyToExeAction();

    const auto fallen = Shots<BasicProjectile>();
    EXPECT_EQ(fallen.size(), 20u);
    for (const auto* stamp : fallen) EXPECT_TRUE(room.IsOnRoomGround(stamp->Object().Position()));
}

TEST_F(InquisitorTest, ADrillStunsTheFistAndFreesItsCellAfterItsHandHasGone) {
    GiveHand(RIGHT, "RightCoil");
    GiveHand(LEFT, "LeftDrill");
    ASSERT_TRUE(RunUntil([&] { return !Enemies<Inquisitor_Drill>().empty(); }, 6));
    const engine::SpawnRef<Inquisitor_Drill> drill = Enemies<Inquisitor_Drill>().front();
    Frames(2);
    EXPECT_FALSE(CanBeHit(*drill));

    GiveHand(LEFT, "LeftPunch");
    // The drill hand is gone and its drill still there. With every cell taken, a free one at the
    // end shows that the drill gave its own back.
    FreeCells& cells = room.As<BossRoom_Inquisitor>()->SharedCells();
    while (!cells.IsEmpty()) cells.TakeAny();
    // In the drill's row, so that a fist aimed at the player runs into it.
    player.AssignNewPosition(drill->Position() + engine::Vec3(2, 0));
    Fist& fist = *Enemies<Fist>().front();

    ASSERT_TRUE(RunUntil([&] { return !fist.AbleToSpawnDmg(); }, 10));
    EXPECT_TRUE(drill->IsDead());
    EXPECT_FALSE(cells.IsEmpty());
    const engine::Vec3 stunnedAt = fist.Position();
    Run(3.9);
    EXPECT_LT(Distance(fist.Position(), stunnedAt), 0.6);
    EXPECT_TRUE(RunUntil([&] { return fist.AbilityAt(1)->IsWorking(); }, 4));
}

TEST_F(InquisitorTest, BallsAreSplitByItsOwnGunAndByThePlayers) {
    EnterPhase2();
    auto& balls = ActionAt<AbActEnemyLaunchPro>("Spit", 0);
    boss.FaceToMyTargetVec();
    balls.ReadyToExeAction();
    Run(0.5);
    // The second action fires at the balls of the first, half a second on their way; no ball may
    // remain and 9 sparks must be there instead.
    ActionAt<AbActEnemyLaunchPro>("Spit", 1).ReadyToExeAction();
    Run(0.5);
    EXPECT_EQ(Shots<Ball>().size(), 0u);
    EXPECT_EQ(Shots<Spark>().size(), 9u);

    // The same balls again, now met by the player's own shots: the finger stays down, 60 from the
    // middle of the stick.
    level.EnemyProjectilePool().DespawnAll();
    balls.ReadyToExeAction();
    Run(0.6);
    const engine::Vec2 stick = CenterOf(Joystick::Get<FiringJoystick>());
    input.PressFinger(0, stick);
    input.MoveFinger(0, stick + engine::Vec2(0, 60));
    EXPECT_TRUE(RunUntil([&] { return !Shots<Spark>().empty(); }, 1));
}

TEST_F(InquisitorTest, ABursterGrowsHurtsOnceInPassingAndGoes) {
    EnterPhase2();
    player.DespawnAllBuff();
    const int before = player.ShieldValue();
    for (const size_t index : {0, 1}) ActionAt<BasicAbAction>("PlugIn", index).ReadyToExeAction();

    // Unhurt at 0.75 seconds, hurt by 1.75 and gone by 2.95 at the latest.
    Run(0.75);
    EXPECT_EQ(player.ShieldValue(), before);
    Run(1);
    EXPECT_LT(player.ShieldValue(), before);
    EXPECT_TRUE(RunUntil([&] { return Shots<InquisitorBurster>().empty(); }, 1.2));
}

TEST_F(InquisitorTest, ASweepBurnsUntilItIsEndedAndThenGoesOutInOrder) {
    EnterPhase2();
    auto& laser = ActionAt<AbActLinearLaser>("SweepRight", 2);
    const auto part = engine::Authored<Inquisitor::Prefab>(laser, "MainPartObj");
    engine::Authored<Inquisitor::Prefab>(laser, "RightPartObj") = part;
    // Flames start 6 apart, at -4, 2 and 8, and the end of the sweep adds 14. They go out 1 second
    // apart and oldest first, so 2 seconds later -4 and 2 are gone.
    engine::Authored<float>(laser, "GroundProSpawnBreak") = 6;
    engine::Authored<float>(laser, "GroundProExplosionBreak") = 1;
    const auto burningAt = [&] {
        std::set<int> xs;
        for (const auto* flames : Shots<BasicProjectile>())
            xs.insert(engine::RoundToInt(flames->Object().Position().x - boss.Position().x));
        return xs;
    };

    // Suspending a laser that has not started must not leave a flame behind.
    laser.SuspendAction(); // it never swept
    EXPECT_EQ(burningAt(), std::set<int>{});
    laser.ReadyToExeAction();
    Run(5);
    EXPECT_EQ(burningAt(), (std::set{-4, 2, 8}));
    laser.FailureAction();
    EXPECT_EQ(burningAt(), (std::set{-4, 2, 8, 14}));
    Run(2);
    EXPECT_EQ(burningAt(), (std::set{8, 14}));
}

// Each kind of shot is spawned once and every animator below it is asked for faults; the key tells
// which kind failed.
TEST_F(InquisitorTest, TheClipsOfItsShotsLeadSomewhere) {
    for (const char* key : {"Shots/Ball", "Shots/Stamp", "Shots/Crack", "Shots/Burster"})
        for (auto* animator :
             level.EnemyPool().Spawn(Template(key)).FindAllBelow<engine::Animator>())
            EXPECT_EQ(animator->FindFaults(), std::vector<std::string>{}) << key;
}

} // namespace
