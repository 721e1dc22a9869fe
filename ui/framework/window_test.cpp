/*
 * Tests windows, sub-windows and widgets in a headless scene with one main level, a Gauge and a
 * Counter. The window classes write their hooks and signals into s_story, so a test can compare
 * order as well as outcome. The base usage shows the Counter and an open top-level window asks for
 * the Gauge, so the visible one of the two tells whose record counts.
 */
#include "ui/framework/window.h"

#include "engine/fields.h"
#include "engine/testing/authored.h"
#include "engine/ui/button.h"
#include "engine/ui/headless_interface.h"
#include "ui/framework/main_level.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using engine::Vec3;
using Kelvane::Panel;
using Kelvane::Widget;
using Kelvane::WidgetUsageConfig;
using Kelvane::Window;
using testing::ElementsAre;

namespace {

std::vector<std::string> s_story; // what happened, in order

struct Gauge : Widget {};
struct Counter : Widget {};
struct GoldCounter : Counter {};

struct Level : Kelvane::SceneBase, Kelvane::IMainLevel {
    void ToggleMainView(bool isShown) override { isMainViewShown = isShown; }
    bool isMainViewShown = true;
};

struct Noted : Window {
    void OnCreate() override {
        Window::OnCreate();
        OnEnter.Connect([this] { Note("entered"); });
        OnLeave.Connect([this] { Note("left"); });
    }
    void Note(std::string_view what) { s_story.push_back(GetName() + " " + std::string(what)); }
    // The tense tells them apart: "enters" is the hook inside Enter, "entered" the signal one
    // frame later.
    void EnterImpl() override { Note("enters"); }
    void LeaveImpl() override { Note("leaves"); }
    void ResetWindow() override { Note("resets"); }
    Widget::Usage m_widgetConfig() const override { return WidgetUsageConfig::Of<Gauge>(); }
};
struct Shop : Noted {};
struct Page : Noted {};
struct Map : Noted {
    // Passes on the fields of Window, as one test sets m_quittableTime on a Map.
    static void Describe(engine::Fields<Map>& fields) { fields.Base<Window>(); }
};

struct Info : Panel {
    void EnterImpl() override { s_story.push_back(GetName() + " enters"); }
};

struct Windows : testing::Test {
    engine::HeadlessInterface scene;
    Level& level = scene.Add<Level>();
    Gauge& gauge = scene.Add<Gauge>();
    Counter& counter = scene.Add<Counter>();

    Windows() {
        // Story and base usage are static and would carry over from the test before.
        s_story.clear();
        Widget::SetBaseUsage(WidgetUsageConfig::Of<Counter>());
    }

    template <class T> T& AddWindow(std::string_view name, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(name, parent ? parent : &scene.canvas.Object());
        return object.Add<T>();
    }
};

SceneObject& AddFolder(SceneObject& parent, std::string_view name) {
    return SceneObject::Create(name, &parent);
}

} // namespace

TEST_F(Windows, OneOpensAfterTheOther) {
    auto& shop = AddWindow<Shop>("Shop");
    auto& map = AddWindow<Map>("Map");
    // Invisible but not yet closed: the scale is zero for the first frame, and only then does the
    // object become inactive.
    EXPECT_EQ(shop.Object().LocalScale(), (Vec3{0, 0, 0}));
    scene.Frames(1);
    EXPECT_FALSE(shop.Object().Active());

    std::vector<std::string_view> opened;
    Window::onEnteredAnyParentWindow.Connect(
        &level, [&](Window& window) { opened.push_back(window.Class().name); });
    engine::SetTimeScale(0); // windows open while the game stands still
    scene.Frames(1);
    Window::Get<Shop>().Enter();
    shop.Enter();
    EXPECT_EQ(Window::Current(), &shop);
    EXPECT_EQ(shop.Object().LocalScale(), (Vec3{0, 1, 1}));
    EXPECT_TRUE(gauge.Object().Active());
    EXPECT_FALSE(counter.Object().Active());
    EXPECT_FALSE(scene.input.MultiTouch());
    // Three frames are 0.05 seconds, half of the 0.1 second tween; four more take it past the end.
    // The main view stays until then.
    scene.Frames(3);
    EXPECT_NEAR(shop.Object().LocalScale().x, 0.5f, 0.01f);
    EXPECT_TRUE(level.isMainViewShown);
    scene.Frames(4);
    EXPECT_EQ(shop.Object().LocalScale(), (Vec3{1, 1, 1}));
    EXPECT_THAT(opened, ElementsAre("Shop"));
    EXPECT_FALSE(level.isMainViewShown);

    // Shop leaves within this call, which shows the main view again; OnLeave and OnEnter follow a
    // frame later.
    map.Enter();
    EXPECT_EQ(Window::Current(), &map);
    EXPECT_TRUE(level.isMainViewShown);
    EXPECT_THAT(s_story, ElementsAre("Shop enters", "Shop entered", "Shop leaves", "Map enters"));
    scene.Frames(1);
    EXPECT_THAT(s_story, testing::IsSupersetOf({"Shop left", "Map entered"}));
    // Stops the tween, so Map is missing from the opened windows even after 20 frames.
    map.Leave(); // before it was fully open
    scene.Frames(20);
    EXPECT_THAT(opened, ElementsAre("Shop"));
    EXPECT_EQ(Window::Current(), nullptr);
    EXPECT_TRUE(counter.Object().Active()); // one record for each opening, and both are gone
    EXPECT_TRUE(scene.input.MultiTouch());
}

