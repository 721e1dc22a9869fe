/*
 * Loads two scenes in turn and checks that the current script, its index and its name follow the
 * one loaded last.
 */
#include "foundation/objects/scene_base.h"

#include "engine/headless_scene.h"

#include <gtest/gtest.h>

namespace {
class Title : public Kelvane::SceneBase {};
class Level : public Kelvane::SceneBase {};
} // namespace

TEST(SceneBase, KnowsTheSceneThatIsPlayed) {
    engine::HeadlessScene scene;
    scene.world.SetScenes(
        {{"Title", [&] { scene.Add<Title>(); }}, {"Level", [&] { scene.Add<Level>(); }}});
    scene.world.LoadScene(0);
    scene.Frames(1);
    ASSERT_TRUE(Title::GetCurrent<Title>());
    scene.world.LoadScene(1);
    scene.Frames(1);
    // There is a current script, but it is a Level, so the cast to Title gives null.
    EXPECT_FALSE(Title::GetCurrent<Title>());
    const auto* level = Title::GetCurrent<Level>();
    ASSERT_TRUE(level);
    EXPECT_EQ(level->BuildIndex(), 1);
    EXPECT_EQ(level->SceneName(), "Level");
}
