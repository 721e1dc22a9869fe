/*
 * Tests the stage from outside: each test puts components into a headless scene, lets frames pass
 * where time matters, and compares the corners of the quads that reach the draw passes. One
 * picture, one unit wide and half a unit high, serves nearly all of them, so the expected places
 * can be worked out by hand.
 */
#include "engine/drawing/camera.h"
#include "engine/drawing/draw_passes.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/drawing/ribbons.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/headless_scene.h"
#include "engine/input/input.h"
#include "engine/pool.h"
#include "engine/testing/authored.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using testing::ElementsAre;

namespace {

struct StageTest : testing::Test {
    HeadlessScene scene;
    Camera& camera = scene.Add<Camera>();
    // 96 by 48 pixels; it stands on the middle of its lower edge.
    Picture block{
        R"(<svg viewBox="-48 -48 96 48"><rect x="-48" y="-48" width="96" height="48"/></svg>)",
        {.isBaked = false}};

    // A camera that clears with a colour adds a quad for its background, which would be counted
    // among the corners.
    StageTest() { camera.SetClearMode(ClearMode::Nothing); }

    SpriteRenderer& AddSprite(Vec2 place, int order = 0) {
        auto& sprite = scene.Add<SpriteRenderer>();
        sprite.SetPicture(&block);
        sprite.SetOrder(order);
        sprite.Object().SetPosition(place);
        return sprite;
    }

    // The corners of all quads that the camera shows, four for each.
    std::vector<Vec2> Shown() {
        scene.world.Draw();
        const auto passes = scene.world.Get<DrawPasses>().Take();
        std::vector<Vec2> corners;
        for (const DrawPass& pass : passes)
            for (const auto& vertex : pass.list->Vertices()) corners.push_back(vertex.position);
        return corners;
    }
    // Where their lower left corners lie.
    std::vector<float> Columns() {
        std::vector<float> columns;
        const auto corners = Shown();
        // The first of each four is the lower left one only while the sprite is neither mirrored
        // nor turned. A sprite at 0.5 is one unit wide and so gives column 0.
        for (size_t i = 0; i < corners.size(); i += 4) columns.push_back(corners[i].x);
        return columns;
    }
};

} // namespace

// The sprite of order -2 comes first, then the two of order 3 as they arrived; the disabled one is
// missing.
TEST_F(StageTest, HigherOrderNumbersLieAboveAndEqualOnesStayAsTheyCame) {
    SpriteRenderer& first = AddSprite({0.5f, 0}, 3);
    AddSprite({1.5f, 0}, -2);
    AddSprite({2.5f, 0}, 3);
    AddSprite({3.5f, 0}, 1).SetEnabled(false);
    EXPECT_THAT(Columns(), ElementsAre(1, 0, 2));
    // The sort key is made anew at each draw, so a new order counts without entering the stage
    // again.
    first.SetOrder(-5);
    EXPECT_THAT(Columns(), ElementsAre(0, 1, 2));
    first.Object().Destroy();
    scene.Frames(1);
    EXPECT_THAT(Columns(), ElementsAre(1, 2));
}

// The sprite at 1.5 is left out by its layer, the one at 30.5 by its distance. Moving the camera
// to 30 swaps which of the far ones is seen, and a disabled camera gives no pass at all.
TEST_F(StageTest, CamerasShowTheirLayersAndWhatIsInView) {
    AddSprite({0.5f, 0});
    SpriteRenderer& hidden = AddSprite({1.5f, 0});
    AddSprite({30.5f, 0});
    hidden.Object().SetLayer(5);
    camera.SetLayerMask(~(1u << 5));
    EXPECT_THAT(Columns(), ElementsAre(0));
    camera.Object().SetPosition({30, 0});
    EXPECT_THAT(Columns(), ElementsAre(30));
    camera.SetEnabled(false);
    EXPECT_THAT(Columns(), ElementsAre());
}

