/*
 * Runs scale and move routines on a component's object and checks the halfway value, the end
 * value, the untouched axes and the number of callbacks.
 */
#include "foundation/flow/tween_anim.h"

#include "engine/headless_scene.h"

#include <gtest/gtest.h>

using engine::Ease;

namespace {
class Window : public engine::Component {};
} // namespace

struct TweenRoutine : testing::Test {
    engine::HeadlessScene scene;
    Window& window = scene.Add<Window>();
    int calls = 0;
    std::function<void()> count = [this] { calls++; };
};

TEST_F(TweenRoutine, OpensAWindowWhileTheGameStandsStill) {
    engine::SetTimeScale(0);
    scene.Frames(1);
    window.Object().SetLocalScale({0, 2, 1});
    // The last argument chooses real time; with game time at scale 0 the window would never open.
    window.Start(TweenAnim::DoScaleX(window.Object(), 1, 0.1f, Ease::Linear, count, false));
    scene.Run(0.05);
    EXPECT_NEAR(window.Object().LocalScale().x, 0.5f, 0.001f);
    EXPECT_EQ(calls, 0);
    scene.Run(0.1);
    EXPECT_EQ(window.Object().LocalScale().x, 1);
    EXPECT_EQ(window.Object().LocalScale().y, 2);
    EXPECT_EQ(calls, 1);
}

TEST_F(TweenRoutine, LeavesOtherAxesToOthersAndStopsSilently) {
    scene.Frames(1);
    auto move = window.Start(TweenAnim::DoMoveY(window.Object(), 10, 1, Ease::Linear, count));
    // Set after the move has begun: x and z must keep these values while y is animated.
    window.Object().SetPosition({7, 0, 3});
    scene.Run(0.5);
    EXPECT_EQ(window.Object().Position().x, 7);
    EXPECT_NEAR(window.Object().Position().y, 5, 0.01f);
    EXPECT_EQ(window.Object().Position().z, 3);
    move.Stop();
    scene.Run(1);
    EXPECT_NEAR(window.Object().Position().y, 5, 0.01f);
    EXPECT_EQ(calls, 0);

    // With no duration the routine is through before `Start` returns, so no frame is run here. The
    // target is written directly, since start plus difference could miss 0.1f by rounding.
    window.Start(TweenAnim::DoMove(window.Object(), {1, 0.1f, 3}, 0, Ease::Linear, count));
    EXPECT_EQ(window.Object().Position().y, 0.1f); // exactly
    EXPECT_EQ(calls, 1);
}
