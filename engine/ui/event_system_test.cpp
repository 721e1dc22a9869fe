/*
 * Plays touches, keys and the mouse through a headless interface and checks which events the
 * controls get, and in which order. Small listeners write the events they get, with the name of
 * their object, into one shared list; Told() hands it over and empties it, so an expectation
 * covers just what happened since the call before. A bare Told() throws away what a test has no
 * interest in. Later tests add real buttons and toggles, a module in place of the touches, and
 * keys that hold controls as fingers do.
 */
#include "engine/ui/event_system.h"

#include "engine/pool.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/headless_interface.h"
#include "engine/ui/key_fingers.h"
#include "engine/ui/toggle.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

std::vector<std::string> s_told;
std::vector<std::string> Told() { return std::exchange(s_told, {}); }
using Texts = std::vector<std::string>;

struct Listener : Component {
    void Say(const std::string& what) { s_told.push_back(Object().Name() + " " + what); }
};

// Has no DragHandler, so a clear move on it goes to whatever listens for drags around it, such as
// a Slope.
struct Pad : Listener, PressHandler, ClickHandler, HoverHandler {
    void OnPointerDown(Pointer&) override { Say("down"); }
    void OnPointerUp(Pointer& p) override {
        Say(p.isCancelled ? "cancelled" : "up");
        // The release has to arrive while the pad can still act on it, so before it is hidden,
        // disabled or destroyed.
        EXPECT_TRUE(ActiveAndEnabled());
    }
    void OnPointerClick(Pointer&) override {
        Say("click");
        // Runs after the entry is made, so whatever it causes, such as the exit of a pad that
        // hides, stands behind the click in the list.
        if (onClick) onClick();
    }
    void OnPointerEnter(Pointer&) override { Say("enter"); }
    void OnPointerExit(Pointer&) override { Say("exit"); }
    std::function<void()> onClick;
};

struct Stick : Listener, PressHandler, DragHandler {
    void OnPointerDown(Pointer&) override { Say("down"); }
    // Also said for a cancelled press, unlike in Pad.
    void OnPointerUp(Pointer&) override { Say("up"); }
    void OnDrag(Pointer& p) override {
        // The distance from the press, not from the last drag, and only along x, so a move
        // straight up or down gives 0.
        Say("drag " + std::to_string(int(p.position.x - p.pressPosition.x)));
    }
};

struct Slope : Listener, DragHandler {
    void OnBeginDrag(Pointer&) override { Say("begin"); }
    void OnDrag(Pointer&) override { Say("drag"); }
    void OnEndDrag(Pointer&) override { Say("end"); }
};

struct Events : testing::Test {
    // The list belongs to the file and outlives each fixture; without this, events left by one
    // test would show up in the next.
    Events() { s_told.clear(); }
    HeadlessInterface scene;

    // Boxes lie around their position, and {} is the middle of the screen, (960, 540): a box there
    // reaches from x 910 to 1010.
    template <class T> T& AddNamed(const char* name, Vec2 position, SceneObject* parent = nullptr) {
        T& box = scene.AddBox<T>(position, {100, 100}, parent);
        box.Object().SetName(name);
        return box;
    }
};

} // namespace

TEST_F(Events, ALiftedFingerSendsUpClickAndExit) {
    auto& pad = AddNamed<Pad>("pad", {});
    scene.Hold(0, pad);
    EXPECT_EQ(Told(), (Texts{"pad enter", "pad down"}));
    scene.Frames(5);
    scene.Lift(0);
    EXPECT_EQ(Told(), (Texts{"pad up", "pad click", "pad exit"}));

    scene.Hold(0, pad);
    // Far off the pad. The lift that follows gives no click, since the finger is no longer on what
    // it pressed.
    scene.Slide(0, {5, 5});
    EXPECT_EQ(Told(), (Texts{"pad enter", "pad down", "pad exit"})); // at once, while held
    scene.Lift(0);
    EXPECT_EQ(Told(), Texts{"pad up"});
}

