/*
 * Plays the actions of enemies in a simulated room: launching, aiming, dashing, moving, toggling
 * weapons, summoning and despawning. The fixture calls up one enemy, silences its own behaviour
 * and hangs an ability on it, to which each test adds the actions it needs. Tests set private
 * settings through Authored, execute an action, let the range run for a while and look at the
 * enemy, its weapon or the room. Several of them change the world between check and execution, or
 * suspend an action early, to see that nothing is done or undone wrongly.
 */
#include "abilities/passive_ability.h"
#include "actions/enemies/enemy_launch.h"
#include "actions/enemies/enemy_toggles.h"
#include "actions/movement/dash_action.h"
#include "actions/movement/move_actions.h"
#include "actions/spawning/spawn_enemies.h"
#include "enemies/abilities/summoning.h"
#include "enemies/actor/indie_weapon.h"
#include "engine/animation/animator.h"
#include "engine/navigation/navigation.h"
#include "engine/testing/authored.h"
#include "game/range/testing/played_range.h"
#include "projectiles/basic_projectile.h"

#include <gmock/gmock.h>

using engine::Authored;
using engine::SceneObject;
using engine::Vec2;
using testing::FloatNear;
using testing::Pointwise;

namespace {

// A Crawler that does nothing but what the test tells it.
struct EnemyActionsTest : testing::Test {
    using ObjectRef = engine::Ref<SceneObject>;

    PlayedRange range;
    Enemy& enemy = *range.Room().CallUp(1102, {3, 0});
    SpawnEnemyUntilNum& ability = range.Add<SpawnEnemyUntilNum>(&enemy.Object());

    EnemyActionsTest() {
        // Left working, the enemy would move and aim by itself and spoil the measured places.
        enemy.StopWorking();
        ability.AssignRelativeObj(enemy);
        range.Run(1);
    }

