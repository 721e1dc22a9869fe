/*
 * Tests routines and tasks in a scene that is advanced by Frames and Run. The routines of Walker
 * write frame number and event into its log, so comparing the log checks order and time together.
 * Failures are checked through the engine's log or through exceptions that a co_await throws
 * again.
 */
#include "engine/routine.h"

#include "engine/base/log.h"
#include "engine/headless_scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Walker : Component {
    std::vector<std::string> log;
    RoutineHandle handle;

    void Note(const char* what) { log.push_back(fmt::format("{} {}", FrameNumber(), what)); }

    Routine Inner() {
        Note("inner");
        co_await NextFrame();
        Note("inner done");
    }
    Routine Walk() {
        Note("start");
        co_await Inner();
        co_await Seconds(0.1);
        Note("waited");
    }
    Routine StopMyself() {
        // Lets Start return first, so that handle is assigned before it is used.
        co_await NextFrame();
        handle.Stop();
        Note("finishes its part");
        co_await NextFrame();
        Note("never");
    }
    Routine Steps() {
        while (true) {
            co_await NextStep();
            Note("step");
        }
    }
    Routine Fail() {
        co_await NextFrame();
        throw std::runtime_error("stumbled");
    }
    Routine Nothing() { co_return; }
};

Task<int> Add(int a, int b) {
    co_await Seconds(0.5);
    co_return a + b;
}
Task<> Fails() {
    co_await NextFrame();
    throw std::runtime_error("no road");
}
Task<> Catches(std::string& caught) {
    try {
        // The exception is kept in the state of the task and thrown again here.
        co_await Fails();
    } catch (const std::exception& failure) {
        caught = failure.what();
    }
}

struct Routines : testing::Test {
    HeadlessScene scene;
    Walker& walker = scene.Add<Walker>();
    using Lines = std::vector<std::string>;
};

} // namespace

TEST_F(Routines, RunAtOnceUpToTheirFirstWait) {
    scene.Frames(1);
    const auto handle = walker.Start(walker.Walk());
    EXPECT_EQ(walker.log, (Lines{"1 start", "1 inner"}));
    scene.Frames(10);
    // Seconds(0.1) begins in frame 2 and lasts six frames of 1/60 s, hence 8.
    EXPECT_EQ(walker.log, (Lines{"1 start", "1 inner", "2 inner done", "8 waited"}));
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_FALSE(walker.Start(walker.Nothing()).IsRunning());
}

TEST_F(Routines, EndWithTheActivityOfTheirObjectButNotOfTheirComponent) {
    auto handle = walker.Start(walker.Walk());
    walker.SetEnabled(false);
    scene.Frames(2);
    EXPECT_TRUE(handle.IsRunning());
    walker.Object().SetActive(false);
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_FALSE(walker.Start(walker.Walk()).IsRunning()); // runs nothing
    walker.Object().SetActive(true);
    scene.Run(1);
    // These are start, inner and inner done, which came while only the component was off. The
    // stopped routine never gets to its last line, and the second Start adds none.
    EXPECT_EQ(walker.log.size(), 3u);
}

TEST_F(Routines, MayStopThemselves) {
    walker.handle = walker.Start(walker.StopMyself());
    scene.Frames(5);
    EXPECT_EQ(walker.log, Lines{"1 finishes its part"});
}

TEST_F(Routines, WaitForPhysicsSteps) {
    walker.Start(walker.Steps());
    scene.Frames(3); // steps at 0.02 and 0.04 s, frames every 1/60 s
    // Frame 1 ends at 0.017 s, before any step; frame 2 reaches 0.033 and frame 3 0.05.
    EXPECT_EQ(walker.log, (Lines{"2 step", "3 step"}));
}

TEST_F(Routines, ThatFailAreLoggedAndTheGameGoesOn) {
    auto handle = walker.Start(walker.Fail());
    scene.Frames(2);
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_EQ(Log::Recent().back().text, "stumbled");
    EXPECT_EQ(Log::Recent().back().trace, "in a routine of Walker");
    Log::Clear();
}

TEST_F(Routines, TasksReturnValuesAndFailures) {
    int sum = 0;
    std::string caught;
    // The coroutine reaches its captures through the lambda object, which must therefore outlive
    // it.
    auto both = [&]() -> Task<> {
        auto first = Add(1, 2), second = Add(3, 4);
        sum = co_await first + co_await second; // both ran at the same time
    };
    auto running = both();
    auto catching = Catches(caught);
    // Enough for two waits of 0.5 s side by side, too short for one after the other.
    scene.Run(0.55);
    EXPECT_EQ(sum, 10);
    EXPECT_EQ(caught, "no road");

    // Nobody keeps the task, yet the scheduler runs it on; its failure comes one frame later and
    // is logged with the end of its state.
    Fails();
    EXPECT_EQ(Log::ErrorCount(), 0);
    scene.Frames(1);
    EXPECT_EQ(Log::ErrorCount(), 1);
    Log::Clear();
}

TEST_F(Routines, WaitingForSeveralEndsWithTheFirstFailure) {
    std::string caught;
    auto waiting = [&]() -> Task<> {
        try {
            co_await All(std::vector{Fails(), [&]() -> Task<> { co_await Seconds(9); }()});
        } catch (const std::exception& failure) {
            caught = failure.what();
        }
    };
    auto task = waiting();
    scene.Frames(3);
    EXPECT_EQ(caught, "no road");
}

TEST_F(Routines, WorkersAnswerAtTheStartOfTheNextFrame) {
    std::vector<int64_t> frames;
    auto waiting = [&]() -> Task<> {
        for (int i = 0; i < 3; i++) {
            co_await OnWorker([] {});
            frames.push_back(FrameNumber());
        }
    };
    auto task = waiting();
    scene.Frames(5);
    // Each answer lets the loop hand over the next work, so the numbers rise by one; the first is
    // still the one at which work was handed over.
    EXPECT_EQ(frames, (std::vector<int64_t>{0, 1, 2}));
}