TEST_F(Events, DragsStayWithTheirStickAndBeginWithTheFirstMove) {
    auto& stick = AddNamed<Stick>("stick", {-300, 0});
    auto& other = AddNamed<Stick>("other", {300, 0});
    scene.Hold(0, stick);
    scene.Hold(1, other);
    // Fingers that keep still give no drags during these frames.
    scene.Frames(3);
    EXPECT_EQ(Told(), (Texts{"stick down", "other down"}));
    // A Stick takes both press and drag, so 3 pixels are enough to begin. The next move ends on
    // the other stick, 600 away, and still belongs to the first.
    scene.Slide(0, scene.CenterOf(stick) + Vec2{3, 0});
    scene.Slide(0, scene.CenterOf(other));
    scene.Lift(0);
    scene.Lift(1);
    EXPECT_EQ(Told(), (Texts{"stick drag 3", "stick drag 600", "stick up", "other up"}));
}

TEST_F(Events, AClearMoveOnAButtonScrollsTheListAroundIt) {
    auto& list = AddNamed<Slope>("list", {});
    auto& row = AddNamed<Pad>("row", {}, &list.Object());
    const Vec2 center = scene.CenterOf(row);
    scene.Hold(0, row);
    // 4 pixels still make a click, and the 14 further down make a drag, so the limit lies between
    // them.
    scene.Slide(0, center + Vec2{4, 0}); // a finger is never quite still
    scene.Lift(0);
    EXPECT_EQ(Told(), (Texts{"row enter", "row down", "row up", "row click", "row exit"}));
    scene.Hold(0, row);
    // The row has no use for drags: its press is cancelled before the list hears of the beginning.
    // Its exit waits for the lift, because 18 pixels from its centre the finger is still on it.
    scene.Slide(0, center + Vec2{14, 0});
    scene.Slide(0, center + Vec2{18, 0});
    scene.Lift(0);
    EXPECT_EQ(Told(), (Texts{"row enter", "row down", "row cancelled", "list begin", "list drag",
                             "list drag", "list end", "row exit"}));
}

TEST_F(Events, TheSecondTapOfADoubleTapPressesNothingThatTheFirstHasUncovered) {
    auto& below = AddNamed<Pad>("below", {20, 0});
    auto& above = AddNamed<Pad>("above", {});
    above.onClick = [&] { above.Object().SetActive(false); };
    const Vec2 spot = scene.CenterOf(above);
    // Taps once, lets the pause go by and tells whether below was clicked meanwhile. It empties
    // the list, so no tap sees the click of an earlier one.
    const auto tap = [&](Vec2 place, double pause) {
        scene.input.PressFinger(0, place);
        scene.Frames(2);
        scene.Lift(0);
        scene.Run(pause);
        const auto told = Told();
        return std::ranges::find(told, "below click") != told.end();
    };
    // Both pads cover the spot. The first tap hits above, which hides; the second and third come
    // too quickly and don't click below. The fourth gets through.
    for (int taps = 0; taps < 3; taps++) EXPECT_FALSE(tap(spot, 0.1)) << taps;
    EXPECT_TRUE(tap(spot, 0.1)) << "whoever goes on tapping means it";
    EXPECT_TRUE(tap(spot, 0.5));

    above.Object().SetActive(true);
    // This tap goes to above again. After the longer pause the very next one reaches below, with
    // none lost.
    EXPECT_FALSE(tap(spot, 0.5));
    EXPECT_TRUE(tap(spot, 0.5));

    above.Object().SetActive(true);
    EXPECT_FALSE(tap(spot, 0.1));
    // The pause was short this time, but below is now 300 away from the last tap, so the next one
    // counts at once.
    Rectangle::Of(below.Object()).SetAnchoredPosition({300, 0});
    EXPECT_TRUE(tap(scene.CenterOf(below), 0.1));
}

TEST_F(Events, AFingerThatComesBackAtOnceFindsTheNextRowOfAList) {
    auto& list = AddNamed<Slope>("list", {});
    auto& row = AddNamed<Pad>("row", {}, &list.Object());
    auto& next = AddNamed<Pad>("next", {0, -200}, &list.Object());
    scene.Hold(0, row);
    scene.Slide(0, scene.CenterOf(row) + Vec2{0, 30});
    scene.Lift(0);
    // The rows move as if the list had scrolled, so the tap lands where the first press began, but
    // on another row. It counts at once, for the press before it was a drag and not a click.
    Rectangle::Of(row.Object()).SetAnchoredPosition({0, 200});
    Rectangle::Of(next.Object()).SetAnchoredPosition({});
    Told();
    scene.Tap(next);
    EXPECT_THAT(Told(), testing::Contains("next click"));
}

