/*
 * Checks easings, curves and tweens in a scene whose time the tests move on themselves. Frames
 * takes a number of frames and Run takes seconds; the expected values rest on frames of 1/60 s.
 * Callbacks made by Note write to log, which shows which of them ran and in what order.
 */
#include "engine/tween/tween.h"

#include "engine/headless_scene.h"
#include "engine/pool.h"
#include "engine/tween/curve.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

struct Lamp : Component {
    float brightness = 0;
    engine::Color color;
    engine::Color Color() const { return color; }
    void SetColor(engine::Color c) { color = c; }
};

struct TweenTest : testing::Test {
    HeadlessScene scene;
    Lamp& lamp = scene.Add<Lamp>();
    SceneObject& object = lamp.Object();
    std::vector<std::string> log;

    std::function<void()> Note(std::string text) {
        return [this, text] { log.push_back(text); };
    }
};

} // namespace

TEST(Easing, GoesFromStartToEndOnItsOwnWay) {
    // The default, OutQuad, gives 1 - 0.75 * 0.75 = 0.4375. InElastic is below 0 here: 2 to the
    // power of -7.5, times a cosine of -1.
    const std::pair<Ease, float> atOneQuarter[] = {
        {{}, 0.4375f},
        {Ease::Linear, 0.25f},
        {Ease::InSine, 0.076f},
        {Ease::InOutSine, 0.146f},
        {Ease::OutCubic, 0.578f},
        {Ease::InOutCirc, 0.067f},
        {Ease::InElastic, -0.0055f},
    };
    for (auto [ease, expected] : atOneQuarter) {
        EXPECT_NEAR(Eased(ease, 0.25f), expected, 0.001f) << NameOf(ease);
        EXPECT_EQ(Eased(ease, -1), 0) << NameOf(ease);
        EXPECT_EQ(Eased(ease, 1), 1) << NameOf(ease);
        EXPECT_NEAR(Eased(ease, 0.99999f), 1, 0.01f) << NameOf(ease);
    }
}

TEST(Curve, HoldsItsEndsOrRepeatsAndNeverPassesItsKeys) {
    const std::vector<Vec2> keys = {{0, 0}, {1, 2}, {3, 2}, {4, -1}};
    const Curve once(keys), again(keys, true);
    for (Vec2 key : keys) EXPECT_FLOAT_EQ(once.At(key.x), key.y);
    EXPECT_EQ(once.At(-5), 0);
    EXPECT_EQ(once.At(99), -1);
    // The keys span 4, so 5 and -3 both land on time 1, where the value is 2.
    EXPECT_FLOAT_EQ(again.At(5), 2);
    EXPECT_FLOAT_EQ(again.At(-3), 2);
    EXPECT_FLOAT_EQ(once.At(2), 2);
    // The piece from 1 to 3 is level, so the slope at both its keys is 0 and the curve must not
    // rise above 2 beside them.
    for (float t = 0; t < 4; t += 0.01f) EXPECT_LE(once.At(t), 2.0001f);
    EXPECT_EQ(Curve().At(1), 0);
}

TEST_F(TweenTest, ChangesAValueInItsTimeAndReportsIt) {
    Tween tween = Tween(&lamp).To(lamp.brightness, 8, 0.5f, Ease::Linear);
    tween.OnStart(Note("start")).OnComplete(Note("end"));
    int changes = 0;
    tween.OnChange([&] { changes++; });

    scene.Frames(15);
    EXPECT_FLOAT_EQ(lamp.brightness, 4);
    EXPECT_TRUE(tween.IsPlaying());
    scene.Frames(15);
    EXPECT_EQ(lamp.brightness, 8);
    EXPECT_FALSE(tween.IsPlaying());
    // 30 frames of 1/60 s fill the 0.5 s, with one report each.
    EXPECT_EQ(changes, 30);
    lamp.brightness = 1;
    scene.Run(1);
    EXPECT_EQ(lamp.brightness, 1);
    EXPECT_THAT(log, ElementsAre("start", "end"));
}

TEST_F(TweenTest, StandsStillWithItsClock) {
    SetTimeScale(0);
    scene.Frames(1);
    float real = 0;
    Tween(&lamp).To(lamp.brightness, 1, 0.1f);
    Tween(&lamp).To(real, 1, 0.1f).InRealTime();
    scene.Run(1);
    EXPECT_EQ(lamp.brightness, 0);
    EXPECT_EQ(real, 1);
}

