/*
 * Checks widgets by acting on a headless interface: fingers press, slide and lift, frames and
 * seconds pass, and the tests read back signals, sizes and texts. Widgets with authored fields are
 * built asleep, get their fields by name and are then woken, so their start-up code sees the
 * fields filled in. The expected numbers follow from the sizes that each test sets up.
 */
#include "engine/testing/authored.h"
#include "engine/ui/headless_interface.h"
#include "ui/controls/ui_event_listener.h"
#include "ui/controls/virtual_button_cooldown_gauge.h"
#include "ui/widgets/basic_single_button.h"
#include "ui/widgets/scroll_widgets.h"

#include <gmock/gmock.h>

using engine::Authored;
using engine::Ref;
using engine::SceneObject;
using engine::Vec2;
using testing::ElementsAre;

namespace {

struct Widgets : testing::Test {
    engine::HeadlessInterface scene;

    // Sleeps until its fields are set.
    template <class T> T& AddAsleep(Vec2 size) {
        // The object is switched off before the component is added, or the widget would start with
        // empty fields.
        SceneObject& object = SceneObject::Create("Widget", &scene.canvas.Object());
        object.SetActive(false);
        engine::Rectangle::Of(object).SetSize(size);
        object.Add<engine::Image>();
        return object.Add<T>();
    }
};

} // namespace

TEST_F(Widgets, ATapIsNoHold) {
    auto& source = SceneObject::CreateTemplate("Button");
    source.Add<engine::Image>();
    source.Add<engine::Button>();
    source.Add<UIEventListener>();
    source.Add<EventSingleButton>();
    auto& pool = engine::Pool::Create("Buttons", &scene.canvas.Object());
    // The button comes out of a pool because the last part of this test depends on it being
    // reused.
    auto& button = *pool.Spawn(source).Find<EventSingleButton>();
    int clicks = 0, holds = 0;
    button.OnClickEvent.Connect([&] { clicks++; });
    button.OnHoldClickEvent.Connect([&] { holds++; });
    // One press of the given length, then a second of rest so that anything late still counts.
    // Returns the clicks and holds of this press alone, as the exchange sets both counters back to
    // 0.
    const auto press = [&](double seconds) {
        scene.Hold(0, button);
        scene.Run(seconds);
        scene.Lift(0);
        scene.Run(1);
        return std::pair(std::exchange(clicks, 0), std::exchange(holds, 0));
    };
    // With game time standing still, the hold must be measured in real time.
    engine::SetTimeScale(0); // shops stop the game
    EXPECT_EQ(press(0.1), std::pair(1, 0));
    // A long press yields its hold and also a click.
    EXPECT_EQ(press(2), std::pair(1, 1));
    button.ToggleInteractPermit(false);
    // A button without permission reports neither, however long the press.
    EXPECT_EQ(press(2), std::pair(0, 0));

    button.ToggleInteractPermit(true);
    // Spawning again after the despawn must give a button without the listeners connected above,
    // so the counters stay at 0.
    engine::Despawn(button.Object()); // the next user brings listeners of their own
    pool.Spawn(source);
    EXPECT_EQ(press(0.1), std::pair(0, 0));
}

TEST_F(Widgets, AScrollBarFollowsTheFingerAndLetsGo) {
    // The track of 400 units is therefore 200 pixels high, which shows whether the bar converts
    // between the two.
    engine::SetScreenSize({960, 540}); // half a pixel for a unit
    auto& view = scene.AddBox<engine::ScrollView>({-300, 0}, {400, 400});
    // Content taller than the view's 400, so there is something to scroll.
    view.Content().SetHeight(1400);
    auto& bar = AddAsleep<CustomScrollBar>({40, 400});
    auto& handle = scene.AddBox({}, {40, 40}, &bar.Object());
    Authored<Ref<engine::Rectangle>>(bar, "HandlerImage") = &handle.Place();
    Authored<Ref<engine::Rectangle>>(bar, "HandlerArea") = &engine::Rectangle::Of(bar.Object());
    Authored<Ref<engine::ScrollView>>(bar, "TargetRect") = &view;
    bar.Object().SetActive(true);
    scene.Frames(1);
    // Half of the track's 400 above its middle, which is the top.
    EXPECT_EQ(handle.Place().AnchoredPosition(), Vec2(0, 200));

    std::vector<float> told;
    bar.OnValueChange.Connect([&](float value) { told.push_back(value); });
    const Vec2 middle = scene.CenterOf(bar);
    // 50 pixels above the middle of a track of 200 pixels is 0.5 + 50 / 200 = 0.75.
    scene.Hold(0, bar, {0, 50});
    scene.Slide(0, middle);
    // Far outside the track the value is held at 0, and the finger may leave the bar sideways.
    scene.Slide(0, middle + Vec2{300, -900}); // far below it
    // Exactly three values: the view's own signal must not add any during a drag.
    EXPECT_THAT(told, ElementsAre(0.75f, 0.5f, 0));
    EXPECT_EQ(view.NormalizedPosition().y, 0);
    scene.Lift(0);
    // After the lift the same finger no longer moves the bar, so the count stays at three.
    scene.Slide(0, middle);
    EXPECT_EQ(told.size(), 3u);

    view.SetNormalizedPosition({0, 0.75f}); // by itself
    // A view that moves by itself is told on the scale of -1 to 1: 0.75 * 2 - 1 = 0.5, which puts
    // the handle 400 * 0.5 / 2 = 100 above the middle.
    EXPECT_NEAR(told.back(), 0.5f, 0.001f);
    EXPECT_NEAR(handle.Place().AnchoredPosition().y, 100, 0.1);
}