TEST_F(Events, AControlThatIsTakenAwayGetsItsReleaseFirst) {
    Pool& pool = Pool::Create("Pads", &scene.canvas.Object());
    auto& source = SceneObject::CreateTemplate("pad");
    source.Add<Image>();
    source.Add<Pad>();
    Pad* pad = nullptr;
    // The lambdas hold pad by reference and so act on the one spawned in the current round. Some
    // ways take the pad itself, others its canvas or the whole input, and all must give the same
    // two events.
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"hide", [&] { pad->Object().SetActive(false); }},
        {"disable", [&] { pad->SetEnabled(false); }},
        {"despawn", [&] { Despawn(pad->Object()); }},
        {"destroy", [&] { pad->Object().Destroy(); }},
        {"hide the canvas", [&] { scene.canvas.Object().SetActive(false); }},
        {"put away", [&] { pad->Object().SetParent(&SceneObject::Templates()); }},
        {"lose the focus", [&] { scene.input.SetFocus(false); }},
        {"window", [&] { scene.events.CancelPresses(); }},
    };
    for (const auto& [name, takeAway] : ways) {
        pad = pool.Spawn(source).Find<Pad>();
        scene.Hold(0, *pad);
        Told();
        takeAway();
        scene.Frames(1);
        EXPECT_EQ(Told(), (Texts{"pad cancelled", "pad exit"})) << name;
        // The press is over already, so the real lift must not reach the pad as a second release.
        scene.Lift(0);
        scene.Frames(1);
        EXPECT_EQ(Told(), Texts{}) << name;
        // Two of the ways change more than the pad, so canvas and focus are restored before the
        // next round.
        scene.canvas.Object().SetActive(true);
        scene.input.SetFocus(true);
        pool.Clear();
        pool.DespawnAll();
        scene.Run(0.5); // or the next press were the second of a double tap
    }
}

TEST_F(Events, SwitchingMultiTouchOffReleasesTheOtherFingers) {
    auto& first = AddNamed<Pad>("first", {-300, 0});
    auto& second = AddNamed<Pad>("second", {});
    auto& third = AddNamed<Pad>("third", {300, 0});
    third.onClick = [&] { scene.input.SetMultiTouch(false); };
    scene.Hold(0, first);
    scene.Hold(1, second);
    Told();
    // Finger 2 switches multi-touch off in the middle of its own click, and still gets its exit.
    // Then finger 1 is cancelled, while finger 0 stays and clicks as usual when it is lifted.
    scene.Tap(third, 2);
    scene.Frames(1);
    EXPECT_EQ(Told(), (Texts{"third enter", "third down", "third up", "third click", "third exit",
                             "second cancelled", "second exit"}));
    scene.Lift(0);
    EXPECT_EQ(Told(), (Texts{"first up", "first click", "first exit"}));
}

TEST_F(Events, AControlThatHidesInItsOwnClickGetsItsExitFirst) {
    auto& pad = AddNamed<Pad>("pad", {});
    pad.onClick = [&] {
        // The exit is sent within this call, before it returns, which puts it ahead of the next
        // line's entry.
        pad.Object().SetActive(false);
        pad.Say("hidden");
    };
    scene.Tap(pad);
    EXPECT_EQ(Told(),
              (Texts{"pad enter", "pad down", "pad up", "pad click", "pad exit", "pad hidden"}));
}

TEST_F(Events, TwoThumbsLoseAndDoubleNothing) {
    auto& stick = AddNamed<Stick>("stick", {-500, 0});
    std::vector<int> clicks(10);
    std::vector<Button*> buttons;
    for (int i = 0; i < 10; i++) {
        // 50 wide and 60 apart, so no two overlap and a tap can hit just one.
        buttons.push_back(&scene.AddBox<Button>({float(i) * 60, 200}, {50, 50}));
        buttons.back()->OnClicked.Connect([&clicks, i] { clicks[size_t(i)]++; });
    }
    scene.Hold(0, stick);
    for (int i = 0; i < 10; i++) {
        // With i + 1 the first round moves the finger too; one that keeps still would give no
        // drag, and the total would fall short of 11.
        scene.input.MoveFinger(0, scene.CenterOf(stick) + Vec2{float(i + 1), 0});
        scene.Tap(*buttons[size_t(i)], 1);
    }
    EXPECT_EQ(clicks, std::vector<int>(10, 1));
    EXPECT_EQ(Told().size(), 11u); // down and ten drags
}