TEST_F(StageTest, SpritesTurnMirrorAndTakeAnySizeAroundTheirPivot) {
    SpriteRenderer& sprite = AddSprite({1, 1});
    EXPECT_THAT(Shown(),
                ElementsAre(Vec2{0.5f, 1}, Vec2{1.5f, 1}, Vec2{1.5f, 1.5f}, Vec2{0.5f, 1.5f}));
    // The first corner is still the picture's lower left, half a unit left of the pivot, which
    // mirroring puts at 1 + 0.5.
    sprite.Object().SetLocalScale({-1, 1, 1});
    EXPECT_EQ(Shown()[0], (Vec2{1.5f, 1}));
    sprite.SetSize({4, 2});
    EXPECT_EQ(sprite.Bounds().min, (Vec2{-1, 1}));
    EXPECT_EQ(sprite.Bounds().max, (Vec2{3, 3}));
    // The sprite reached 2 up from its pivot at (1, 1) and 2 to either side. Turned, it reaches 2
    // to the left and 2 up and down, hence -1 and -1.
    sprite.Object().SetAngle(90);
    EXPECT_EQ(sprite.Bounds().min, (Vec2{-1, -1}));
}

// A beam 2.5 wide begins at -1.25 and holds two whole tiles and a half one. Corner 9 is the lower
// right of the third quad, where the cut tile ends.
TEST_F(StageTest, TiledPicturesRepeatAndCutTheLastOne) {
    SpriteRenderer& beam = AddSprite({0, 0});
    beam.SetShape(PictureShape::Tiled);
    beam.SetSize({2.5f, 0.5f});
    EXPECT_THAT(Columns(), ElementsAre(-1.25f, -0.25f, 0.75f));
    EXPECT_EQ(Shown()[9].x, 1.25f);
}

// All three starts lie 0.75 into a pattern one unit wide. So a quarter tile comes first, from
// -1.25 to -1, then two whole ones, and a cut one from 1 to 1.25.
TEST_F(StageTest, TilesMayBeginInsideTheirPatternOrBeforeIt) {
    SpriteRenderer& beam = AddSprite({0, 0});
    beam.SetShape(PictureShape::Tiled);
    beam.SetSize({2.5f, 0.5f});
    for (const float start : {0.75f, 3.75f, -0.25f}) {
        Authored<Vec2>(beam, "m_tileStart") = {start, 0};
        EXPECT_THAT(Columns(), ElementsAre(-1.25f, -1.0f, 0.0f, 1.0f)) << start;
    }
}

TEST_F(StageTest, PointsGoToTheScreenAndBack) {
    SetScreenSize({1920, 1080});
    camera.Object().SetPosition({10, 20, -10});
    // The size is half the height of the view: 5 units take 540 pixels, and screen y grows upwards
    // from the lower edge.
    camera.SetSize(5);
    EXPECT_EQ(camera.ToScreen({10, 20}), (Vec2{960, 540}));
    EXPECT_EQ(camera.ToScreen({10, 25}), (Vec2{960, 1080}));
    EXPECT_EQ(camera.ToWorld({960, 0}, 3), (Vec3{10, 15, 3}));
    EXPECT_TRUE(camera.Sees(Vec2{10, 24.9f}));
    EXPECT_FALSE(camera.Sees(Vec2{10, 25})) << "the edge is outside";
}

TEST_F(StageTest, ShakesOverlapFadeAndLeaveTheViewWhereItWas) {
    const Rect before = camera.View();
    camera.Begin({.distance = 1, .speed = 30, .count = 3, .decay = 0.5f});
    camera.Begin({.amount = {0, 1}, .distance = 0.5f, .speed = 20, .count = 1});
    float farthest = 0, latest = 0;
    for (int frame = 0; frame < 30; frame++) {
        scene.Frames(1);
        latest = Distance(camera.View().min, before.min);
        farthest = std::max(farthest, latest);
    }
    // The limits are loose because frames meet the shakes at some point of their swing; only after
    // they have ended must the view be back exactly.
    EXPECT_GT(farthest, 0.6f);
    EXPECT_LT(latest, 0.26f);
    scene.Run(1);
    EXPECT_EQ(camera.View().min.x, before.min.x);

    camera.Begin({.distance = 1, .speed = 30, .count = 3});
    scene.Frames(3);
    EXPECT_NE(camera.View().min, before.min);
    // No frame passes before the next look, so cancelling has to take effect at once.
    camera.CancelShakes();
    EXPECT_EQ(camera.View().min.x, before.min.x);
}