TEST_F(TweenTest, PausesAndIsKilledWhereItStands) {
    Tween tween = Tween(&lamp).To(lamp.brightness, 1, 1, Ease::Linear).OnComplete(Note("end"));
    scene.Run(0.25);
    tween.Pause();
    scene.Run(5);
    EXPECT_FLOAT_EQ(lamp.brightness, 0.25f);
    tween.Resume();
    scene.Run(0.25);
    EXPECT_FLOAT_EQ(lamp.brightness, 0.5f);
    tween.Kill();
    scene.Run(5);
    EXPECT_FLOAT_EQ(lamp.brightness, 0.5f);
    EXPECT_THAT(log, ElementsAre());
}

TEST_F(TweenTest, PlaysStepsOneAfterTheOther) {
    object.SetLocalPosition({5, 5});
    Tween toast = Tween(&lamp)
                      .To(LocalPositionOf(object), {0, 0, 0}, 0)
                      .Then(Note("shown"))
                      .To(LocalYOf(object), 15, 1, Ease::OutCubic)
                      .Wait(1.5f)
                      .To(LocalYOf(object), 0, 1)
                      .With(AlphaOf(lamp), 0, 0.5f, Ease::Linear)
                      .Then(Note("gone"));
    for (int life = 0; life < 2; life++) {
        // The first move and the action have no length, so one frame plays both.
        scene.Frames(1);
        EXPECT_EQ(object.LocalPosition().x, 0);
        EXPECT_THAT(log, ElementsAre("shown"));
        scene.Run(2);
        EXPECT_EQ(object.LocalPosition().y, 15);
        // 1 + 120 + 44 frames make 2.75 s, and the last two steps begin at 2.5. Alpha is halfway
        // through its 0.5 s; y has gone 0.4375 of its way by OutQuad, which leaves 0.5625 of 15.
        scene.Frames(44); // a quarter of a second into the last two steps
        EXPECT_NEAR(lamp.color.a, 0.5f, 0.001f);
        EXPECT_NEAR(object.LocalPosition().y, 15 * 0.5625f, 0.001f);
        scene.Run(0.8);
        EXPECT_EQ(object.LocalPosition().y, 0);
        EXPECT_EQ(lamp.color.a, 0);
        EXPECT_THAT(log, ElementsAre("shown", "gone"));

        log.clear();
        toast.Restart();
        // Later steps wrote y as well, but starts are put back from the last step to the first, so
        // that of the first step wins.
        EXPECT_EQ(object.LocalPosition(), Vec3(5, 5));
        EXPECT_EQ(lamp.color.a, 1);
    }
}

TEST_F(TweenTest, HasNoLoopTooShortToEndTheFrame) {
    // Shorter than the rounding of the timeline, so each frame must stop after one pass instead of
    // looking for more that fit.
    Tween(&lamp).To(lamp.brightness, 1, 1e-7f).Looped(Tween::Loop::StartOver);
    scene.Frames(2);
}

TEST_F(TweenTest, StartsOverOrSwingsBackWithoutEnd) {
    float over = 0, back = 0, twice = 0;
    Tween(&lamp).To(over, 1, 1, Ease::Linear).Looped(Tween::Loop::StartOver);
    Tween(&lamp).To(back, 1, 1, Ease::Linear).Looped(Tween::Loop::SwingBack);
    Tween(&lamp)
        .To(twice, 1, 1, Ease::Linear)
        .Looped(Tween::Loop::SwingBack, 2)
        .OnComplete(Note("end"));
    scene.Run(1.25);
    EXPECT_NEAR(over, 0.25f, 0.001f);
    // The second pass runs backwards: 0.25 s into it the value is 1 - 0.25.
    EXPECT_NEAR(back, 0.75f, 0.001f);
    scene.Run(1);
    EXPECT_EQ(twice, 0);
    scene.Run(100);
    EXPECT_NEAR(over, 0.25f, 0.001f);
    // After 102.25 s it is in pass 102, counted from 0, and even passes go forwards.
    EXPECT_NEAR(back, 0.25f, 0.001f);
    EXPECT_THAT(log, ElementsAre("end"));
}