    template <class Action> Action& AddAction() {
        Action& action = range.Add<Action>(&ability.Object());
        // Initialised by hand, because the action joins an ability that already exists.
        action.TotalInitAbAction(ability);
        ability.EnemyAbActionList.push_back(&action);
        return action;
    }
    template <class Launcher = AbActEnemyLaunchPro> Launcher& AddLauncher() {
        auto& launcher = AddAction<Launcher>();
        launcher.TheProPre = &range.Template("Projectiles/Base/EnemyBullet");
        launcher.AssignedLaunchPos = &enemy.Object();
        launcher.LaunchVecType = Launcher::TypeOfLaunchVec::ByAssignedVec;
        // Shots go along the positive x axis, so a measured angle is directly the deviation from
        // the aim.
        launcher.AssignedOriVec = {1, 0};
        return launcher;
    }
    AbActDashOnce& AddDash() {
        auto& dash = AddAction<AbActDashOnce>();
        dash.DashVecType = AbActDashOnce::VecTypeOfDash::ByOutside;
        // Together with ByOutside this makes the dash go to the right, away from the enemy's place
        // at x = 3.
        dash.AssignTheDashVec({5, 0});
        // Equal speeds keep the first phase constant: 8 for 0.3 s covers 2.4.
        dash.DashV1 = dash.DashV2 = 8;
        dash.DashTime1 = 0.3f;
        dash.IsUnstoppable = true;
        return dash;
    }
    static SceneObject* PointAt(Vec2 place) {
        SceneObject& point = SceneObject::Create("Point");
        point.SetPosition(place);
        return &point;
    }
};

// The step between shots is the width divided by their number, so 40 over 4 shots gives 10. A
// one-sided fan starts at minus half the width and stops a step short of the other edge: -20, -10,
// 0, 10. In both-sides mode the shots alternate around the centre, as in 0, 10, -10.
TEST_F(EnemyActionsTest, FansLieOffCentre) {
    const struct {
        bool bothSides;
        int shots;
        float width;
        std::vector<float> angles;
    } fans[] = {{true, 2, 35, {0, 17.5f}},
                {true, 3, 30, {0, 10, -10}},
                {false, 2, 35, {-17.5f, 0}},
                {false, 4, 40, {-20, -10, 0, 10}}};

    auto& launcher = AddLauncher();
    using Spread = GunAction::StyleOfProSpread;
    Authored<Spread>(launcher, "ProSpreadStyle") = Spread::Scatter;
    // Random scatter would blur the angles beyond the tolerance of 0.01.
    Authored<float>(launcher, "ScatterAngleRandomIntensity") = 0;
    for (const auto& fan : fans) {
        Authored<bool>(launcher, "ScatterInBothSide") = fan.bothSides;
        Authored<int>(launcher, "ScatterProNum") = fan.shots;
        Authored<float>(launcher, "ScatterAngle") = fan.width;
        launcher.ReadyToExeAction();

        std::vector<float> angles;
        launcher.ForEachShot([&](auto& shot) { angles.push_back(AngleOf(shot.Object().Right())); });
        EXPECT_THAT(angles, Pointwise(FloatNear(0.01f), fan.angles));
    }
}

TEST_F(EnemyActionsTest, AShotAtATargetThatHasGoneSinceTheCheckIsNotFired) {
    auto& launcher = AddLauncher();
    launcher.LaunchPosType = AbActEnemyLaunchPro::TypeOfLaunchPos::AtEnemyTargetObjPos;
    enemy.ForceToGetAvaAsTarget(&range.Mecha());
    ASSERT_TRUE(launcher.CheckExeCondition());

    // The target was there when the condition was checked and is removed before the launch, so no
    // launch position can be chosen and no projectile may appear.
    enemy.CleanMyTargetObj();
    launcher.ReadyToExeAction();
    EXPECT_FALSE(launcher.SpawnedPro());
}

TEST_F(EnemyActionsTest, SeveralMuzzlesFireInTurn) {
    auto& launcher = AddLauncher<AbActEnemyLaunchMulPro>();
    Authored<std::vector<ObjectRef>>(launcher, "LaunchPosList") = {PointAt({1, 2}),
                                                                   PointAt({2, 2})};
    // Two muzzles and three launches: the third has to start again from the first muzzle.
    for (const float x : {1.0f, 2.0f, 1.0f}) {
        launcher.ReadyToExeAction();
        EXPECT_EQ(launcher.SpawnedPro()->Object().Position().x, x);
    }
}

TEST_F(EnemyActionsTest, AimingEndsItsAbilityOnTimeAlsoWhenTheTargetGoes) {
    auto& aim = AddAction<AbActEnemyDelyAtk>();
    Authored<float>(aim, "DelyTime") = 0.5f;
    enemy.ForceToGetAvaAsTarget(&range.Mecha());
    ability.ExeAbilityFunc();
    aim.ReadyToExeAction();
    range.Run(0.2);
    // The mecha stands to the left of the enemy, so the aim points almost fully along negative x.
    EXPECT_LT(enemy.CurAimVec.x, -0.9f);

    // The target goes at 0.2 s, but the ability must neither end at once nor hang: it still works
    // at 0.65 s and has ended by 0.8 s.
    enemy.CleanMyTargetObj();
    range.Run(0.45);
    EXPECT_TRUE(ability.IsWorking());
    range.Run(0.15);
    EXPECT_FALSE(ability.IsWorking());
}

TEST_F(EnemyActionsTest, ADashSlidesToAStopAndGivesItsOwnerBack) {
    auto& dash = AddDash();
    dash.ReadyToExeAction();
    range.Run(0.2);
    // At 0.2 s the dash is still in its first phase, and its owner may not move by itself.
    EXPECT_FALSE(enemy.CanMove);

    range.Run(0.6);
    // Starting from x = 3, the two stretches add up to 6.93.
    EXPECT_NEAR(enemy.Position().x, 6.93, 0.2); // 2.4 at full speed, 1.53 of sliding
    EXPECT_TRUE(enemy.CanMove);
    // The dash moves the enemy itself, so its agent must be back on the mesh for later walking.
    EXPECT_TRUE(enemy.MyAgent->IsOnMesh());
}

TEST_F(EnemyActionsTest, ADashThatIsBegunTwiceAndThenSuspendedLeavesNoBanAndNoBuff) {
    engine::Pool& buffs = BasicAvatar::BuffPool();
    const size_t buffsBefore = buffs.Spawned().size();
    auto& dash = AddDash();
    dash.ReadyToExeAction();
    range.Run(0.1);
    // The second start falls into the first dash. It must replace the buff and not add another, or
    // one suspension could not clear everything.
    dash.ReadyToExeAction();
    range.Run(0.1);
    EXPECT_EQ(buffs.Spawned().size(), buffsBefore + 1);

    dash.SuspendAction();
    const float stoppedAt = enemy.Position().x;
    range.Run(0.5);
    EXPECT_NEAR(enemy.Position().x, stoppedAt, 0.2); // it is seen up to a step behind
    // A ban on moving that was set twice but lifted once would show here.
    EXPECT_TRUE(enemy.CanMove);
    EXPECT_EQ(buffs.Spawned().size(), buffsBefore);
}

// The way from x = 1 to 3 at speed 10 takes 0.2 s, so a run of 0.1 s stops midway and 0.3 s is
// enough to arrive.
TEST_F(EnemyActionsTest, AStraightMoveArrivesAlsoFromItsTargetAndUndoesOnlyWhatItDid) {
    auto& move = AddAction<AbActMoveToTargetPos>();
    auto& then = AddAction<BasicAbAction>();
    int arrivals = 0;
    then.OnActExeEvent.Connect([&] { arrivals++; });
    move.TranToMove = PointAt({1, 1});
    move.TargetPos = PointAt({3, 1});
    Authored<float>(move, "MoveSpd") = 10;
    Authored<engine::Ref<BasicAbAction>>(move, "ActAfterMoveComplete") = &then;

    // Nothing has run yet, so this suspension has no start to go back to and must leave the point
    // alone.
    move.SuspendAction();
    EXPECT_EQ(move.TranToMove->Position().x, 1);
    move.ReadyToExeAction();
    range.Run(0.1);
    move.SuspendAction();
    // Suspended midway, the move puts its object back where that run began.
    EXPECT_EQ(move.TranToMove->Position().x, 1);

    // The second pass starts with the object already on its target; the follow-up action must
    // still be called, hence 2 arrivals.
    for (const int expected : {1, 2}) {
        move.ReadyToExeAction();
        range.Run(0.3);
        EXPECT_EQ(move.TranToMove->Position().x, 3);
        EXPECT_EQ(arrivals, expected);
    }
}

// After a complete first run of hide, move and show, a second run is checked but only hide is
// executed before all three are suspended. Hide takes back its own change, while move and show
// must not reverse what they did the first time.
TEST_F(EnemyActionsTest, ARunThatIsSuspendedEarlyTakesBackNothingOfTheRunBefore) {
    using Toggle = AbActToggleEneIndieWeapon;
    auto& hide = AddAction<Toggle>();
    Authored<Toggle::FuncOfToggle>(hide, "ToggleFunc") = Toggle::FuncOfToggle::Hide;
    auto& show = AddAction<Toggle>();
    auto& move = AddAction<AbActMoveToTargetPos>();
    move.TranToMove = PointAt({1, 1});
    move.TargetPos = PointAt({3, 1});
    Authored<float>(move, "MoveSpd") = 10;
    const std::vector<BasicAbAction*> actions{&hide, &move, &show};
    for (BasicAbAction* action : actions) action->ReadyToExeAction();
    range.Run(0.3);

    for (BasicAbAction* action : actions) action->CheckExeCondition();
    hide.ReadyToExeAction();
    for (BasicAbAction* action : actions) action->SuspendAction();
    EXPECT_TRUE(enemy.IndieWeaponObj->MainPart->Active());
    // A move that kept its old starting point would have put the object back to x = 1.
    EXPECT_EQ(move.TranToMove->Position().x, 3);
}

TEST_F(EnemyActionsTest, AMoveAlongAWayArrivesThoughItWasPushedAside) {
    auto& move = AddAction<AbActMoveToTargetTransform>();
    move.TargetTran = PointAt({7, 0});
    Authored<bool>(move, "ReopenAgentAfterComplete") = true;
    move.ReadyToExeAction();
    range.Run(0.3);
    // The agent is switched off while the action itself leads the enemy along the way.
    EXPECT_FALSE(enemy.MyAgent->Enabled());

    // Pushed off its line, the enemy must still come within 0.01 of the target and not merely
    // cover the planned distance.
    enemy.Object().SetPosition({4, 1});
    range.Run(3);
    EXPECT_LT(Distance(enemy.Position().XY(), {7, 0}), 0.01f);
    // ReopenAgentAfterComplete is what brings the agent back after arrival.
    EXPECT_TRUE(enemy.MyAgent->Enabled());
}

TEST_F(EnemyActionsTest, AWeaponIsPutBackOnlyByAToggleThatRan) {
    using Toggle = AbActToggleEneIndieWeapon;
    const SceneObject& weapon = *enemy.IndieWeaponObj->MainPart;
    // This toggle is suspended without having run, so it has nothing to put back.
    AddAction<Toggle>().SuspendAction();
    EXPECT_TRUE(weapon.Active());

    auto& hide = AddAction<Toggle>();
    Authored<Toggle::FuncOfToggle>(hide, "ToggleFunc") = Toggle::FuncOfToggle::Hide;
    hide.ReadyToExeAction();
    EXPECT_FALSE(weapon.Active());
    hide.SuspendAction();
    EXPECT_TRUE(weapon.Active());
}

TEST_F(EnemyActionsTest, AnAimLineIsSwitchedOnWarnsAndIsTakenBackStepByStep) {
    BehavAvaIndieWeapon& weapon = *enemy.IndieWeaponObj;
    auto& laser = AddAction<AbActToggleEneAimLaser>();
    auto& warn = AddAction<AbActModifEnemyAimLine>();
    using Look = Effect_AimLaser::StateOfAimLaer;
    Authored<Look>(warn, "AimLaserTargetState") = Look::Warning;
    // Without a prefab for the aim line there is nothing to switch on, and the condition refuses.
    EXPECT_FALSE(laser.CheckExeCondition());

    weapon.AimLaserPrefab = &range.Template("EffectGroup/AimLaser");
    laser.ReadyToExeAction();
    range.Run(0.1);
    ASSERT_TRUE(weapon.MyAimLaserEffect);
    // The animator needs a frame to take up a new state, so one passes before each look.
    const auto look = [&] {
        range.Frames(1);
        return weapon.MyAimLaserEffect->MyAnimator->State().name;
    };
    warn.ReadyToExeAction();
    EXPECT_EQ(look(), "Warning");
    // Suspending the warning leads back to Idle but leaves the line in place; removing it is up to
    // the toggle that made it.
    warn.SuspendAction();
    EXPECT_EQ(look(), "Idle");
    laser.SuspendAction();
    range.Run(0.1);
    EXPECT_FALSE(weapon.MyAimLaserEffect);
}

TEST_F(EnemyActionsTest, AnActionPlaysAStateOfTheBody) {
    auto& play = AddAction<AbActEnemyPlayTargetAnim>();
    Authored<std::string>(play, "BodyTargetStateName") = "ShutDownState";
    play.ReadyToExeAction();
    // The state is looked at after a frame, once the animator has taken it up.
    range.Frames(1);
    EXPECT_EQ(enemy.MyAnim->State().name, "ShutDownState");
}

TEST_F(EnemyActionsTest, ThoseWhomTheRadarHasFoundChangeTheirState) {
    auto& change = AddAction<AbActChangeOwnerSearchedAvaSpecState>();
    using State = BehavAvatar::TagOfSpecState;
    Authored<State>(change, "TargetSpecState") = State::SpecState02;
    enemy.SearchedTargetObjList = {&range.Mecha().Object()};
    // The mecha alone among those found does not satisfy the condition.
    EXPECT_FALSE(change.CheckExeCondition());

    Enemy& ironBall = *range.Room().CallUp(2301, {6, 2});
    enemy.SearchedTargetObjList.push_back(&ironBall.Object());
    change.ReadyToExeAction();
    // The second enemy takes SpecState02, which is asked for by its index 2, though the mecha is
    // still first in the list.
    EXPECT_TRUE(ironBall.CheckSpecificStateByIndex(2));
}

TEST_F(EnemyActionsTest, AnEnemyIsTakenAwayAfterTheWarningAndNobodyIsTold) {
    const engine::SpawnRef mite = range.Room().CallUp(1101, {8, 2});
    auto& despawn = AddAction<AbActDespawnEnemy>();
    despawn.TargetEnemy = mite.Get();
    Authored<float>(despawn, "RecycleDely") = 0.5f;
    Authored<bool>(despawn, "IsRecycleByEnemyEffect") = true;
    // Any call of this event fails the test: the removal has to stay silent.
    despawn.OnReadyToRecycleEnemey.Connect([] { ADD_FAILURE(); });
    despawn.ReadyToExeAction();
    range.Run(0.4);
    EXPECT_EQ(range.Room().CurRoomAliveEnemyList.Count(), 2);

    // The first execution is due at 0.5 s. If this one at 0.4 s restarted the delay, the mite
    // would stay until 0.9 s and still be there at 0.6 s.
    despawn.ReadyToExeAction(); // does not put it off
    range.Run(0.2);
    EXPECT_EQ(range.Room().CurRoomAliveEnemyList.Items(), std::vector{&enemy});
}

TEST_F(EnemyActionsTest, SummonsTakeTheirPointsInTurnAndAreAllTakenAwayAgain) {
    auto& spawn = AddAction<AbActSpawnEnemy>();
    spawn.EnemyPrefab = &range.Template("EnemyGroup/PrefabGroup/Mite");
    spawn.SpawnNum = 3;
    Authored<bool>(spawn, "SummonOnOnePos") = false;
    Authored<std::vector<ObjectRef>>(spawn, "SpanwTransList") = {PointAt({5, 1}), PointAt({7, 1})};
    Authored<std::vector<engine::Ref<AbActSpawnEnemy>>>(ability, "SpawnEnemyActList") = {&spawn};
    ability.ExecuteAssignedMyAct(spawn);

    std::vector<float> places;
    for (const auto& mite : spawn.SpawnedEnemyList) places.push_back(mite->Position().x);
    // Three summons share two points, so the third comes out at the first point again.
    EXPECT_THAT(places, Pointwise(FloatNear(0.01f), {5.0f, 7.0f, 5.0f}));
    // The three summons and the enemy of the fixture make four.
    EXPECT_EQ(range.Room().CurRoomAliveEnemyList.Count(), 4);

    auto& despawn = AddAction<AbActDespawnEnemy>();
    // The despawner takes the whole list of the summoning ability, so no single target is set.
    Authored<engine::Ref<SpawnEnemyUntilNum>>(despawn, "EnemyListSource") = &ability;
    Authored<bool>(despawn, "ByRecycleActionWithDely") = true;
    despawn.ReadyToExeAction();
    // No time has run since the execution, so the summons must leave the room's list at once.
    EXPECT_EQ(range.Room().CurRoomAliveEnemyList.Items(), std::vector{&enemy});
}

TEST_F(EnemyActionsTest, NobodyIsSummonedIntoARoomThatHasClosedSinceTheCheck) {
    auto& spawn = AddAction<AbActSpawnEnemy>();
    spawn.EnemyPrefab = &range.Template("EnemyGroup/PrefabGroup/Mite");
    Authored<ObjectRef>(spawn, "SpawnTrans") = PointAt({5, 1});
    ASSERT_TRUE(spawn.CheckExeCondition());

    // The room closes after the check has passed, so the execution has to ask for permission
    // again. Only the fixture's enemy remains.
    range.Room().SetSpawnNewEnemyPermission(false);
    spawn.ReadyToExeAction();
    EXPECT_EQ(range.Room().CurRoomAliveEnemyList.Count(), 1);
}

} // namespace