TEST_F(Events, AStickBelongsToTheFingerThatTookItFirst) {
    auto& stick = AddNamed<Stick>("stick", {});
    scene.Hold(0, stick);
    // Still on the stick, 30 from its centre, but finger 0 has it, so nothing that finger 1 does
    // here is told. Once finger 0 is lifted, finger 1 may take it.
    scene.Hold(1, stick, {30, 0});
    scene.Slide(1, {0, 0});
    scene.Lift(1);
    scene.Slide(0, scene.CenterOf(stick) + Vec2{10, 0});
    scene.Lift(0);
    EXPECT_EQ(Told(), (Texts{"stick down", "stick drag 10", "stick up"}));
    scene.Hold(1, stick);
    EXPECT_EQ(Told(), Texts{"stick down"});
}

TEST_F(Events, PointersTellWhereWhenAndHowOftenTheyWerePressed) {
    struct Witness : Component, ClickHandler {
        void OnPointerClick(Pointer& pointer) override { counts.push_back(pointer.clickCount); }
        std::vector<int> counts;
    };
    auto& witness = AddNamed<Witness>("witness", {});
    // Lies on the witness as its child and is what the finger hits. It has no click listener, so
    // clicks go up to the witness.
    auto& picture = AddNamed<Image>("picture", {}, &witness.Object());
    scene.Hold(4, witness, {10, 0});
    // Read only while the finger is down, because the lift ends the pointer.
    const Pointer& pointer = *scene.events.FindPointer(4);
    EXPECT_EQ(pointer.hit, &picture.Object());
    EXPECT_EQ(pointer.pressPosition, Vec2(970, 540));
    EXPECT_EQ(pointer.pressTime, RealNow());
    scene.Lift(4);
    // Follows the first click at once and 10 pixels beside it, so it counts as the second. After a
    // pause of 1 the count starts again.
    scene.Tap(witness);
    scene.Run(1);
    scene.Tap(witness);
    EXPECT_EQ(witness.counts, (std::vector{1, 2, 1}));
}

// ---- Controls

TEST_F(Events, AClickNeedsPressAndReleaseOnTheSameUsableButton) {
    auto& button = AddNamed<Button>("button", {});
    auto& other = AddNamed<Button>("other", {200, 0});
    Group& group = scene.canvas.Object().Add<Group>();
    int clicks = 0;
    button.OnClicked.Connect([&] { clicks++; });
    // Adds 100, so that a click on the wrong button can't pass for one on the right button in the
    // sum.
    other.OnClicked.Connect([&] { clicks += 100; });

    // Three presses that must not click: one lifted on another button, one begun while the button
    // was unusable, and one inside a group that is switched off. By then the button's own setting
    // is on again, so its Disabled state comes from the group.
    scene.Hold(0, button);
    scene.Slide(0, scene.CenterOf(other));
    scene.Lift(0);
    button.SetInteractable(false);
    scene.Hold(0, button);
    button.SetInteractable(true); // too late for this press
    scene.Lift(0);
    group.SetInteractable(false);
    scene.Tap(button);
    EXPECT_EQ(button.State(), ControlState::Disabled);
    EXPECT_EQ(clicks, 0);

    group.SetInteractable(true);
    // A tap, a direct call and Submit give one click each. Submit finds the button because the tap
    // has selected it.
    scene.Tap(button);
    scene.events.Click(button.Object());
    scene.events.Submit();
    EXPECT_EQ(clicks, 3);
}

TEST_F(Events, TheClickedControlIsSelectedBeforeItsListenersRun) {
    auto& button = AddNamed<Button>("button", {});
    auto& panel = AddNamed<Image>("panel", {300, 0});
    const SceneObject* selected = nullptr;
    // Noted inside the listener, since a look after the tap wouldn't tell which came first.
    button.OnClicked.Connect([&] { selected = scene.events.Selected(); });
    scene.Tap(button);
    EXPECT_EQ(selected, &button.Object());
    EXPECT_EQ(button.State(), ControlState::Selected);
    scene.Tap(panel);
    EXPECT_EQ(scene.events.Selected(), nullptr);
    EXPECT_EQ(button.State(), ControlState::Normal);
}

