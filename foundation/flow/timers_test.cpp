/*
 * Checks both timers against a scene whose time is advanced by hand. `Timer` must ignore the time
 * scale, while `AdvancedTimer` must follow it, complete once and survive restarts and its own
 * destruction.
 */
#include "foundation/flow/timers.h"

#include "engine/headless_scene.h"

#include <gtest/gtest.h>

using namespace Kelvane;

TEST(Timer, RunsInRealTimeWhileTheGameStandsStill) {
    engine::HeadlessScene scene;
    engine::SetTimeScale(0);
    Timer timer(3, true);
    scene.Run(1);
    EXPECT_EQ(timer.State(), TimerState::Running);
    EXPECT_NEAR(timer.Elapsed(), 1, 0.001f);
    timer.Pause();
    scene.Run(5);
    EXPECT_EQ(timer.State(), TimerState::Pause);
    EXPECT_NEAR(timer.Elapsed(), 1, 0.001f);
    timer.Start();
    scene.Run(4);
    EXPECT_EQ(timer.State(), TimerState::Done);
    EXPECT_EQ(timer.Elapsed(), 3);
    // The copy is paused 4 s after the start and still reports 3; the original goes on unpaused
    // for the next check.
    EXPECT_EQ(Timer(timer).Pause().Elapsed(), 3);
    EXPECT_EQ(timer.SetDuration(10).State(), TimerState::Running);
    EXPECT_EQ(timer.Stop().Elapsed(), 0);
    EXPECT_EQ(timer.Pause().State(), TimerState::Idle);
    EXPECT_EQ(Timer(0, true).State(), TimerState::Done);
}

struct GameTimer : testing::Test {
    engine::HeadlessScene scene;
    int updates = 0;
    int completions = 0;
    std::optional<AdvancedTimer> timer;

    GameTimer() {
        timer.emplace(0.5f, true, [this](auto&) { updates++; }, [this](auto&) { completions++; });
    }
};

TEST_F(GameTimer, EndsOnceAndExactly) {
    // A second loop would add each frame's time twice and complete after about 0.25 s, before the
    // first check.
    timer->Start(); // twice is not twice as fast
    scene.Run(0.4);
    EXPECT_EQ(updates, 24);
    EXPECT_EQ(completions, 0);
    scene.Run(1);
    EXPECT_EQ(completions, 1);
    EXPECT_EQ(timer->Elapsed(), 0.5f);
}

TEST_F(GameTimer, GoesOnAfterAPauseAndNeverDouble) {
    scene.Run(0.2);
    timer->Pause();
    scene.Run(1);
    // Two starts in one frame leave two loops waiting, and the older one must end. A single loop
    // reaches 0.2 + 0.25 = 0.45 s, still short of 0.5, where two would have finished.
    timer->Start().Pause().Start();
    scene.Run(0.25);
    EXPECT_EQ(timer->State(), TimerState::Running);
    scene.Run(0.1);
    EXPECT_EQ(completions, 1);
}

TEST_F(GameTimer, StandsWithTheGameAndMayGoAtAnyTime) {
    engine::SetTimeScale(0);
    scene.Run(2);
    EXPECT_EQ(timer->Elapsed(), 0);
    // A loop is still waiting for its next frame here and has to find its reference empty.
    timer.reset();
    scene.Run(2);
    EXPECT_EQ(completions, 0);
}