TEST_F(StageTest, EmittersKeepTheirRateAndWhatLivesFinishesItsLife) {
    Particles smoke;
    smoke.pictures = {&block};
    smoke.rate = 60;
    smoke.burst = 5;
    smoke.life = {0.5f, 0.5f};
    auto& emitter = scene.Add<ParticleEmitter>();
    emitter.SetKind(&smoke);
    scene.Run(0.25);
    // The burst, and a quarter of a second at 60 a second; with a life of 0.5 none has died yet.
    EXPECT_THAT(Columns(), testing::SizeIs(5 + 15));
    SetTimeScale(0);
    scene.Run(0.5);
    EXPECT_THAT(Columns(), testing::SizeIs(5 + 15)) << "nothing happens in a pause";
    SetTimeScale(1);
    emitter.SetEmits(false);
    scene.Run(0.3);
    // At 0.55 seconds of unpaused time the burst is gone, and so are the three that were emitted
    // in the first 0.05 seconds: 15 - 3 = 12.
    EXPECT_THAT(Columns(), testing::SizeIs(12));
    EXPECT_TRUE(emitter.IsPlaying());
    emitter.Stop();
    scene.Run(0.5);
    EXPECT_FALSE(emitter.HasParticles());
}

TEST_F(StageTest, AnEmitterWithoutItsPictureEmitsNothing) {
    Particles smoke;
    smoke.pictures = {nullptr}; // as a file may say
    smoke.burst = 5;
    scene.Add<ParticleEmitter>().SetKind(&smoke);
    scene.Run(0.1);
    EXPECT_THAT(Columns(), testing::IsEmpty());
}

TEST_F(StageTest, ATrailFollowsItsObjectAndForgetsTheWayOfAnEarlierLife) {
    auto& trail = scene.Add<Trail>();
    trail.SetPicture(&block);
    trail.SetTime(0.2f);
    for (int i = 0; i < 30; i++) {
        trail.Object().SetPosition({float(i) * 0.1f, 0});
        scene.Frames(1);
    }
    EXPECT_NEAR(trail.Bounds().Size().x, 1.2f, 0.5f);
    EXPECT_NEAR(Shown().back().x, 2.8f, 0.01f) << "the start of the last piece";
    for (Vec2 corner : Shown()) EXPECT_NEAR(std::abs(corner.y), 0.1f, 1e-4f) << "half its width";
    scene.Run(0.5); // at rest
    EXPECT_THAT(Shown(), ElementsAre());
    // The old places have faded, so the step from 2.9 to 3 makes a single piece.
    trail.Object().SetPosition({3, 0});
    scene.Frames(1);
    EXPECT_THAT(Shown(), testing::SizeIs(4));
    trail.Object().SetActive(false);
    // Moved while inactive: a trail that kept its way would now draw a piece from 3 to -4.
    trail.Object().SetPosition({-4, 0});
    trail.Object().SetActive(true);
    scene.Frames(1);
    EXPECT_THAT(Shown(), ElementsAre());
}

// Four points give four sides, the last leading back to the first point. With the width 0.1 the
// sides meet in a mitre, 0.05 outwards and inwards of the point on both axes. Corners 0 and 3 are
// the two ends of that cut on the first side, and corner 13 is its outer end on the fourth.
TEST_F(StageTest, ALineIsClosedAndHasCleanCorners) {
    auto& line = scene.Add<Line>();
    line.SetPoints({{0, 0}, {2, 0}, {2, 1}, {0, 1}});
    const auto corners = Shown();
    ASSERT_EQ(corners.size(), 16u);
    EXPECT_EQ(corners[0], (Vec2{-0.05f, -0.05f}));
    EXPECT_EQ(corners[3], (Vec2{0.05f, 0.05f}));
    EXPECT_EQ(corners[13], (Vec2{-0.05f, -0.05f})) << "the last side ends where the first began";
}
