/*
 * Places on-screen sticks and buttons on a headless canvas and checks what they report while
 * fingers or keys work them. The tests build their controls with AddControl, press them through
 * scene, and read direction, touch state or the enabled flags. A finger stays down until Lift, so
 * whoever goes on to another case has to let go first.
 */
#include "ui/controls/joystick.h"

#include "engine/base/log.h"
#include "engine/templates.h"
#include "engine/testing/authored.h"
#include "engine/ui/headless_interface.h"
#include "engine/ui/key_fingers.h"
#include "game/flow/startup/game_settings.h"
#include "game/stage/camera_manager.h"
#include "ui/controls/player_sticks.h"
#include "ui/controls/virtual_button.h"
#include "ui/framework/window.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using engine::Vec2;
using testing::ElementsAre;

namespace {

struct Stick : VariableJoystick {
    using Joystick::Background;
};
struct JumpButton : VirtualButton {};
struct DashButton : VirtualButton {
    void OnPointerClick(engine::Pointer&) override { clicks++; }
    int clicks = 0;
};
struct Menu : Kelvane::Window {};

struct TouchControls : testing::Test {
    engine::HeadlessInterface scene;
    static constexpr float k_radius = 108;

    // Builds a control of 300 by 300 units and gives it a frame to settle. The object is always
    // named "Control", which is the name the keys are bound to further down.
    template <class T> T& AddControl(Vec2 position, int group = GroupElement::DefaultGroupId) {
        SceneObject& object = SceneObject::Create("Control", &scene.canvas.Object());
        // The object stays inactive until the group number is written, so that the control has its
        // real group by the time it is enabled.
        object.SetActive(false);
        auto& place = engine::Rectangle::Of(object);
        place.SetAnchoredPosition(position);
        place.SetSize({300, 300});
        object.Add<engine::TouchTarget>();
        auto& control = object.Add<T>();
        engine::Authored<int>(control, "m_groupId") = group;
        object.SetActive(true);
        scene.Frames(1);
        return control;
    }
    // Leaves finger 0 down, because Direction() falls back to zero on release and has to be read
    // before that. With 0.5 radii the finger lies 54 from the middle.
    void Drag(const Joystick& stick, Vec2 radii) {
        scene.Hold(0, stick);
        scene.Slide(0, scene.CenterOf(stick) + radii * k_radius);
    }
};

} // namespace

// ---- Sticks

TEST_F(TouchControls, AStickTellsItsDirectionFromTheFirstMoveOn) {
    auto& stick = AddControl<Stick>({-500, -200});
    stick.SetDeadZone(-0.2f);
    scene.Hold(0, stick);
    scene.Run(0.5);
    EXPECT_TRUE(stick.IsTouching());
    EXPECT_FALSE(stick.IsDraging());
    EXPECT_NEAR(stick.TouchDuration(), 0.5, 0.02);

    // The dead zone counts by its size, not its sign: 0.1 lies within 0.2 and gives no direction.
    // Half a radius is passed on unscaled as 0.5, and 1.5 radii are cut to a full push of 1.
    const std::pair<Vec2, Vec2> wayAndDirection[] = {
        {{0.1f, 0}, {}}, {{0, 0.5f}, {0, 0.5f}}, {{-1.5f, 0}, {-1, 0}}};
    for (const auto& [way, direction] : wayAndDirection) {
        scene.Slide(0, scene.CenterOf(stick) + way * k_radius);
        EXPECT_EQ(stick.Direction(), direction);
        EXPECT_TRUE(stick.IsDraging());
    }
    scene.Lift(0);
    EXPECT_FALSE(stick.IsTouching() || stick.IsDraging());
    EXPECT_EQ(stick.Direction(), Vec2());
}

