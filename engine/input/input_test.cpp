/*
 * Feeds fingers, buttons and sticks to the Input of a headless world and checks what it answers in
 * the frames that follow. Most answers are read after scene.Frames has run, since Input works
 * through its queues one phase a frame. The later tests also put a Controls asset into the
 * catalogue, so that one name leads to several keys or a stick.
 */
#include "engine/input/input.h"

#include "engine/content/catalogue.h"
#include "engine/headless_scene.h"

#include <gtest/gtest.h>

using namespace engine;

struct Inputs : testing::Test {
    HeadlessScene scene;
    Input& input = scene.world.Get<Input>();

    // A frame in which the finger isn't listed adds nothing, so fewer phases than frames mean that
    // it was gone for a while.
    std::vector<TouchPhase> PhasesOf(int id, int frames) {
        std::vector<TouchPhase> phases;
        while (frames-- > 0) {
            scene.Frames(1);
            for (const Touch& touch : input.Touches())
                if (touch.id == id) phases.push_back(touch.phase);
        }
        return phases;
    }
};

TEST_F(Inputs, AQuickTapIsSeenWholeAndInOrder) {
    using enum TouchPhase;
    input.PressFinger(3, {10, 10});
    input.MoveFinger(3, {11, 10});
    input.MoveFinger(3, {20, 10});
    input.LiftFinger(3);
    input.PressFinger(3, {50, 50});
    // Both moves fall into one Moved, so five calls make four phases; the fifth frame has nothing
    // queued and shows Resting.
    EXPECT_EQ(PhasesOf(3, 5), (std::vector{Began, Moved, Ended, Began, Resting}));
}

TEST_F(Inputs, AFingerWhoseLiftWasLostBeginsAnew) {
    using enum TouchPhase;
    input.PressFinger(3, {10, 10});
    scene.Frames(1);
    input.PressFinger(3, {50, 50});
    // The new press finds the finger still down, so a Cancelled takes a frame of its own before
    // Began.
    EXPECT_EQ(PhasesOf(3, 3), (std::vector{Cancelled, Began, Resting}));
    input.LiftFinger(3);
    scene.Frames(2);
    EXPECT_TRUE(input.Touches().empty());
}

TEST_F(Inputs, WithoutMultiTouchOnlyTheFirstFingerCounts) {
    using enum TouchPhase;
    input.PressFinger(0, {});
    input.PressFinger(1, {});
    scene.Frames(1);
    input.SetMultiTouch(false);
    // The second finger is cancelled at once, with no frame in between.
    EXPECT_EQ(input.Touches()[1].phase, Cancelled);
    input.PressFinger(2, {});
    EXPECT_EQ(PhasesOf(2, 2), std::vector<TouchPhase>{});
    EXPECT_EQ(input.Touches().size(), 1u);
}

TEST_F(Inputs, ButtonsTellPressHoldAndReleaseForAWholeFrame) {
    input.SetButton("Fire1", true);
    // Both changes come before the same frame, so the release has to wait for the second one.
    input.SetButton("Fire1", false);
    scene.Frames(1);
    EXPECT_TRUE(input.IsPressed("Fire1") && input.IsHeld("Fire1"));
    scene.Frames(1);
    EXPECT_TRUE(input.IsReleased("Fire1") && !input.IsHeld("Fire1"));
    scene.Frames(1);
    EXPECT_FALSE(input.IsReleased("Fire1") || input.IsPressed("Fire1"));
    EXPECT_FALSE(input.IsHeld("nothing"));
    EXPECT_EQ(input.Axis("DPadVertical"), 0);
}

TEST_F(Inputs, LosingTheFocusReleasesEverything) {
    input.PressFinger(0, {5, 5});
    input.SetButton("W", true);
    scene.Frames(1);
    input.SetFocus(false);
    EXPECT_EQ(PhasesOf(0, 3), std::vector{TouchPhase::Cancelled});
    EXPECT_FALSE(input.IsHeld("W"));
}

struct NamedInputs : Inputs {
    // The catalogue is shared by all scenes, so this runs once, before the first scene of the
    // suite is made.
    static void SetUpTestSuite() {
        auto controls = std::make_unique<Controls>();
        controls->buttons = {{"Fire1", {"Left Ctrl", "Pad R2"}}};
        controls->axes = {{"Vertical", {"S", "W", "Left", true}}};
        Catalogue::Get().Add(std::move(controls), "Controls");
    }
};

TEST_F(NamedInputs, AnAxisFollowsTwoKeysOrAStick) {
    scene.Frames(1);
    EXPECT_EQ(input.Axis("Vertical"), 0);
    input.SetButton("S", true);
    scene.Frames(1);
    EXPECT_EQ(input.Axis("Vertical"), -1);
    input.SetStick("Left", {0.9f, 0.25f});
    // S is still held, but the stick's y wins over its -1. No frame is needed for a stick to
    // count.
    EXPECT_EQ(input.Axis("Vertical"), 0.25f);
}

TEST_F(NamedInputs, AButtonIsHeldAsLongAsAnyOfItsKeys) {
    input.SetButton("Left Ctrl", true);
    scene.Frames(1);
    EXPECT_TRUE(input.IsPressed("Fire1"));
    input.SetButton("Pad R2", true);
    scene.Frames(1);
    // Another key going down while Fire1 is held is no new press.
    EXPECT_FALSE(input.IsPressed("Fire1"));
    input.SetButton("Left Ctrl", false);
    scene.Frames(1);
    EXPECT_TRUE(input.IsHeld("Fire1"));
    input.SetButton("Pad R2", false);
    scene.Frames(1);
    EXPECT_TRUE(input.IsReleased("Fire1"));
}