TEST_F(TweenTest, StopsAtDespawnAndOnlyAKeptOneComesBack) {
    Pool& pool = Pool::Create("Lamps");
    auto& source = SceneObject::CreateTemplate("Lamp").Add<Lamp>();
    auto& pooled = pool.Spawn(source, {});
    float kept = 0, dropped = 0;
    Tween keptTween = Tween(&pooled).To(kept, 1, 1, Ease::Linear).Kept();
    Tween droppedTween = Tween(&pooled).To(dropped, 1, 1, Ease::Linear);
    scene.Run(0.5);
    pool.Despawn(pooled.Object());
    EXPECT_FALSE(keptTween.IsPlaying());
    ASSERT_EQ(&pool.Spawn(source, {}), &pooled);
    scene.Run(0.25);
    EXPECT_FLOAT_EQ(kept, 0.5f);
    EXPECT_FLOAT_EQ(dropped, 0.5f);

    keptTween.Restart();
    droppedTween.Restart();
    EXPECT_EQ(kept, 0);
    scene.Run(1);
    EXPECT_EQ(kept, 1);
    EXPECT_FLOAT_EQ(dropped, 0.5f);

    pooled.Object().Destroy();
    scene.Frames(1);
    keptTween.Restart();
    scene.Run(1);
    // A restart would put back 0 at once, so the 1 shows that it returned early for the destroyed
    // owner.
    EXPECT_EQ(kept, 1);
}

TEST_F(TweenTest, GetsNewValuesForItsNextPlay) {
    Tween fill = Tween(&lamp).To(lamp.brightness, 1, 1, Ease::Linear).Pause();
    scene.Run(1);
    EXPECT_EQ(lamp.brightness, 0);
    fill.Retarget(0.5f, 0.25f, 2).Restart();
    scene.Run(1);
    EXPECT_FLOAT_EQ(lamp.brightness, 0.375f);
}

TEST_F(TweenTest, IsAwaitedByTasksUntilItHasEnded) {
    float value = 0;
    Tween killed = Tween(&lamp).To(value, 1, 100);
    // The captures live in the lambda object and not in the coroutine, so it needs a name that
    // lasts while the task waits. The tweens come by value and are kept by the coroutine itself.
    auto story = [&](Tween first, Tween second) -> Task<> {
        co_await first;
        log.push_back("first");
        co_await second;
        log.push_back("second");
    };
    story(Tween(&lamp).To(lamp.brightness, 1, 0.5f), killed);
    scene.Frames(29);
    EXPECT_THAT(log, ElementsAre());
    scene.Frames(1);
    EXPECT_THAT(log, ElementsAre("first"));
    killed.Kill();
    // No frame lies in between: Kill continues the waiting task within the call.
    EXPECT_THAT(log, ElementsAre("first", "second"));
}

TEST_F(TweenTest, ListenersMayRestartKillOrDestroy) {
    int plays = 0;
    Tween endless = Tween(&lamp).To(lamp.brightness, 1, 0.1f);
    endless.OnComplete([&] {
        if (++plays < 3) endless.Restart();
    });
    Tween self = Tween(&lamp).Wait(0.1f);
    // Both actions are due in the same frame; the Kill in the first has to hold back the second.
    self.Then([&] { self.Kill(); }).Then(Note("never"));
    Tween(&lamp).Wait(0.2f).Then([&] { object.Destroy(); }).Wait(0.1f).Then(Note("never"));
    scene.Run(1);
    // It completes at 0.1 and 0.2 s and is restarted each time. The end due at 0.3 s never comes,
    // as the object is destroyed at 0.2.
    EXPECT_EQ(plays, 2);
    EXPECT_THAT(log, ElementsAre());
}

TEST_F(TweenTest, ShakesAroundItsPlaceAndEndsThere) {
    object.SetLocalPosition({3, 4, 5});
    Tween(&lamp).To(ShakeOf(object, 2), 1, 1, Ease::Linear);
    float farthest = 0;
    for (int i = 0; i < 59; i++) {
        scene.Frames(1);
        const float distance = Distance(object.LocalPosition(), Vec3(3, 4, 5));
        // Within a piece the distance is at most the strength left at the beginning of that piece,
        // which lies up to 0.1 back: hence 1.1 and not 1.
        EXPECT_LE(distance, 2 * (1.1f - float(i) / 60));
        farthest = std::max(farthest, distance);
    }
    EXPECT_GT(farthest, 1);
    scene.Frames(1);
    EXPECT_EQ(object.LocalPosition(), Vec3(3, 4, 5));
}
