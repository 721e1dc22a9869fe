/*
 * Plays jumps, ring searches, warps, following and marker placement with a real enemy in a room.
 * The fixture calls up one enemy and stops its own behaviour; each test then adds actions to it,
 * sets their authored fields by name, executes them and lets game time pass with Run. The checks
 * look at places, parents and colliders afterwards, and random choices are checked against the
 * bounds their settings allow.
 */
#include "actions/movement/air_moves.h"
#include "actions/movement/keep_follow.h"
#include "actions/movement/select_pos.h"
#include "enemies/testing/enemy_stage.h"
#include "engine/content/catalogue.h"
#include "engine/tween/curve.h"
#include "game/testing/walls.h"

#include <gtest/gtest.h>

namespace {

using engine::Authored;
using engine::SceneObject;
using engine::Vec3;
using ObjectRef = engine::Ref<SceneObject>;

// A Mite that does nothing but what the test tells it.
struct MovesTest : EnemyTest {
    Enemy& enemy = CallUp(k_mite, {8, 0});
    // A child of the enemy, so it starts at the enemy's place, x 8. The line-up test at the end
    // depends on that number.
    SceneObject& marker = SceneObject::Create("Marker", &enemy.Object());

    MovesTest() { enemy.StopWorking(); }

    template <class Action> Action& AddAction() {
        // The action is initialised with the enemy's first ability but is not put into that
        // ability's list.
        Action& action = Add<Action>(&enemy.Object());
        action.TotalInitAbAction(*enemy.AbilityAt(0));
        return action;
    }
    template <class Action> Action& AddRingSearch(float inner, float outer) {
        Action& search = AddAction<Action>();
        Authored<float>(search, "InnerCircleRadius") = inner;
        // The string has to match the member's name letter for letter, odd spelling included.
        Authored<float>(search, "OutterCircleRadius") = outer;
        return search;
    }
    AbActJumpMove& AddJumpToMarker(float seconds) {
        auto& jump = AddAction<AbActJumpMove>();
        using Selector = AbActJumpMove::END_POS_SELECTOR;
        Authored<Selector>(jump, "EndPosSelector") = Selector::ASSIGN_POS;
        Authored<ObjectRef>(jump, "EndPosAssignTran") = &marker;
        Authored<float>(jump, "FixedTime") = seconds;
        Authored<engine::Ref<const engine::Curve>>(jump, "VertHeightCurve") =
            &engine::Catalogue::Get().Load<engine::Curve>("EnemyGroup/Cyber/Leap");
        Authored<std::vector<ObjectRef>>(jump, "NeedYOffsetList") = {enemy.BodyPart};
        // Were it still a child of the enemy, the goal would move along with the jump.
        marker.SetParent(nullptr);
        return jump;
    }
};

TEST_F(MovesTest, AJumpThatIsAimedAnewInTheAirStillComesDown) {
    AbActJumpMove& jump = AddJumpToMarker(1);
    marker.SetPosition({0, 5});
    jump.ReadyToExeAction();
    // Half of the one-second jump, when the body should be well above the ground and the collider
    // off.
    Run(0.5);
    EXPECT_GT(enemy.BodyPart->LocalPosition().y, 1.5f);
    EXPECT_FALSE(enemy.LogicCollider->Active());

    marker.SetPosition({-4, -4});
    jump.ReadyToExeAction();
    // Long enough for a whole second jump of one second, with 0.05 to spare.
    Run(1.05);
    EXPECT_EQ(enemy.Position(), Vec3(-4, -4));
    // Would fail if the second jump took the height reached in the air for the body's resting
    // height.
    EXPECT_EQ(enemy.BodyPart->LocalPosition(), Vec3());
    EXPECT_TRUE(enemy.LogicCollider->Active());
}

TEST_F(MovesTest, AJumpWithoutTimeLandsAtOnce_AndNoneEndsOffTheFloor) {
    AbActJumpMove& jump = AddJumpToMarker(0);
    marker.SetPosition({3, 3});
    jump.ReadyToExeAction();
    // No Run comes before this check: with a time of 0 the landing has to happen within the call.
    EXPECT_EQ(enemy.Position(), Vec3(3, 3));

    Authored<float>(jump, "FixedTime") = 1;
    // Far beyond the room, whose edge lies at y 20.
    marker.SetPosition({3, 80});
    jump.ReadyToExeAction();
    Run(0.6);
    // Interrupted after 0.6 of the second, a jump towards that goal must still leave the enemy on
    // the floor, at its last place.
    jump.SuspendAction();
    EXPECT_EQ(enemy.Position(), Vec3(3, 3));
    EXPECT_TRUE(enemy.MyAgent->IsOnMesh());
}

TEST_F(MovesTest, WhoDiesInTheAirComesDownButCannotBeHit) {
    AbActJumpMove& jump = AddJumpToMarker(1);
    // Unlike in the other jump tests, the jump is listed in the ability, which is begun before the
    // enemy dies in the air.
    enemy.MyAbilityList[0]->EnemyAbActionList.emplace_back(&jump);
    enemy.AbilityAt(0)->ReadyToExeAbility();
    jump.ReadyToExeAction();
    Run(0.3);
    enemy.Suicide();
    EXPECT_EQ(enemy.BodyPart->LocalPosition().y, 0);
    // A normal landing switches the collider back on, as the first test expects. After a death it
    // has to stay off, and the agent with it.
    EXPECT_FALSE(enemy.LogicCollider->Active() || enemy.MyAgent->ActiveAndEnabled());
}

TEST_F(MovesTest, TheRingSearchKeepsToFreeFloorAroundThePlayer) {
    player.AssignNewPosition({0, 18}); // two from the edge
    // With an outer radius of 5 around y 18, the ring reaches past the edge at y 20. Together with
    // the wall this makes part of the ring unusable, so the search has to reject places.
    AddWall({-4, 16}, {4, 8});

    auto& select = AddRingSearch<AbActEnemySelectPos>(3, 5);
    Authored<ObjectRef>(select, "EffectTran") = &marker;
    auto& warp = AddRingSearch<AbActEnemyWarp>(3, 5);
    select.ReadyToExeAction();
    for (int i = 0; i < 40; i++) {
        select.ReadyToExeAction();
        warp.ReadyToExeAction();
        // The ring runs from 3 to 5, which is 4 give or take 1.
        EXPECT_NEAR(Distance(marker.Position(), player.Position()), 4, 1.01f);
        // The warp may stray 5 to the side of a ray of length 5: the root of 50 is about 7.07.
        EXPECT_LT(Distance(enemy.Position(), player.Position()), 7.1f);
        for (const Vec3 place : {marker.Position(), enemy.Position()})
            EXPECT_TRUE(room.IsRoomPosAvailable(place, 0.3f)) << place.x << ", " << place.y;
    }
}

TEST_F(MovesTest, AMarkerMayHoldWhileThePlayerIsNear_AndGoesHomeWithItsOwner) {
    auto& select = AddRingSearch<AbActEnemySelectPos>(1, 2);
    Authored<ObjectRef>(select, "EffectTran") = &marker;
    Authored<bool>(select, "ReCalcUntilLastPosIllegal") = true;
    Authored<float>(select, "ReCheckRange") = 3;
    select.ReadyToExeAction();
    const Vec3 first = marker.Position();
    // Moves the owner away, to show that the detached marker does not go with it.
    enemy.PlaceMeAtAPos({12, 0});
    select.ReadyToExeAction();
    // The first place is at most 2 from the player, within the ReCheckRange of 3, so the marker
    // holds.
    EXPECT_EQ(marker.Position(), first);

    player.AssignNewPosition({-10, 0});
    select.ReadyToExeAction();
    // Now the old place is too far off. A new one lies at most 2 from x -10, so its x is at most
    // -8.
    EXPECT_LT(marker.Position().x, -7.9f);

    enemy.RecycleByRecycleAction();
    EXPECT_TRUE(marker.IsBelow(enemy.Object()));
}

TEST_F(MovesTest, ACopyOfTheMarkerGoesAtAFailureAndWithItsOwner) {
    // Equal radii put the place exactly 2 from the player, which is how the count below recognises
    // a copy.
    auto& select = AddRingSearch<AbActEnemySelectPos>(2, 2);
    Authored<ObjectRef>(select, "EffectTran") = enemy.VEffectTrans_Top;
    Authored<bool>(select, "NeedSpawnTran") = Authored<bool>(select, "RecycleTranWhenFinish") =
        true;
    const auto copies = [&] {
        return std::ranges::count_if(EffectPool().Spawned(), [&](const SceneObject* effect) {
            return effect->Name().starts_with("Top") &&
                   std::abs(Distance(effect->Position(), player.Position()) - 2) < 0.01f;
        });
    };
    select.ReadyToExeAction();
    EXPECT_EQ(copies(), 1);
    // The original must stay with its owner when a copy is used.
    EXPECT_TRUE(enemy.VEffectTrans_Top->IsBelow(enemy.Object()));
    select.FailureAction();
    EXPECT_EQ(copies(), 0);

    // The second round ends by recycling the enemy instead of a failure, which has to remove the
    // copy too.
    select.ReadyToExeAction();
    enemy.RecycleByRecycleAction();
    EXPECT_EQ(copies(), 0);
}

TEST_F(MovesTest, AJumpEndsOnOrNearThePlayer_ButNeverInAWall) {
    using enum AbActJumpMove::END_POS_SELECTOR;
    AddWall({-10.8f, 0}, {1, 6});
    // In the open the jump may land right on the player. Beside the wall it has to give way, by at
    // least 0.4 but not beyond the upper bound.
    const struct {
        AbActJumpMove::END_POS_SELECTOR selector;
        Vec3 player;
        float least, most; // away from him
    } cases[] = {{PLAYER_POS, {2, 5}, 0, 0.01f},
                 {PLAYER_POS, {-10, 0}, 0.4f, 3},
                 {NEAR_PLAYER, {-10, 0}, 0.4f, 3.5f}};

    AbActJumpMove& jump = AddJumpToMarker(0);
    Authored<float>(jump, "NearPlayRadius") = 3;
    Authored<float>(jump, "SelfColliderRadius") = 0.8f;
    for (const auto& [selector, place, least, most] : cases) {
        Authored<AbActJumpMove::END_POS_SELECTOR>(jump, "EndPosSelector") = selector;
        player.AssignNewPosition(place);
        jump.ReadyToExeAction();
        EXPECT_GE(Distance(enemy.Position(), place), least);
        EXPECT_LE(Distance(enemy.Position(), place), most);
        // Probes with slightly less than the SelfColliderRadius of 0.8, which leaves a small
        // tolerance.
        EXPECT_TRUE(room.IsRoomPosAvailable(enemy.Position(), 0.75f));
    }
}

TEST_F(MovesTest, AFollowerComesCloserWhileItsLineOfFireIsBlocked) {
    auto& follow = AddAction<AbActEnemyKeepFollowTarget>();
    Authored<bool>(follow, "IfNeedChaseToAimTarget") = true;
    Authored<float>(follow, "MaxDisBeforeFail") = 20;
    enemy.StopDistance = 6;
    enemy.ForceToGetAvaAsTarget(&player);
    const auto distanceAfterFollowing = [&] {
        enemy.PlaceMeAtAPos({9, 0});
        enemy.CurAimVec = {-1, 0};
        follow.ReadyToExeAction();
        // Shorter than the default KeepFollowTime of 5, so the follow is still running when it is
        // made to fail.
        Run(4);
        follow.FailureAction();
        return Distance(enemy.Position(), player.Position());
    };
    // With a clear line the enemy halts at its own StopDistance of 6.
    EXPECT_NEAR(distanceAfterFollowing(), 6, 0.6f);
    AddWall({2.5f, 0}, {0.2f, 4});
    // Behind the wall the stop distance falls to the default 1.5, so it must come clearly nearer
    // than before.
    EXPECT_LT(distanceAfterFollowing(), 4);
}

TEST_F(MovesTest, AMarkerIsLinedUpWithThePlayerOrPutIntoARectangle) {
    auto& lineUp = AddAction<AbActSelectPosInCoordinate>();
    using Coordinate = AbActSelectPosInCoordinate::EFFECT_COORDINATE;
    Authored<Coordinate>(lineUp, "EffectCoordinate") = Coordinate::VER;
    Authored<float>(lineUp, "SelectRange") = 1;
    lineUp.EffectTran = &marker;
    player.AssignNewPosition({-3, 6});
    lineUp.ReadyToExeAction();
    // VER changes y alone, so x has to stay exactly what it was.
    EXPECT_EQ(marker.Position().x, 8);
    EXPECT_NEAR(marker.Position().y, 6, 1);

    auto& scatter = AddAction<AbActSelectPosInRange>();
    scatter.EffectTran = &marker;
    scatter.TopLeftPos = {20, -2};
    scatter.BottomRightPos = {22, -6};
    scatter.ReadyToExeAction();
    // Centre and half width of the rectangle: x from 20 to 22, and below it y from -6 to -2.
    EXPECT_NEAR(marker.Position().x, 21, 1);
    EXPECT_NEAR(marker.Position().y, -4, 2);
}

} // namespace