TEST_F(Windows, SubWindowsReplaceEachOtherInsideTheOpenOne) {
    SceneObject& object = SceneObject::Create("Shop", &scene.canvas.Object());
    // Inactive until its children stand, because OnCreate binds them to the fields:
    // DefaultSubWindow, the folder SubWindows and DefaultPanel.
    object.SetActive(false);
    auto& shop = object.Add<Shop>();
    auto& armour = AddWindow<Page>("DefaultSubWindow", &AddFolder(object, "SubWindows"));
    auto& weapons = AddWindow<Page>("Weapons", armour.Object().Parent());
    AddWindow<Info>("DefaultPanel", &object);
    object.SetActive(true);
    scene.Frames(1);

    shop.Enter();
    scene.Frames(1);
    EXPECT_TRUE(weapons.IsSubWindow());
    // What is entered by default comes before the window's own hook. The signals follow in the
    // order in which the Enter calls began, so there Shop is first.
    EXPECT_THAT(s_story, ElementsAre("DefaultPanel enters", "DefaultSubWindow enters",
                                     "Shop enters", "Shop entered", "DefaultSubWindow entered"));
    s_story.clear();
    weapons.Enter();
    EXPECT_FALSE(armour.Object().Active());
    EXPECT_EQ(Window::Current(), &shop);
    scene.Frames(1);
    EXPECT_THAT(s_story, ElementsAre("DefaultSubWindow leaves", "Weapons enters", "Weapons entered",
                                     "DefaultSubWindow left"));

    weapons.Leave();
    EXPECT_EQ(Window::Current(), nullptr);
    EXPECT_TRUE(shop.Object().Active());
    // Leave asks whether the object is active, not whether it is Current, so Shop can still be
    // closed.
    shop.Leave();
    scene.Frames(1);
    s_story.clear();
    shop.Enter(); // what is entered by default is so on every opening
    EXPECT_THAT(s_story,
                ElementsAre("DefaultPanel enters", "DefaultSubWindow enters", "Shop enters"));

    s_story.clear();
    Kelvane::IMainLevel::OnEnterBornPlace.Raise();
    // Weapons is closed at this point and hears of it all the same; the order of the three is left
    // open.
    EXPECT_THAT(s_story, testing::UnorderedElementsAre("Shop resets", "DefaultSubWindow resets",
                                                       "Weapons resets"));
}

TEST_F(Windows, QuitButtonsAreLockedForAWhileOfGameTime) {
    SceneObject& object = SceneObject::Create("Map", &scene.canvas.Object());
    object.SetActive(false);
    auto& map = object.Add<Map>();
    auto& quit = AddWindow<engine::Button>("QuitBtn", &object);
    engine::Authored<float>(map, "m_quittableTime") = 1;
    object.SetActive(true);
    scene.Frames(1);

    map.Enter();
    // 0.9 of the 1 second have passed; the second at time scale 0 adds nothing, so the tap finds
    // the button locked. With 0.2 more it is 1.1, and the tap gets through.
    scene.Run(0.9);
    engine::SetTimeScale(0);
    scene.Run(1);
    scene.Tap(quit);
    EXPECT_EQ(Window::Current(), &map);
    engine::SetTimeScale(1);
    scene.Run(0.2);
    scene.Tap(quit);
    EXPECT_EQ(Window::Current(), nullptr);

    for (int opening = 0; opening < 2; opening++) { // each one counts anew
        map.Enter();
        // Twice 0.6 would make 1.2 and open the lock, but the first wait ended with its opening,
        // so the second stands at 0.6.
        scene.Run(0.6);
        if (opening == 0) map.Leave();
    }
    scene.Tap(quit);
    EXPECT_EQ(Window::Current(), &map);
}

