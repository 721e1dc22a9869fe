/*
 * Drives the virtual cursor module frame by frame in a headless interface. A pad writes down each
 * event with its pointer id, and Told() hands out the record and empties it, so an expectation
 * covers only the steps since the last one. Hold and Release set a button and then run frames,
 * because the module looks at buttons once per frame.
 */
#include "ui/controls/input_modules.h"

#include "engine/input/input.h"
#include "engine/testing/authored.h"
#include "engine/ui/headless_interface.h"
#include "ui/controls/ui_event_listener.h"
#include "ui/controls/virtual_cursor_manager.h"

#include <gmock/gmock.h>

using engine::Pointer;
using engine::Vec2;
using testing::ElementsAre;

namespace {

std::vector<std::string> s_told;
std::vector<std::string> Told() { return std::exchange(s_told, {}); }

struct Pad : engine::Component, engine::PressHandler, engine::ClickHandler {
    void Say(const char* what, const Pointer& pointer) {
        s_told.push_back(Object().Name() + " " + what + " " + std::to_string(pointer.id));
    }
    void OnPointerDown(Pointer& pointer) override { Say("down", pointer); }
    void OnPointerUp(Pointer& pointer) override { Say("up", pointer); }
    void OnPointerClick(Pointer& pointer) override { Say("click", pointer); }
};

struct VirtualCursor : testing::Test {
    engine::HeadlessInterface scene;
    Pad& pad = scene.AddBox<Pad>({}, {100, 100});
    VirtualCursorManager& manager = scene.Add<VirtualCursorManager>();
    VirtualCursorInputModule& module = scene.Add<VirtualCursorInputModule>();
    engine::Image& cursor = scene.AddBox({}, {20, 20});

    VirtualCursor() {
        // The record is static, so whatever an earlier test left is dropped here.
        Told();
        pad.Object().SetName("pad");
        // Lets the pointer hit the pad below instead of the cursor's own image.
        cursor.SetCatchesTouches(false);
        engine::Authored<engine::Ref<engine::Canvas>>(manager, "UICanvas") = &scene.canvas;
        manager.SetVirtualCursorObj(&cursor.Object());
        scene.Frames(1);
    }
    // Leaves the button down when it returns. Three frames give one click and two downs.
    void Hold(const char* button, int frames) {
        scene.input.SetButton(button, true);
        scene.Frames(frames);
    }
    void Release(const char* button) {
        scene.input.SetButton(button, false);
        scene.Frames(1);
    }
};

} // namespace

TEST_F(VirtualCursor, ClicksThenHoldsThenLetsGo) {
    Hold("Fire1", 3);
    EXPECT_EQ(scene.events.Selected(), &pad.Object());
    Release("Fire1");
    EXPECT_THAT(Told(), ElementsAre("pad click -1", "pad down -1", "pad down -1", "pad up -1"));

    Hold("Fire1", 2);
    // Fire1 is still held, but the new press wins: its hold is ended with an up of id -1 before
    // the click of id -2.
    Hold("Fire2", 1); // takes over
    EXPECT_THAT(Told(), ElementsAre("pad click -1", "pad down -1", "pad up -1", "pad click -2"));
}

TEST_F(VirtualCursor, ReleasesWhatItHasPressedWhereverItIs) {
    Hold("Fire1", 2);
    // Far outside the pad, which is 100 wide, so the up can only arrive through the remembered
    // receiver.
    cursor.Place().SetAnchoredPosition({500, 0});
    Release("Fire1");
    EXPECT_THAT(Told(), ElementsAre("pad click -1", "pad down -1", "pad up -1"));
    // The release also selects what is under the cursor, which is nothing here.
    EXPECT_EQ(scene.events.Selected(), nullptr);
    Hold("Fire1", 1); // over nothing
    EXPECT_THAT(Told(), ElementsAre());
}

TEST_F(VirtualCursor, GivesTheTouchesBackWhenItIsSwitchedOff) {
    // While the module is on, touches are not processed, so the tap goes unheard.
    scene.Tap(pad);
    EXPECT_THAT(Told(), ElementsAre());
    Hold("Fire1", 2);
    // Fire1 is still down; the up in the record comes from switching the module off.
    module.SetEnabled(false);
    EXPECT_THAT(Told(), ElementsAre("pad click -1", "pad down -1", "pad up -1"));
    scene.Tap(pad);
    // A real touch carries id 0 here, unlike the negative ids of the cursor's buttons, and its
    // click follows the up.
    EXPECT_THAT(Told(), ElementsAre("pad down 0", "pad up 0", "pad click 0"));
}

TEST_F(VirtualCursor, IsNoBusinessOfTheRelay) {
    auto& relay = scene.AddBox<UIEventListener>({}, {100, 100});
    cursor.Object().MoveToChildIndex(9);
    int clicks = 0, presses = 0;
    relay.OnPConfirmButtonClick.Connect([&] { clicks++; });
    relay.OnPConfirmButtonDown.Connect([&] { presses++; });
    Hold("Fire1", 3);
    Release("Fire1");
    // The clicks and holds of the cursor, with their negative ids, must not raise the relay's
    // signals.
    EXPECT_EQ(clicks + presses, 0);

    module.SetEnabled(false);
    scene.Tap(relay);
    // Only the click is blocked: of two taps one click counts, but both presses do.
    relay.ClickPermit = false; // other events still pass
    scene.Tap(relay);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(presses, 2);
}
