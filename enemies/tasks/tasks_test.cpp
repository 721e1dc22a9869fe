/*
 * Runs single behaviour tree tasks on a live enemy and checks whether and when they succeed.
 * CallUpWith puts the task under test into a small tree and spawns an enemy that runs it; the tree
 * sets its variable Done after a success, and TakeSuccess reads and clears it. So a test calls up
 * the enemy, lets time pass with Run or Frames, then takes the flag. As the flag stays set until
 * it is taken, one look covers the whole time since the last one.
 */
#include "enemies/testing/enemy_stage.h"
#include "engine/behaviour/behaviour_tree.h"
#include "engine/behaviour/tree_file.h"

#include <nlohmann/json.hpp>

namespace {

using engine::Json;

struct Trees {
    std::vector<std::unique_ptr<engine::TreeFile>> files; // they outlive those who run them
};

// Trees comes first among the bases and is therefore destroyed last: the stage with its enemies is
// gone before the files that their trees point to.
struct EnemyTasks : Trees, EnemyTest {
    // A Mechanic (shield 20, structure 40) whose tree runs one task again and again, and notes
    // when it has succeeded.
    Enemy& CallUpWith(const char* task, engine::Vec2 place) {
        // Sequence reaches its second child when the first has succeeded, so a failing task leaves
        // Done alone. The null keeps the place for the task.
        Json tree = Json::parse(R"({
            "variables": { "SearchedObjList": "SharedObjectList",
                           "SearchedObjDisList": "SharedFloatList", "Done": "SharedBool",
                           "Top": "SharedObject", "Bottom": "SharedObject" },
            "root": { "is": "Sequence",
                      "children": [null, { "is": "BtChangeTargetBool", "TargetBool": "Done",
                                           "ChangeIntoFixedValue": true, "TargetValue": true }] } })");
        tree["root"]["children"][0] = Json::parse(task);
        files.push_back(std::make_unique<engine::TreeFile>(tree));

        // The tree is set on a template made for this call, before the spawn, so the enemy starts
        // with it and the authored Mechanic keeps its own.
        auto& kind = engine::Instantiate(Template("EnemyGroup/PrefabGroup/Mechanic"),
                                         &engine::SceneObject::Templates());
        kind.Find<engine::BehaviourTree>()->SetTree(files.back().get());
        return SetToWork(level->SpawnEnemy(kind, place));
    }

    // Clears the flag while reading it; otherwise a later check would see an old success again.
    static bool TakeSuccess(const Enemy& enemy) {
        return std::exchange(*enemy.MyBT->Variable<bool>("Done"), false);
    }
};

TEST_F(EnemyTasks, TheCounterSucceedsAtEveryThirdQuestion) {
    const Enemy& enemy =
        CallUpWith(R"({ "is": "BtCdtByTaskContinTimes", "ContinuousTriggerTimes": 3 })", {40, 0});
    // Successes from the time of getting ready are thrown away. From here it doesn't matter where
    // the count stands: 30 questions in a row hold 30 / 3 = 10 third ones.
    Run(1);
    TakeSuccess(enemy);

    int successes = 0;
    for (int frame = 0; frame < 30; frame++) {
        Frames(1);
        successes += TakeSuccess(enemy);
    }
    EXPECT_EQ(successes, 10);
}

TEST_F(EnemyTasks, AShareOfThePointsIsOneOfShieldAndStructureTogether) {
    Enemy& enemy = CallUpWith(R"({ "is": "BtCdtCheckHP", "OperateType": "Less",
                                   "TargetValue": 0.5, "IsTargetPercentValue": true })",
                              {40, 0});
    Hit(enemy, 10, TypeOfDmgOrHeal::OnlyStruct);
    Run(1);
    EXPECT_FALSE(TakeSuccess(enemy));

    Hit(enemy, 1, TypeOfDmgOrHeal::OnlyStruct);
    Run(0.5);
    EXPECT_TRUE(TakeSuccess(enemy));
}

TEST_F(EnemyTasks, AnAllSequenceGoesOnAfterAFailureAndAnswersAsItsLastChild) {
    const Enemy& enemy = CallUpWith(
        R"({ "is": "AllSequence", "children": ["BtActDecideBossStage", "BtActBossMoveToRoomPos", "BtCdtCanSummonAm"] })",
        {40, 0});
    Frames(1);
    EXPECT_TRUE(TakeSuccess(enemy));
}

TEST_F(EnemyTasks, ItMayAttackWhoStandsAtExactlyItsRange) {
    Enemy& enemy = CallUpWith(R"({ "is": "BtCdtCheckBaseCdt", "IfUseEnemyNormalAtkDis": false,
                                   "AssignedTriggerDis": 6, "NeedCanRayToTarget": false })",
                              {6, 0});
    // The target is handed over, so no search has to come first. The player stands at 0 and the
    // enemy at 6, which makes the distance equal to AssignedTriggerDis.
    enemy.ForceToGetAvaAsTarget(&player);
    Frames(1);
    EXPECT_TRUE(TakeSuccess(enemy));
}