TEST_F(TouchControls, DirectionsSnapWhereThatIsAskedFor) {
    auto& stick = AddControl<Stick>({});
    stick.SetSnapX(true);
    stick.SetSnapY(true);
    // With both axes the weaker one is dropped where the other clearly leads: {0.3, 0.9} becomes
    // straight up, while {0.7, 0.7} keeps both. With one axis its sign is enough, so 0.1 upwards
    // gives a full push up.
    const struct {
        AxisOptions axes;
        Vec2 way, direction;
    } cases[] = {
        {AxisOptions::Both, {0.3f, 0.9f}, {0, 1}},
        {AxisOptions::Both, {0.9f, 0.3f}, {1, 0}},
        {AxisOptions::Both, {0.7f, 0.7f}, {1, 1}},
        {AxisOptions::Both, {-0.1f, -0.6f}, {0, -1}},
        {AxisOptions::Horizontal, {-0.2f, 0.9f}, {-1, 0}},
        {AxisOptions::Vertical, {-0.9f, 0.1f}, {0, 1}},
    };
    for (const auto& [axes, way, direction] : cases) {
        stick.SetAxisOptions(axes);
        Drag(stick, way);
        EXPECT_EQ(stick.Direction(), direction) << way.x << " " << way.y;
        scene.Lift(0);
    }
}

TEST_F(TouchControls, TheBackgroundComesToTheFingerAndFollowsIt) {
    engine::SetScreenSize({1280, 720}); // a canvas unit is no pixel
    auto& stick = AddControl<Stick>({-500, -200});
    const float pixels = scene.canvas.PixelsPerUnit();
    const Vec2 rest = stick.Background().AnchoredPosition();
    // Places are relative to the rest. At 1.5 radii the finger is half a radius beyond the rim,
    // and the dynamic background follows by just that: 40 + 54 = 94 units to the right. The
    // floating one stays where it was pressed.
    const struct {
        JoystickType type;
        Vec2 pressed, dragged; // place of the background
    } cases[] = {{JoystickType::Fixed, {}, {}},
                 {JoystickType::Floating, {40, -30}, {40, -30}},
                 {JoystickType::Dynamic, {40, -30}, {40 + k_radius / 2, -30}}};
    for (const auto& [type, pressed, dragged] : cases) {
        stick.SetMode(type);
        scene.Hold(0, stick, Vec2{40, -30} * pixels);
        EXPECT_NEAR(Distance(stick.Background().AnchoredPosition(), rest + pressed), 0, 0.01);
        const Vec2 middle = *stick.Grip();
        scene.Slide(0, middle + Vec2{1.5f * k_radius * pixels, 0});
        EXPECT_EQ(stick.Direction(), Vec2(1, 0));
        EXPECT_NEAR(Distance(stick.Background().AnchoredPosition(), rest + dragged), 0, 0.01);
        scene.Lift(0);
        EXPECT_EQ(stick.Background().AnchoredPosition(), rest);
    }
    // The stick is still dynamic from the last case, so the press moves its background, and the
    // change of mode has to bring it back without waiting for the finger to lift.
    scene.Hold(0, stick, {20, 20});
    stick.SetMode(JoystickType::Fixed); // under the finger
    EXPECT_EQ(stick.Background().AnchoredPosition(), rest);
}

TEST_F(TouchControls, AStickWithoutCanvasOrSizeStaysAtRest) {
    auto& flat = AddControl<Stick>({});
    flat.Background().SetSize({0, 0});
    Drag(flat, {1, 1});
    EXPECT_EQ(flat.Direction(), Vec2());

    auto& lost = scene.Add<Stick>();
    scene.Frames(1);
    EXPECT_EQ(engine::Log::Recent().back().text, "The Joystick is not placed inside a canvas");
    engine::Log::Clear();
    engine::Pointer finger;
    finger.position = {300, 300};
    lost.OnPointerDown(finger);
    lost.OnDrag(finger);
    EXPECT_EQ(lost.Direction(), Vec2());
}

// ---- Touch groups

