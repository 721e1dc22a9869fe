/*
 * Plays a run through two fights, one won and one left, and checks the main camera's light on the
 * scenery before, during and after them.
 */
#include "dungeon/testing/played_run.h"
#include "engine/drawing/camera.h"
#include "game/stage/camera_manager.h"

#include <gtest/gtest.h>

struct SceneryLightTest : PlayedRun, testing::Test {
    using PlayedRun::Run;

    static void ExpectDimmed(bool isDimmed) {
        const engine::Camera& camera = CameraManager::Instance()->MainCamera();
        for (const auto scenery : {engine::Scenery::Wall, engine::Scenery::Furniture})
            EXPECT_EQ(camera.LightOn(scenery) != engine::k_white, isDimmed);
        EXPECT_EQ(camera.LightOn(engine::Scenery::None), engine::k_white);
    }
};

TEST_F(SceneryLightTest, WallsAndFurnitureGiveWayUntilTheFightIsWonOrTheRunLeft) {
    ExpectDimmed(false);
    GoOn();
    Run(0.5);
    ExpectDimmed(true);
    WinTheFight();
    // Longer than the default fade of 0.4 seconds; halfway through it the light would not yet
    // equal white.
    Run(0.5);
    ExpectDimmed(false);

    GoOn();
    Run(0.5);
    ExpectDimmed(true);
    Leave();
    ExpectDimmed(false);
}