TEST_F(EnemyTasks, ARandomPlaceIsNeverTheLastOneAgain) {
    const Enemy& enemy = CallUpWith(R"({ "is": "Sequence", "children": [
        { "is": "BtActRandomSelectTrans", "StandByTransList": "SearchedObjList", "MoveTask": "Walk" },
        { "is": "BtActMoveToTarget", "name": "Walk", "TargetDecideType": "BeAssignedByOutside",
          "ChasePurpose": "ForReachAssignedDis" } ] })",
                                    {40, 0});
    // The places lie 6 apart. Walking to the other one moves the enemy by about 6, choosing the
    // same one again by about 0, and the limit of 3 below tells these apart.
    for (const float x : {37.0f, 43.0f}) {
        auto& place = engine::SceneObject::Create("Place");
        place.SetPosition({x, 0});
        enemy.SearchedObjList()->emplace_back(&place);
    }

    // With 0 as the start, the first walk passes at either place, since 37 and 43 are both farther
    // than 3 from it.
    float last = 0;
    for (int walks = 0; walks < 6; walks++) {
        RunUntil([&] { return *enemy.MyBT->Variable<bool>("Done"); }, 5);
        ASSERT_TRUE(TakeSuccess(enemy));
        const float x = enemy.Position().x;
        EXPECT_GT(std::abs(x - std::exchange(last, x)), 3);
    }
}

TEST_F(EnemyTasks, TheTrackerSlidesAlongOneAxisUntilItIsLevelWithThePlayer) {
    const Enemy& enemy = CallUpWith(
        R"({ "is": "BtActTrackPlayerInCoordinate", "TrackCoordinate": "Y", "TrackSpeed": 4 })",
        {40, 8});
    // At speed 4 the 8 units down to the player take 2 s: after 1.5 s there are 2 left, after 2.5
    // s it has arrived.
    Run(1.5);
    EXPECT_FALSE(TakeSuccess(enemy));
    Run(1);
    EXPECT_TRUE(TakeSuccess(enemy));
    EXPECT_NEAR(enemy.Position().x, 40, 0.01);
    EXPECT_NEAR(enemy.Position().y, 0, 0.11);
}

TEST_F(EnemyTasks, TheTrackerStopsAtItsBound) {
    const Enemy& enemy = CallUpWith(
        R"({ "is": "BtActTrackPlayerInCoordinate", "TrackCoordinate": "Y", "TrackSpeed": 4,
             "MoveInRange": true, "LeftTopPos": "Top", "RightBottomPos": "Bottom" })",
        {40, 8});
    for (const auto [name, y] : {std::pair{"Top", 10.f}, {"Bottom", 5.f}}) {
        auto& corner = engine::SceneObject::Create(name);
        corner.SetPosition({40, y});
        *enemy.MyBT->Variable<engine::SpawnRef<engine::SceneObject>>(name) = &corner;
    }
    // 2 s would be enough for the 8 units down to the player's height, so an enemy that still
    // stands at 5 was held by Bottom.
    Run(2);
    EXPECT_NEAR(enemy.Position().y, 5, 0.01);
}

TEST_F(EnemyTasks, ASearchFailsWhenAnotherTakesItsRadar) {
    // Invert turns the failure of the first search into a success; if that search found the
    // player, its branch would fail instead.
    const Enemy& enemy = CallUpWith(R"({ "is": "Parallel", "children": [
        { "is": "Invert", "children": ["BtActRadarSearchTargetObj"] },
        "BtActRadarSearchTargetObj"] })",
                                    {5, 0});
    Frames(3);
    EXPECT_TRUE(TakeSuccess(enemy));
}

TEST_F(EnemyTasks, AWatchedSearchKeepsLookingWhileSomethingElseRuns) {
    const Enemy& enemy = CallUpWith(R"({ "is": "Selector", "children": [
        { "is": "Sequence", "watch": "Later", "children": ["BtCdtIfCanSearchTarget"] },
        { "is": "Wait", "seconds": 99 }] })",
                                    {40, 0});
    // The player is 40 away and not found, so Selector falls through to Wait. Its 99 s outlast the
    // test, and a later success has to come from the watched Sequence.
    Run(1);
    EXPECT_FALSE(TakeSuccess(enemy));

    player.AssignNewPosition({35, 0});
    Run(0.3);
    EXPECT_TRUE(TakeSuccess(enemy));
    EXPECT_EQ(enemy.TargetAvatar.Get(), &player);
}

TEST_F(EnemyTasks, ASearchThatWasBrokenOffStillFindsThePlayerLater) {
    Enemy& enemy = CallUpWith(R"({ "is": "BtActRadarSearchTargetObj" })", {40, 0});
    Run(1);
    // Breaks the search off 14 times and lets it run 1 to 14 frames in between, so that the breaks
    // fall on different moments of a search.
    for (int frames = 1; frames < 15; frames++) {
        enemy.MyBT->SetEnabled(false);
        Frames(1);
        enemy.MyBT->SetEnabled(true);
        Frames(frames);
    }
    EXPECT_FALSE(TakeSuccess(enemy));

    player.AssignNewPosition({35, 0});
    Run(0.5);
    EXPECT_TRUE(TakeSuccess(enemy));
}

} // namespace