TEST_F(Events, TheFirstToggleThatIsLeftIsTurnedOn) {
    auto& group = scene.canvas.Object().Add<ToggleGroup>();
    // Off until a has been destroyed, so the group has to choose with only b left.
    group.SetEnabled(false);
    AddNamed<Toggle>("a", {0, 0}).Object().Destroy();
    const auto& b = AddNamed<Toggle>("b", {100, 0});
    scene.Frames(1);
    group.SetEnabled(true);
    scene.Frames(1);
    EXPECT_TRUE(b.IsOn());
}

TEST_F(Events, ExactlyOneToggleOfAGroupIsOn) {
    auto& group = scene.canvas.Object().Add<ToggleGroup>();
    Toggle* toggles[3];
    for (int i = 0; i < 3; i++) {
        toggles[i] = &AddNamed<Toggle>(std::array{"a", "b", "c"}[size_t(i)], {float(i) * 100, 0});
        // Captures the pointer by value, because i goes on changing and is gone after the loop.
        toggles[i]->OnValueChanged.Connect([toggle = toggles[i]](bool isOn) {
            s_told.push_back(toggle->Object().Name() + (isOn ? " on" : " off"));
        });
    }
    auto& [a, b, c] = toggles;
    // Nobody has touched a toggle yet: the group itself turns on the first one, and its listener
    // hears of it.
    scene.Frames(1);
    EXPECT_EQ(Told(), Texts{"a on"});
    scene.Tap(*b);
    EXPECT_EQ(Told(), (Texts{"a off", "b on"}));
    // A tap on the toggle that is on leaves it on but tells it again. SetOn tells only of changes
    // and is silent here, while TurnOn tells even without one.
    scene.Tap(*b);
    EXPECT_EQ(Told(), Texts{"b on"});
    b->SetOn(true);
    EXPECT_EQ(Told(), Texts{});
    b->TurnOn();
    EXPECT_EQ(Told(), Texts{"b on"});
    // Neither c's listener nor that of b, which loses its place, hears of this, yet the group
    // knows its new active toggle.
    c->SetOnSilently(true);
    EXPECT_EQ(Told(), Texts{});
    EXPECT_EQ(group.Active(), c);

    a->Join(a->Object().Add<ToggleGroup>()); // in place of the one above it
    a->SetOn(true);
    EXPECT_TRUE(a->IsOn() && c->IsOn());
}

TEST_F(Events, AnotherModuleMayDriveAPointerOfItsOwn) {
    // Moves a pointer that the event system did not make. Move finds what lies under it and tells
    // the enter; the click goes straight to the listeners without Press or Release, so the pad
    // hears no down or up.
    struct VirtualCursor : Component, InputModule {
        void Process() override {
            pointer.id = -1;
            auto& events = World::Current().Get<EventSystem>();
            events.Move(pointer, place);
            if (World::Current().Get<Input>().IsPressed("Fire1"))
                EventSystem::Send<ClickHandler>(pointer.hit.Get(),
                                                [&](auto& it) { it.OnPointerClick(pointer); });
        }
        Pointer pointer;
        Vec2 place;
    };
    auto& pad = AddNamed<Pad>("pad", {});
    auto& cursor = scene.Add<VirtualCursor>();
    scene.events.SetModule(&cursor);
    cursor.place = scene.CenterOf(pad);
    scene.input.SetButton("Fire1", true);
    scene.Tap(pad); // touches mean nothing meanwhile
    EXPECT_EQ(Told(), (Texts{"pad enter", "pad click"}));

    // The end of the module is enough to give the touches back, without another SetModule. The
    // finger then brings its usual five events: enter, down, up, click and exit.
    cursor.Object().Destroy();
    scene.Frames(1);
    scene.Tap(pad);
    EXPECT_EQ(Told().size(), 5u);
}

// ---- Keys and controllers

