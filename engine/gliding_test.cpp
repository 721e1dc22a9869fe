/*
 * Drives a gliding body by hand-made frames to check even motion, an immediate jump and a complete
 * halt.
 */
#include "engine/gliding.h"

#include "engine/collision/body.h"
#include "engine/headless_scene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Gliding, GoesEquallyFarInEachPictureAndJumpsAtOnce) {
    HeadlessScene scene;
    auto& body = scene.Add<Body>();
    body.Object().Add<Gliding>();
    body.SetVelocity({6, 0});
    scene.Frames(3);
    for (int frame = 0; frame < 30; frame++) {
        const float before = body.Position().x;
        scene.Frames(1);
        // 6 units a second over 60 frames are 0.1 a frame.
        EXPECT_NEAR(body.Position().x - before, 0.1f, 1e-4f);
    }
    body.SetPosition({50, 0});
    scene.Frames(1);
    // It still moves right, so it may be past 50 but not short of it.
    EXPECT_GE(body.Position().x, 50);

    body.SetVelocity({});
    // Lets the last way between two steps run out.
    scene.Frames(3);
    const float halt = body.Position().x;
    scene.Frames(30);
    EXPECT_EQ(body.Position().x, halt);
}
