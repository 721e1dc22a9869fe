/*
 * Checks the scale that reaches the engine, in a headless scene with two objects as requesters:
 * competing bullet times, a direct stop amid requests, and calls that must change nothing.
 */
#include "game/flow/level/time_scale.h"

#include "engine/base/log.h"
#include "engine/headless_scene.h"

#include <gtest/gtest.h>

using enum ETypeOfTimeChange;

struct TimeRuns : testing::Test {
    engine::HeadlessScene scene;
    TimeScaleRequests requests;
    engine::SceneObject& a = engine::SceneObject::Create("A");
    engine::SceneObject& b = engine::SceneObject::Create("B");
};

TEST_F(TimeRuns, AsSlowlyAsTheSlowestWants) {
    requests.Place(&a, 0.3f, BulletTime);
    EXPECT_EQ(engine::TimeScale(), 0.3f);
    requests.Place(&b, 0.5f, BulletTime);
    EXPECT_EQ(engine::TimeScale(), 0.3f);
    requests.Place(&a, 0.8f, BulletTime); // changes its mind
    EXPECT_EQ(engine::TimeScale(), 0.5f);
    requests.Withdraw(&b, 0, BulletTime);
    EXPECT_EQ(engine::TimeScale(), 0.8f);
    // Already withdrawn, so this must leave a's 0.8 alone; the next line empties the list and
    // brings back 1.
    requests.Withdraw(&b, 0, BulletTime);
    requests.Withdraw(&a, 0, BulletTime);
    EXPECT_EQ(engine::TimeScale(), 1);
}

TEST_F(TimeRuns, AtFullSpeedAfterAWindowWasOpen) {
    requests.Place(&a, 0.5f, Multip);
    requests.Place(&b, 0.4f, BulletTime);
    // The factor 0.5 times the slowest bullet time 0.4.
    EXPECT_EQ(engine::TimeScale(), 0.2f);

    requests.SetDirectly(0);
    requests.Withdraw(&b, 0, BulletTime);
    EXPECT_EQ(engine::TimeScale(), 0); // the window is still open
    requests.SetDirectly(1);
    EXPECT_EQ(engine::TimeScale(), 1); // whatever is held
    requests.Withdraw(&a, 0.5f, Multip);
    EXPECT_EQ(engine::TimeScale(), 1);
}

TEST_F(TimeRuns, OnWhenARequestMakesNoSense) {
    requests.Withdraw(&a, 0.5f, Multip);
    requests.Place(&a, 0, Multip);
    EXPECT_EQ(engine::TimeScale(), 1);
    // The withdrawal found no 0.5 and returned silently, so the one error comes from placing 0.
    EXPECT_EQ(engine::Log::ErrorCount(), 1);
    engine::Log::Clear();
}