TEST_F(Events, KeysSticksAndTheMouseHoldTheirControlsLikeFingers) {
    Fingers fingers;
    // The events of a frame in which all three are pressed come in the order of this list, not in
    // that of the buttons set below.
    fingers.controls = {{"aim", {.stick = "Right", .followsMouse = true}},
                        {"jump", {.button = "Space", .isOfFight = true}},
                        {"move", {.keys = {"W", "A", "S", "D"}, .stick = "Left"}}};
    scene.world.Get<KeyFingers>().SetFingers(&fingers);
    auto& move = AddNamed<Stick>("move", {-500, 0});
    AddNamed<Stick>("aim", {500, 0});
    auto& jump = AddNamed<Pad>("jump", {300, 0});

    scene.input.SetButton("D", true);
    // Half to the left makes a drag of -50, while the D key makes 100, the full distance.
    scene.input.SetStick("Right", {-0.5f, 0});
    scene.input.SetButton("Space", true);
    scene.Frames(1);
    EXPECT_EQ(Told(), (Texts{"aim down", "aim drag -50", "jump enter", "jump down", "move down",
                             "move drag 100"}));
    EXPECT_TRUE(scene.input.Touches().empty());

    scene.input.SetStick("Right", {});
    scene.input.SetButton("Space", false);
    // Hiding ends the presses of jump and move at once, in the order of these lines; the release
    // of aim follows with the frame. D stays down, which matters when move is shown again.
    jump.Object().SetActive(false);
    move.Object().SetActive(false);
    scene.Frames(1);
    EXPECT_EQ(Told(), (Texts{"jump cancelled", "jump exit", "move up", "aim up"}));

    scene.input.SetButton("Space", true); // hidden ones can't be pressed
    scene.Frames(1);
    EXPECT_EQ(Told(), Texts{});
    jump.Object().SetActive(true);
    move.Object().SetActive(true);
    scene.Frames(1);
    EXPECT_EQ(Told(), (Texts{"move down", "move drag 100"})); // the button wants another press
    scene.input.SetButton("D", false);
    scene.input.SetButton("Space", false);
    scene.Frames(1);
    Told();

    scene.input.SetButton("Space", true);
    scene.Frames(1);
    // Has the place and size of jump and covers it, so the press beneath is cancelled although
    // Space is still down.
    AddNamed<Image>("window", {300, 0}); // opens above it
    scene.Frames(1);
    EXPECT_EQ(Told(), (Texts{"jump enter", "jump down", "jump cancelled", "jump exit"}));

    // x 960 is the middle of the screen, so the aim has no sideways part and the drag is 0.
    scene.input.MoveMouse({960, 900});
    scene.input.SetMouseButton(0, true); // on the field
    scene.Frames(1);
    EXPECT_EQ(Told(), (Texts{"aim down", "aim drag 0"}));
}

TEST_F(Events, AKeyThatIsPressedTwiceQuicklyAnswersOnlyWhatWasThereTheFirstTime) {
    Fingers fingers;
    fingers.controls = {{"answer", {.button = "Return"}}};
    scene.world.Get<KeyFingers>().SetFingers(&fingers);
    std::vector<Pad*> questions;
    for (const char* name : {"first", "second"}) {
        // The position is worked out before the question is added, so the first lies at 0 and the
        // second at 300. Neither name is that of the control; the key has to find them by their
        // tag.
        questions.push_back(&AddNamed<Pad>(name, {float(questions.size()) * 300, 0}));
        questions.back()->Object().SetTag("answer");
        questions.back()->Object().SetActive(false);
    }
    // Holds the key for two frames, waits 0.1 after letting go and gives the names of all that
    // were clicked, run together.
    const auto press = [&] {
        scene.input.SetButton("Return", true);
        scene.Frames(2);
        scene.input.SetButton("Return", false);
        scene.Run(0.1);
        std::string answered;
        for (const std::string& told : Told())
            if (told.ends_with(" click")) answered += told.substr(0, told.find(' '));
        return answered;
    };
    questions[0]->onClick = [&] {
        questions[0]->Object().SetActive(false);
        questions[1]->Object().SetActive(true);
    };
    // A press in vain counts as well: the question that appears right after it is not answered by
    // the five quick presses that follow, as none of them leaves a long enough pause.
    EXPECT_EQ(press(), "");
    questions[0]->Object().SetActive(true); // by what listens to the key itself, such as a talk
    for (int presses = 0; presses < 5; presses++) EXPECT_EQ(press(), "") << presses;
    scene.Run(0.3);
    EXPECT_EQ(press(), "first");
    // The click on first has just shown second, so these two presses come too soon for it. Another
    // 0.1 on top of the one in press() is pause enough.
    EXPECT_EQ(press(), "");
    EXPECT_EQ(press(), "") << "however often";
    scene.Run(0.1);
    EXPECT_EQ(press(), "second");
    EXPECT_EQ(press(), "second") << "it is the same as before";

    questions[1]->Object().SetTag(""); // its answer is another one now
    EXPECT_EQ(press(), "");
}

