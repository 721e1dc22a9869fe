/*
 * Lets enemy abilities run in a simulated room and judges them by the player's points, the state
 * of the ability or the number of living enemies. A test either waits for the enemy's tree to
 * start an ability or calls the ability's methods itself. Values that change are read first and
 * compared after a fixed stretch of time, so those stretches must fall on the right side of the
 * hit.
 */
#include "actions/movement/dash_action.h"
#include "actions/spawning/spawn_enemies.h"
#include "enemies/abilities/attacks.h"
#include "enemies/abilities/running_away.h"
#include "enemies/abilities/summoning.h"
#include "enemies/testing/enemy_stage.h"
#include "engine/animation/animator.h"

namespace {

using StateOfAb = BehavAbility::StateOfAb;

struct EnemyAbilities : EnemyTest {
    int CountOf(uint32_t id) const {
        const auto alive = room.CurRoomAliveEnemyList.Items();
        return int(std::ranges::count(alive, id, &Enemy::EnemyId));
    }
    // False if the ability has not begun within 8, so callers assert it before they time anything
    // from its start.
    bool WaitForRun(const BehavAbility& ability) {
        return RunUntil([&] { return ability.IsWorking(); }, 8);
    }
};

TEST_F(EnemyAbilities, APushBreaksOffABiteWhichThenNeedsNoCooldown) {
    Enemy& mite = CallUp(k_mite, {1.2f, 0});
    const BehavAbility& bite = *mite.AbilityAt(0);
    const int before = PlayersPoints();
    ASSERT_TRUE(WaitForRun(bite));

    Run(0.3);
    // The push comes 0.3 into the bite, before its hit. SuspendAbility then sets Ready and skips
    // the cooldown, which is why the second bite can be awaited at once.
    mite.StartHitBackForceMove({}, {0, 1}, 1, 0.3f, TypeOfBehavLimit::Lv2);
    EXPECT_EQ(bite.AbState(), StateOfAb::Ready);
    Run(0.4);
    EXPECT_EQ(PlayersPoints(), before);

    ASSERT_TRUE(WaitForRun(bite));
    Run(1);
    EXPECT_EQ(PlayersPoints(), before - Felt(8));
    // This bite ran to its end, and EndAbility goes through EnterCoolDown.
    EXPECT_EQ(bite.AbState(), StateOfAb::InCD);
}

TEST_F(EnemyAbilities, NoneWorksOnWithoutItsTreeAndItsWarningGoesWithIt) {
    Enemy& bulwark = CallUp(k_bulwark, {1.8f, 0});
    const int before = PlayersPoints();
    ASSERT_TRUE(WaitForRun(*bulwark.AbilityAt(0)));
    Run(0.3);
    EXPECT_TRUE(bulwark.UnStoppable);
    // Counted while the warning still shows, so a smaller number after the pause means that it
    // went with the run.
    const size_t effects = level->EffectPool().Spawned().size();

    bulwark.PauseMyBt();
    // SuspendAbility has released the buff that the run held.
    EXPECT_FALSE(bulwark.UnStoppable);
    EXPECT_EQ(bulwark.MyAnim->State().name, "Idle");
    EXPECT_LT(level->EffectPool().Spawned().size(), effects);
    Run(2);
    EXPECT_EQ(PlayersPoints(), before);
}

TEST_F(EnemyAbilities, OneEndedOutsideOfARunStillAttacksInTheNext) {
    Enemy& mite = CallUp(k_mite, {6, 0});
    Frames(2);
    // Leaves BeFailedFlag set with no run on. Unless ExeAbilityFunc cleared it, the next run would
    // refuse its actions.
    mite.AbilityAt(0)->EndAbility();
    int ends = 0;
    // Connected after the call above, so that end is not counted.
    mite.AbilityAt(0)->OnAbEndEvent.Connect([&] { ends++; });

    ASSERT_TRUE(WaitForRun(*mite.AbilityAt(0)));
    Run(4);
    EXPECT_EQ(ends, 1); // the event forgets its listeners
}

TEST_F(EnemyAbilities, TheMechanicKeepsOneTurretStanding) {
    player.MakeMeInvincible();
    CallUp(k_mechanic, {7, 0});
    // A lost turret is replaced within 5 below, so 14 leaves time for a second one, and still only
    // one may stand.
    Run(14);
    ASSERT_EQ(CountOf(k_turret), 1);

    // The turret joined the list after the mechanic, so it is at the back.
    Hit(*room.CurRoomAliveEnemyList.Items().back(), 99);
    EXPECT_EQ(CountOf(k_turret), 0);
    Run(5);
    EXPECT_EQ(CountOf(k_turret), 1);
}

TEST_F(EnemyAbilities, ARefusedSummonCountsNobody) {
    Enemy& mechanic = CallUp(k_mechanic, {40, 0});
    auto& welding = *mechanic.AbilityAt(1)->As<SpawnEnemyUntilNum>();
    int summons = 0;
    welding.OnSummonEnemy.Connect([&] { summons++; });

    // No run is begun here: BeFailedFlag starts out false, so the first call passes. EndAbility
    // sets it, and the second call is refused.
    welding.ExecuteAssignedMyAct(*welding.Actions()[1]);
    welding.EndAbility();
    welding.ExecuteAssignedMyAct(*welding.Actions()[1]);
    EXPECT_EQ(summons, 1);
    EXPECT_EQ(welding.HasSummonedAliveEnemyList.size(), 1u);
}

TEST_F(EnemyAbilities, TheMechanicsDeathHitsOnlyThoseWhoStayInItsCircle) {
    // The edge of the circle lies between the two distances: 2.5 takes the damage and 3 takes
    // none.
    for (const auto [distance, damage] : {std::pair{2.5f, 20}, {3.f, 0}}) {
        // The player goes back to the origin so that the distance holds, and the points are read
        // again because the first case lowers them.
        player.AssignNewPosition({});
        const int before = PlayersPoints();
        Hit(CallUp(k_mechanic, {0, distance}), 999);
        Run(0.8);
        EXPECT_EQ(PlayersPoints(), before);
        Run(0.4);
        EXPECT_EQ(PlayersPoints(), before - Felt(damage));
        Run(1);
    }
}

TEST_F(EnemyAbilities, AShellStillBurstsWhenItsGunnerIsGone) {
    Enemy& stilt = CallUp(k_stilt, {8, 0});
    const int before = PlayersPoints();
    ASSERT_TRUE(WaitForRun(*stilt.AbilityAt(0)));
    Run(0.7);
    // The shot must have left by now, 0.7 into the run. It has to land without its owner.
    stilt.RecycleByRecycleAction();
    Run(1.2);
    EXPECT_EQ(PlayersPoints(), before - Felt(18));
}

TEST_F(EnemyAbilities, TheSecondSwingTurnsTowardsTheTargetButNotRightRound) {
    Enemy& mite = CallUp(k_mite, {10, 0});
    mite.PauseMyBt();
    mite.ForceToGetAvaAsTarget(&player); // at 180 degrees
    auto& swings = mite.Object().Add<DoubleSwingDash>();
    for (auto* dash : {&swings.DashAct01, &swings.DashAct02}) {
        *dash = &mite.Object().Add<AbActDashOnce>();
        (*dash)->DashVecType = AbActDashOnce::VecTypeOfDash::ByOutside;
        // AssignRelativeObj initialises what is in the list, so the dashes must be added before
        // it.
        swings.EnemyAbActionList.push_back(dash->Get());
    }
    swings.AssignRelativeObj(mite);

    // The target is at 180. From 10 it is 170 away, more than 120, so the turn is cut to 120 and
    // ends at 130; -10 mirrors this. From 80 it is 100 away, and 0.65 to 1 of that gives 145 to
    // 180.
    const struct {
        float first, least, most;
    } cases[] = {{10, 130, 130}, {-10, -130, -130}, {80, 145, 180}};
    for (const auto [first, least, most] : cases) {
        swings.DashAct01->AssignTheDashVec(engine::Rotated({1, 0}, first));
        swings.FirstDash();
        swings.SecondDash();
        const float second = AngleOf(swings.DashAct02->TheDashVec.XY());
        EXPECT_TRUE(second > least - 0.1f && second < most + 0.1f) << first << ": " << second;
    }
}

TEST_F(EnemyAbilities, RunningAwayArrivesWhateverTheStopDistanceAndCountsItsMoves) {
    using RunningAway = EnemyAbility_MoveToRandomPos;
    Enemy& stilt = CallUp(k_stilt, {2, 0});
    stilt.PauseMyBt();
    auto& running = stilt.Object().Add<RunningAway>();
    engine::Authored<RunningAway::MOTION_END_TYPE>(running, "MotionEndType") =
        RunningAway::MOTION_END_TYPE::MOVEMENT_COUNT;
    engine::Authored<int>(running, "MaxMotionTimes") = 3;
    running.AreaWidth = 0;
    // With no width and one fixed length nothing is left to chance: three moves of 4 from x = 2
    // end at 14.
    running.AreaMinLength = running.AreaMaxLength = 4;
    running.AssignRelativeObj(stilt);

    running.ReadyToExeAbility();
    EXPECT_TRUE(RunUntil([&] { return !running.IsWorking(); }, 10));
    EXPECT_NEAR(stilt.Position().x, 14, 0.4);
    // The agent's own distance is back after the run. At 8 it is longer than a whole move, so the
    // run could not have kept it.
    EXPECT_EQ(stilt.MyAgent->StoppingDistance(), 8);
}

} // namespace