TEST_F(TouchControls, AHeldControlLocksTheOthersOfItsGroup) {
    auto& stick = AddControl<Stick>({-600, 0}, 3);
    auto& jump = AddControl<JumpButton>({-200, 0}, 3);
    auto& dash = AddControl<DashButton>({200, 0}, 4);
    auto& free = AddControl<JumpButton>({600, 0});
    const auto enabled = [&] {
        return std::vector<bool>{stick.Enabled(), jump.Enabled(), dash.Enabled(), free.Enabled()};
    };
    scene.Hold(0, jump);
    // The stick shares group 3 with the held button and is switched off. The button itself stays
    // enabled, and so do group 4 and the default group.
    EXPECT_THAT(enabled(), ElementsAre(false, true, true, true));
    scene.Hold(1, stick);
    EXPECT_FALSE(stick.IsTouching());
    scene.Run(0.3);
    // Half of the time passes with the time scale at zero and the duration still comes to 0.6
    // seconds, so a touch is measured in real time.
    engine::SetTimeScale(0);
    scene.Run(0.3);
    engine::SetTimeScale(1);
    EXPECT_NEAR(jump.TouchDruation(), 0.6, 0.05);
    scene.Lift(0);
    scene.Lift(1);
    EXPECT_EQ(jump.TouchDruation(), 0);
    EXPECT_THAT(enabled(), ElementsAre(true, true, true, true));

    scene.Hold(0, free);
    EXPECT_THAT(enabled(), ElementsAre(true, true, true, true));
    scene.Lift(0);
    jump.Object().Destroy(); // a control that is gone is nobody's neighbour
    scene.Frames(1);
    scene.Tap(stick);
    // The destroyed button was the first JumpButton, so the lookup has to yield the one that is
    // left. Asking for the base class throws, even though buttons derived from it exist.
    EXPECT_EQ(&VirtualButton::Get<JumpButton>(), &free);
    EXPECT_THROW(VirtualButton::Get<VirtualButton>(), std::out_of_range);
}

TEST_F(TouchControls, WhatTakesAControlAwayReleasesItAndItsGroup) {
    auto& stick = AddControl<Stick>({-400, 0}, 3);
    auto& dash = AddControl<DashButton>({}, 3);
    auto& other = AddControl<JumpButton>({0, 400});
    auto& menu = SceneObject::Create("Menu", &scene.canvas.Object()).Add<Menu>();
    scene.Frames(1);
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"window", [&] { menu.Enter(); }},
        {"hidden", [&] { dash.ToggleVisible(false); }},
        {"disabled", [&] { dash.SetEnabled(false); }},
        {"one finger only", [&] { scene.input.SetMultiTouch(false); }},
    };
    for (const auto& [name, takeAway] : ways) {
        scene.Hold(0, other); // the finger that stays when there may be only one
        scene.Hold(1, dash);
        EXPECT_FALSE(stick.Enabled()) << name;
        takeAway();
        scene.Frames(1);
        EXPECT_FALSE(dash.IsTouching()) << name;
        EXPECT_TRUE(stick.Enabled()) << name;
        scene.Lift(1);
        scene.Lift(0);
        EXPECT_EQ(dash.clicks, 0) << name;
        menu.Leave();
        dash.ToggleVisible(true);
        dash.SetEnabled(true);
        scene.input.SetMultiTouch(true);
    }

    // Finger 0 is not lifted from here on. Opening the menu ends the drag, and once it closes the
    // resting finger must not lock group 3 again, or the tap on dash would be lost.
    Drag(stick, {1, 0});
    menu.Enter();
    EXPECT_EQ(stick.Direction(), Vec2());
    menu.Leave();
    scene.Tap(dash, 1); // the thumb still lies where the stick was
    EXPECT_EQ(dash.clicks, 1);
}

// ---- Keys

TEST_F(TouchControls, KeysTakeHoldOfAStickWhereItRests) {
    engine::Fingers fingers;
    fingers.controls = {{"Control", {.keys = {"W", "A", "S", "D"}}}};
    scene.world.Get<engine::KeyFingers>().SetFingers(&fingers);
    auto& stick = AddControl<Stick>({-500, -200});
    // This is off the middle of the 300 by 300 touch area, so a key that pressed the middle of the
    // area instead of the background would give a slanted direction.
    stick.Background().SetAnchoredPosition({-70, -60}); // in a corner of where thumbs may land
    for (const auto& [key, direction] : {std::pair{"W", Vec2{0, 1}}, std::pair{"D", Vec2{1, 0}}}) {
        scene.input.SetButton(key, true);
        scene.Frames(1);
        EXPECT_EQ(stick.Direction(), direction);
        scene.input.SetButton(key, false);
        scene.Frames(1);
    }
}