// What is held hides behind the window: it hears of its release, but nothing that it would do.
TEST_F(Windows, OpeningOneReleasesWhatIsHeld) {
    auto& shop = AddWindow<Shop>("Shop");
    auto& trigger = scene.AddBox<engine::Button>({0, 300}, {100, 100});
    int clicks = 0;
    trigger.OnClicked.Connect([&] { clicks++; });
    scene.Frames(1);
    scene.Hold(0, trigger);
    EXPECT_EQ(trigger.State(), engine::ControlState::Pressed);
    // CancelPresses ends the press without a click, so Lift finds nothing left to click.
    shop.Enter();
    EXPECT_NE(trigger.State(), engine::ControlState::Pressed);
    scene.Lift(0);
    EXPECT_EQ(clicks, 0);
}

TEST_F(Windows, AThumbThatStillRestsOnTheScreenLeavesThemToTheOther) {
    auto& shop = AddWindow<Shop>("Shop");
    auto& stick = scene.AddBox<engine::Button>({-500, 0}, {100, 100});
    auto& button = scene.AddBox<engine::Button>({}, {100, 100});
    int clicks = 0;
    button.OnClicked.Connect([&] { clicks++; });
    scene.Frames(1);
    scene.Hold(0, stick);
    // Turns multi-touch off while finger 0 is still down on the stick; finger 1 must be served
    // nonetheless.
    shop.Enter();
    scene.Frames(1);
    scene.Tap(button, 1);
    EXPECT_EQ(clicks, 1);
}

TEST_F(Windows, OneThatIsDestroyedWhileItIsOpenGivesBackWhatItTook) {
    auto& shop = AddWindow<Shop>("Shop");
    scene.Frames(1);
    shop.Enter();
    // Leave doesn't run here: OnDestroy gives back widgets and multi-touch, and s_current turns
    // empty with the window.
    shop.Object().Destroy();
    scene.Frames(2);
    EXPECT_EQ(Window::Current(), nullptr);
    EXPECT_TRUE(scene.input.MultiTouch());
    EXPECT_TRUE(counter.Object().Active());
}

// ---- Widgets

TEST_F(Windows, WidgetsFollowTheTopmostRecord) {
    auto& gold = scene.Add<GoldCounter>();
    const auto shown = [&] {
        std::string names;
        for (Widget* widget : Widget::All())
            if (widget->Object().Active()) names += std::string(widget->Class().name) + " ";
        return names;
    };
    const std::vector<engine::Ref<Widget>> named{&gauge};
    // No usage and a usage without lists both hide everything. Where both lists are given, the
    // types win: GoldCounter replaces Gauge, and an empty type list leaves nothing.
    const std::pair<Widget::Usage, std::string_view> cases[] = {
        {std::nullopt, ""},
        {WidgetUsageConfig{}, ""},
        {WidgetUsageConfig{.RequestWidget = named}, "Gauge "},
        {WidgetUsageConfig::Of<Counter>(), "Counter "}, // and none that derives from it
        {WidgetUsageConfig{named, {{&engine::ClassOf<GoldCounter>()}}}, "GoldCounter "},
        {WidgetUsageConfig{named, WidgetUsageConfig::Types()}, ""},
    };
    for (const auto& [usage, expected] : cases) {
        Widget::ConfigureUsage(gauge, usage);
        EXPECT_EQ(shown(), expected);
        Widget::SetBaseUsage(WidgetUsageConfig::Of<GoldCounter>()); // counts later
        EXPECT_EQ(shown(), expected);
        Widget::RevertUsage(gauge);
        EXPECT_EQ(shown(), "GoldCounter ");
    }
    gold.Object().Destroy();
    scene.Frames(1);
    // The base still asks for GoldCounter, but the only one is destroyed, so nothing is shown.
    Widget::RevertUsage(gauge); // with nothing left to take away
    EXPECT_EQ(shown(), "");
}
