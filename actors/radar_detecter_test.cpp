/*
 * Lets a radar at the origin search among actors along the x axis and collects the distances of
 * each answer. The tests cover whom it picks, its wait for a running level, the pace of repeated
 * searches, and its return from the pool.
 */
#include "actors/radar_detecter.h"

#include "actors/testing/actor_test.h"
#include "engine/collision/queries.h"

namespace {

struct RadarDetecterTest : ActorTest {
    static constexpr uint32_t k_enemies = engine::LayerBits(12);

    RadarDetecter& radar = Template("Actors/Radar").Find<RadarDetecter>()->SpawnInstanceAtPos({});
    std::vector<std::vector<float>> answers;

    RadarDetecterTest() {
        // Placed out of order, so that the sorting shows. The one at 9 lies outside the radius of
        // 5 used below.
        for (float x : {3.0f, 1.0f, 2.0f, 9.0f}) AddActor({.place = {x, 0}});
        radar.UpdateTargetEvent.Connect([this](auto, std::span<const float> distances) {
            answers.emplace_back(distances.begin(), distances.end());
        });
    }
};

TEST_F(RadarDetecterTest, AnswersOnceWithTheNearestThatCanBeSeen) {
    // These three stand nearer than 1, so each of them would head the answer if it were taken.
    AddActor({.place = {0.5f, 0}}).HideCharacter();
    AddActor({.place = {0.6f, 0}}).Death();
    AddActor({.place = {0.7f, 0}, .side = TypeOfClass::Player});
    radar.AssignSearchData({.layers = k_enemies, .radius = 5, .maxTargets = 2});
    radar.StartSearchingTarget();
    EXPECT_TRUE(answers.empty());
    Run(1);
    EXPECT_EQ(answers, (decltype(answers){{1, 2}}));
}

TEST_F(RadarDetecterTest, WaitsWithItsAnswerUntilTheLevelRuns) {
    level->SetGameState(MainLevelScene::GameTotalState::Generating);
    radar.AssignSearchData({.layers = k_enemies, .radius = 5, .breakTime = 0.5f});
    radar.StartSearchingTarget();
    // Time enough for four breaks, yet nothing may be answered while the level is generating.
    Run(2);
    EXPECT_TRUE(answers.empty());
    level->SetGameState(MainLevelScene::GameTotalState::Ongoing);
    while (answers.empty()) Frames(1);
    EXPECT_EQ(answers, (decltype(answers){{1, 2, 3}}));
}

TEST_F(RadarDetecterTest, SearchesFiveTimesASecondAtMostUntilItIsStopped) {
    radar.AssignSearchData({.layers = k_enemies, .radius = 5, .breakTime = 0.01f});
    radar.StartSearchingTarget();
    Run(0.95);
    radar.StopSearchingTarget();
    Run(1);
    // The break is raised to 0.2 seconds, so answers fall shortly after 0, 0.2, 0.4, 0.6 and 0.8,
    // and none in the second after the stop.
    EXPECT_EQ(answers.size(), 5u);
}

TEST_F(RadarDetecterTest, AnswersWhoeverKeepsAskingButNobodyInItsNextLife) {
    radar.AssignSearchData({.layers = k_enemies, .radius = 5});
    // Starts in each frame, which would put the answer off forever if every start renewed the
    // wait.
    for (int frame = 0; frame < 6; frame++, Frames(1)) radar.StartSearchingTarget();
    EXPECT_FALSE(answers.empty());

    radar.StartSearchingTarget();
    radar.DespawnSelf();
    // The same object comes back, so the search started before the despawn would reach the new
    // listener if it had survived.
    ASSERT_EQ(&radar.SpawnInstanceAtPos({}), &radar);
    radar.OnSearchEndExtraEvent.Connect([](RadarDetecter&) { ADD_FAILURE(); });
    Run(1);
}

} // namespace
