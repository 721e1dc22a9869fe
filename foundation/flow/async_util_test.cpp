/*
 * Delayed actions, next-frame actions and task batches are run on a headless scene whose clock the
 * tests move by hand. The closures that `Do` builds append their names to the shared `done` list,
 * so one comparison shows what ran and in which order.
 */
#include "foundation/flow/async_util.h"

#include "engine/headless_scene.h"

#include <gmock/gmock.h>

namespace AsyncUtil = Kelvane::AsyncUtil;
using testing::ElementsAre;

struct DelayedAction : testing::Test {
    engine::HeadlessScene scene;
    std::vector<std::string> done;
    auto Do(std::string what) {
        return [this, what] { done.push_back(what); };
    }
};

TEST_F(DelayedAction, CountsGameTimeOrRealTime) {
    AsyncUtil::Invoke(0, Do("at once"));
    EXPECT_THAT(done, ElementsAre("at once"));
    AsyncUtil::Invoke(1, Do("game"));
    AsyncUtil::Invoke(1, Do("real"), true);
    // The scale drops to 0 before any time has passed, so the game-time action still has its full
    // second to wait at the end.
    engine::SetTimeScale(0);
    scene.Run(0.9);
    EXPECT_THAT(done, ElementsAre("at once"));
    scene.Run(2);
    EXPECT_THAT(done, ElementsAre("at once", "real"));
    engine::SetTimeScale(1);
    scene.Run(1.1);
    EXPECT_THAT(done, ElementsAre("at once", "real", "game"));
}

TEST_F(DelayedAction, EndsWithItsOwnerOnly) {
    auto& owner = engine::SceneObject::Create("Owner");
    // Due at 0.5 s but the owner goes at 0.2 s; its twin without an owner shows that nothing else
    // is cancelled.
    AsyncUtil::Invoke(0.5f, Do("later, owned"), false, &owner);
    AsyncUtil::Invoke(0.5f, Do("later"));
    scene.Run(0.2);
    owner.Destroy();
    scene.Run(1);
    EXPECT_THAT(done, ElementsAre("later"));
}

TEST_F(DelayedAction, FollowsTheTasksOfABatch) {
    engine::TaskSource<int> first, second;
    Kelvane::BatchTask<int> batch;
    batch.Add(first.GetTask());
    batch.AddAndContinueWith(second.GetTask(), [&](int result) { Do(std::to_string(result))(); });
    const auto all = batch.WhenAll();
    // Finishing in reverse order shows that a continuation runs with its own task and doesn't wait
    // for the batch.
    second.Finish(7);
    scene.Frames(2);
    EXPECT_THAT(done, ElementsAre("7"));
    EXPECT_FALSE(all.IsDone());
    first.Finish(3);
    scene.Frames(2);
    EXPECT_TRUE(all.IsDone());
}

TEST_F(DelayedAction, OfTheNextFrameKeepTheirOrder) {
    AsyncUtil::InvokeNextFrame(Do("first"));
    AsyncUtil::InvokeNextFrame(Do("second"));
    EXPECT_TRUE(done.empty());
    scene.Frames(1);
    EXPECT_THAT(done, ElementsAre("first", "second"));
}