TEST_F(Events, WhatAKeyHasOpenedItClosesAlsoWhenItIsHammered) {
    Fingers fingers;
    fingers.controls = {{"close", {.button = "M"}}, {"open", {.button = "M"}}};
    scene.world.Get<KeyFingers>().SetFingers(&fingers);
    auto& open = AddNamed<Pad>("open", {300, 0});
    auto& close = AddNamed<Pad>("close", {600, 0});
    close.Object().SetActive(false);
    const auto toggle = [&] {
        // The next line reads what this one has set, so exactly one of the two is shown.
        open.Object().SetActive(!open.Object().Active());
        close.Object().SetActive(!open.Object().Active());
    };
    open.onClick = close.onClick = toggle;
    int presses = 0;
    // The first press opens, the second and third do nothing, and the fourth closes. The limit of
    // 9 ends the loop should the closing never come.
    do {
        scene.input.SetButton("M", true);
        scene.Frames(2);
        scene.input.SetButton("M", false);
        scene.Run(0.1);
    } while (++presses < 9 && close.Object().Active());
    EXPECT_EQ(presses, 4);
}

TEST_F(Events, AKeyLetsGoOfAControlThatIsDestroyedWithinAListUnderTheSameFinger) {
    Fingers fingers;
    fingers.controls = {{"row", {.button = "Return"}}};
    scene.world.Get<KeyFingers>().SetFingers(&fingers);
    auto& list = AddNamed<Slope>("list", {});
    auto& row = AddNamed<Pad>("row", {}, &list.Object());
    scene.input.SetButton("Return", true);
    scene.Frames(1);
    // Return stays down and the list lies at the same place, yet the press does not pass to it:
    // the list hears nothing, and the pointer is gone.
    row.Object().Destroy();
    scene.Frames(2);
    EXPECT_EQ(Told(), (Texts{"row enter", "row down", "row cancelled", "row exit"}));
    EXPECT_FALSE(scene.events.FindPointer(100));
}

TEST_F(Events, TheMouseAimsAcrossTheControlsOfTheFightOnceKeysHoldThem) {
    Fingers fingers;
    fingers.controls = {{"aim", {.followsMouse = true, .isOfFight = true}},
                        {"move", {.keys = {"W"}, .isOfFight = true}},
                        {"pause", {.button = "P"}}};
    scene.world.Get<KeyFingers>().SetFingers(&fingers);
    auto& move = AddNamed<Stick>("move", {-500, 0});
    AddNamed<Stick>("aim", {500, 0});
    auto& pause = AddNamed<Stick>("pause", {0, 300});
    const auto click = [&](Stick& control) {
        scene.input.MoveMouse(scene.CenterOf(control));
        scene.input.SetMouseButton(0, true);
        scene.Frames(1);
        scene.input.SetMouseButton(0, false);
        scene.Frames(1);
    };
    // No key has held a control yet, so the mouse presses move as a finger would.
    click(move);
    EXPECT_EQ(Told(), (Texts{"move down", "move up"}));
    // W has no sideways part, hence the drag of 0. It stays down to the end, so move is not
    // released again.
    scene.input.SetButton("W", true);
    scene.Frames(1);
    EXPECT_EQ(Told(), (Texts{"move down", "move drag 0"}));
    // The same click as before now aims instead: move lies left of the middle, so aim is dragged
    // 100 to the left.
    click(move);
    EXPECT_EQ(Told(), (Texts{"aim down", "aim drag -100", "aim up"}));
    click(pause);
    // pause is not marked as part of the fight and can still be clicked. The matcher allows for
    // other events and any order.
    EXPECT_THAT(Told(), testing::IsSupersetOf({"pause down", "pause up"}));
}