TEST_F(Widgets, ArrowsTellWhetherThereIsMore) {
    auto& arrows = AddAsleep<ScrollTriangle>({40, 400});
    SceneObject& up = SceneObject::Create("Up");
    SceneObject& down = SceneObject::Create("Down");
    auto& bar = scene.AddBox<engine::ScrollBar>({}, {20, 400});
    Authored<Ref<SceneObject>>(arrows, "UpTriangle") = &up;
    Authored<Ref<SceneObject>>(arrows, "DownTriangle") = &down;
    Authored<Ref<engine::ScrollBar>>(arrows, "RelScrollbar") = &bar;
    arrows.Object().SetActive(true);
    scene.Frames(1);
    // Each case is a value with the scales expected of the up and down arrows: near the top, in
    // between, near the bottom.
    const std::tuple<float, float, float> cases[] = {{0.995f, 0, 1}, {0.5f, 1, 1}, {0.005f, 1, 0}};
    for (const auto& [value, upScale, downScale] : cases) {
        bar.SetValue(value);
        EXPECT_EQ(up.LocalScale().x, upScale) << value;
        EXPECT_EQ(down.LocalScale().x, downScale) << value;
    }
    arrows.Object().SetActive(false);
    // Closing the arrows sends the list back to its top, which is 1.
    EXPECT_EQ(bar.Value(), 1);
}

TEST_F(Widgets, TheBoxOfAnswersIsAsHighAsTheyNeedIt) {
    auto& box = AddAsleep<PlayerChoiceBoxSelfAdjust>({400, 10});
    auto& content = scene.AddBox({}, {400, 10}, &box.Object());
    Authored<Ref<engine::Rectangle>>(box, "PlayerContainer") = &engine::Rectangle::Of(box.Object());
    Authored<Ref<engine::Rectangle>>(box, "ContentPanel") = &content.Place();
    for (int i = 0; i < 6; i++) SceneObject::Create("Answer", &content.Object());
    // Six answers of which one is hidden, so five count.
    content.Object().Children()[5]->SetActive(false);
    const auto heights = [&] {
        // Switching the box off and on restarts its routine, and the two frames cover the one it
        // waits for.
        box.Object().SetActive(false);
        box.Object().SetActive(true);
        scene.Frames(2);
        return std::pair(engine::Rectangle::Of(box.Object()).Height(), content.Place().Height());
    };
    // 40 + 68 * 5 + 40 = 420 for the content, and 20 more for the box.
    EXPECT_EQ(heights(), std::pair(440.0f, 420.0f));
    // Three answers are left, the most that still get the fixed heights.
    for (size_t i : {0, 1}) content.Object().Children()[i]->SetActive(false);
    EXPECT_EQ(heights(), std::pair(300.0f, 280.0f));
}

TEST_F(Widgets, ACooldownFillsUpAndCountsTheSeconds) {
    auto& gauge = AddAsleep<VirtualButtonCooldownGauge>({100, 100});
    auto& seconds = SceneObject::Create("Seconds", &gauge.Object()).Add<engine::Label>();
    Authored<Ref<engine::Label>>(gauge, "m_cooldownText") = &seconds;
    gauge.Object().SetActive(true);
    // The label stays hidden until a cooldown runs.
    EXPECT_FALSE(seconds.Enabled());

    gauge.PlayCooldownAnim(2.5f);
    EXPECT_EQ(seconds.Text(), "2.5");
    scene.Run(1.25);
    // Half of the 2.5 seconds have passed: 1.25 remain, shown with one decimal, and the gauge is
    // half full.
    EXPECT_EQ(seconds.Text(), "1.2");
    EXPECT_NEAR(gauge.GaugeImage().FillAmount(), 0.5, 0.02);
    const auto second = gauge.PlayCooldownAnim(2);
    // 2.75 seconds after the first start, but 1.5 into the second, which has half a second left.
    // The end of the replaced cooldown must not hide the label.
    scene.Run(1.5); // the first would have ended by now
    EXPECT_TRUE(seconds.Enabled());
    EXPECT_FALSE(second.IsDone());
    // Now 2.1 seconds into a cooldown of 2, so label and gauge are gone and the handle reports the
    // end.
    scene.Run(0.6);
    EXPECT_FALSE(seconds.Enabled() || gauge.GaugeImage().Enabled());
    EXPECT_TRUE(second.IsDone());
}
