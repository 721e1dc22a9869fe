/*
 * Runs the effects on a lone sprite in a headless scene, lets time pass and reads back its shading
 * and colour.
 */
#include "actors/sprite_custom_render.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/headless_scene.h"

#include <gtest/gtest.h>

namespace {

struct SpriteCustomRenderTest : testing::Test, engine::HeadlessScene {
    using HeadlessScene::Run;

    engine::SpriteRenderer& sprite = Add<engine::SpriteRenderer>();
    SpriteCustomRender& render = sprite.Object().Add<SpriteCustomRender>();

    // A flash without a curve starts at 0.9, just above this bound.
    bool IsFlashing() const { return sprite.Shading().TurnAmount > 0.8f; }
};

TEST_F(SpriteCustomRenderTest, HitsInQuickSuccessionFlashOnlyNowAndThen) {
    // The hits fall at 0, 0.2 and 0.35 seconds. The second comes within the 0.3 seconds of the
    // first and is refused, when the first flash is already over.
    const std::pair<double, bool> pauseAndFlash[] = {{0, true}, {0.2, false}, {0.15, true}};
    for (auto [pause, flashes] : pauseAndFlash) {
        Run(pause);
        render.Z_StartFlashColorByHitted();
        EXPECT_EQ(IsFlashing(), flashes);
    }
    Run(0.15);
    EXPECT_EQ(sprite.Shading().TurnAmount, 0);
    EXPECT_FALSE(render.Enabled());
}

TEST_F(SpriteCustomRenderTest, SpriteThatIsSwitchedOffInAFlashComesBackPlain) {
    render.Z_StartKeepPureColorFlashing({1, 0, 0, 1});
    // The second flash began at about 0.2 and is half way through.
    Run(0.25);
    EXPECT_TRUE(IsFlashing());
    sprite.Object().SetActive(false);
    sprite.Object().SetActive(true);
    // A kept colour that outlived the switching off would start to flash again in these frames.
    for (int frame = 0; frame < 20; frame++, Frames(1)) EXPECT_EQ(sprite.Shading().TurnAmount, 0);
}

TEST_F(SpriteCustomRenderTest, ShutdownTintsItAndLeavesItsFadingAlone) {
    sprite.SetColor({1, 1, 1, 0.5f});
    render.Z_StartContinueShutDownFlash();
    // Long enough to swing to the second colour, which has no red.
    Run(0.12);
    EXPECT_LT(sprite.Color().r, 0.1f);
    render.Z_StopShutDownFlash();
    Run(0.12);
    EXPECT_EQ(sprite.Color(), (engine::Color{1, 1, 1, 0.5f}));
}

} // namespace
