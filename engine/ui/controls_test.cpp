/*
 * Drives controls on a canvas with simulated fingers, mouse and wheel, and checks what a user
 * would notice: values, clicks, positions, what is drawn. Within a test, input and expectations
 * alternate, so a step often relies on the scroll position or click count that the one before has
 * left. The later tests deal with Shop, whose described fields are bound to children or to
 * controls made for them, and with copies that go through a pool more than once.
 */
#include "engine/drawing/draw_passes.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "engine/ui/bind_children.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/headless_interface.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct ControlsOnACanvas : testing::Test {
    HeadlessInterface scene;

    template <class T> T& AddControl(Vec2 position, Vec2 size) {
        T& control = scene.Add<T>(&scene.canvas.Object());
        Rectangle::Of(control.Object()).SetAnchoredPosition(position);
        Rectangle::Of(control.Object()).SetSize(size);
        return control;
    }
};

} // namespace

TEST_F(ControlsOnACanvas, ASliderFollowsTheFingerWithinItsRange) {
    // The slider is 200 wide, so its centre means 10 + 0.5 * 10 = 15, 50 further right is three
    // quarters of the way, 17.5, and 5000 is held at the end, 20. The vertical 300 mustn't matter
    // while the finger drags.
    auto& slider = AddControl<Slider>({}, {200, 40});
    slider.SetRange(10, 20);
    std::vector<float> values;
    slider.OnValueChanged.Connect([&](float value) { values.push_back(value); });
    scene.Hold(0, slider);
    scene.Slide(0, scene.CenterOf(slider) + Vec2{50, 300});
    scene.Slide(0, scene.CenterOf(slider) + Vec2{5000, 0});
    scene.Lift(0);
    EXPECT_EQ(values, (std::vector<float>{15, 17.5f, 20}));
    slider.SetInteractable(false);
    scene.Tap(slider);
    EXPECT_EQ(slider.Value(), 20);
}

TEST_F(ControlsOnACanvas, AListScrollsAndDrawsVisibleRowsOnly) {
    auto& view = AddControl<ScrollView>({}, {300, 400});
    SceneObject& content = view.Content().Object();
    content.Add<ColumnLayout>();
    content.Add<FitContent>().SetFits(false, true);
    std::vector<Button*> rows;
    int clicks = 0;
    for (int i = 0; i < 1000; i++) {
        rows.push_back(&scene.Add<Button>(&content));
        rows.back()->OnClicked.Connect([&] { clicks++; });
    }
    const float rowHeight = Rectangle::Of(rows[0]->Object()).Height();
    EXPECT_EQ(view.NormalizedPosition().y, 1); // and the rows stand in their places by now
    EXPECT_EQ(view.Content().Height(), 1000 * rowHeight);

    scene.world.Draw();
    // The bound is 640 vertices. One quad for each of the 1000 rows would already take 4000, so
    // drawing the whole list can't pass.
    EXPECT_LT(scene.world.Get<DrawPasses>().Take()[0].list->Vertices().size(), 8u * 20 * 4);

    std::vector<Vec2> told;
    view.OnValueChanged.Connect([&](Vec2 position) { told.push_back(position); });
    // The press is on a row, but the drag belongs to the view around it. Once the finger has gone
    // far enough the row loses its press, so no click comes on lifting.
    const Vec2 start = rows[2]->Object().Position().XY();
    scene.input.PressFinger(0, start);
    scene.Frames(1);
    scene.Slide(0, start + Vec2{0, 100});
    EXPECT_EQ(rows[2]->Object().Position().XY(), start + Vec2(0, 100));
    scene.Lift(0);
    EXPECT_EQ(clicks, 0);
    EXPECT_FALSE(told.empty());
    const float lifted = view.NormalizedPosition().y;
    scene.Run(3);
    EXPECT_LT(view.NormalizedPosition().y, lifted); // it glides on

    scene.Hold(0, view);
    scene.Slide(0, scene.CenterOf(view) + Vec2{0, 100});
    scene.Lift(0);
    // The lift after a drag leaves no tap behind, so the finger may come back at once without
    // being taken for a hasty second tap. It then lifts without having moved, hence the one click
    // on the row under it.
    scene.Hold(0, view); // it stands still under a finger that comes back
    scene.Run(0.2);
    scene.Lift(0);
    EXPECT_EQ(clicks, 1);
    clicks = 0;

    view.ScrollToTop();
    const float top = rows[2]->Object().Position().y;
    scene.input.MoveMouse(scene.CenterOf(*rows[2]));
    // Two notches down move the content up by 240, 120 for each. The axis must go back to 0 after
    // one frame, as the wheel is read every frame and would go on scrolling.
    scene.input.SetAxis("Mouse ScrollWheel", -2);
    scene.Frames(1);
    scene.input.SetAxis("Mouse ScrollWheel", 0);
    scene.Run(1);
    EXPECT_NEAR(rows[2]->Object().Position().y, top + 240, 1);

    view.SetNormalizedPosition({0, 0});
    EXPECT_NEAR(view.NormalizedPosition().y, 0, 1e-5f);
    scene.Tap(*rows[999]);
    EXPECT_EQ(clicks, 1);
    auto& bar = *view.Object().FindBelow<ScrollBar>();
    EXPECT_EQ(bar.Value(), 0);
    scene.Hold(0, bar);
    EXPECT_NEAR(view.NormalizedPosition().y, 0.5f, 0.01f);
    scene.Slide(0, {10, 1070}); // the finger needn't stay on it
    EXPECT_EQ(view.NormalizedPosition().y, 1);
    scene.Lift(0);

    // Twice the scale makes the content twice as tall for the view, so the top has to be found
    // from the scaled size, not from the one it was laid out with.
    content.SetLocalScale({2, 2, 1}); // zoomed while it is open
    view.ScrollToTop();
    EXPECT_EQ(view.NormalizedPosition().y, 1);
}

TEST_F(ControlsOnACanvas, ADropdownListLiesAboveItsNeighboursAndClosesWithAnyTouch) {
    // Overriding the factory is how the test gets hold of the list, which Dropdown keeps private.
    // The pointer is good only while the list is shown, since Hide destroys it.
    struct Custom : Dropdown {
        SceneObject& CreateDropdownList(SceneObject& source) override {
            list = &Dropdown::CreateDropdownList(source);
            return *list;
        }
        SceneObject* list = nullptr;
    };
    auto& dropdown = AddControl<Custom>({}, {200, 60});
    auto& neighbour = AddControl<Button>({0, -100}, {400, 100});
    bool isNeighbourClicked = false;
    neighbour.OnClicked.Connect([&] { isNeighbourClicked = true; });
    dropdown.SetOptions({"low", "middle", "high"});
    std::vector<int> chosen;
    dropdown.OnValueChanged.Connect([&](int value) { chosen.push_back(value); });

    scene.Tap(dropdown);
    Button* second = dropdown.list->FindAllBelow<Button>()[2]; // behind the sleeping pattern
    EXPECT_EQ(second->Object().FindBelow<Label>()->Text(), "middle");
    scene.Tap(*second);
    EXPECT_EQ(chosen, std::vector{1});
    EXPECT_FALSE(dropdown.IsShown());

    scene.Tap(dropdown);
    // This press lands on the button that Show spreads around the list. It closes the list and is
    // used up by that, so the neighbour gets its click only from the later tap.
    scene.input.PressFinger(0, {10, 10});
    scene.Frames(1);
    scene.Lift(0);
    EXPECT_FALSE(dropdown.IsShown());
    EXPECT_FALSE(isNeighbourClicked);
    scene.Frames(1);
    scene.Tap(neighbour);
    EXPECT_TRUE(isNeighbourClicked);
}

// ---- Binding

namespace {

struct Shop : Component {
    static void Describe(Fields<Shop>& fields) {
        fields.Add<&Shop::m_confirmBtn, &Shop::m_title, &Shop::m_quitBtns, &Shop::m_authored,
                   &Shop::m_volume, &Shop::m_optional>();
    }
    void OnCreate() override { BindChildren(*this); }

    Ref<Button> m_confirmBtn;
    Ref<Label> m_title;
    std::vector<Ref<Button>> m_quitBtns;
    Ref<Image> m_authored;
    Ref<Slider> m_volume;
    Ref<SceneObject> m_optional;
};

} // namespace

TEST_F(ControlsOnACanvas, DescribedFieldsFindTheirChildren) {
    auto& window = SceneObject::Create("Window", &scene.canvas.Object());
    // The window sleeps while it is put together, so Shop binds only at SetActive(true), when the
    // children exist and m_authored has been set.
    window.SetActive(false);
    auto& box = SceneObject::Create("Box", &window);
    auto& confirm = SceneObject::Create("ConfirmBtn", &box).Add<Button>();
    auto& quit = SceneObject::Create("QuitBtn", &box).Add<Button>();
    auto& quitToo = SceneObject::Create("QuitBtn 2", &box).Add<Button>();
    auto& other = SceneObject::Create("Other", &box).Add<Image>();
    // The name of this child fits m_authored, yet the field already points to Other and has to
    // keep it.
    SceneObject::Create("Authored", &box).Add<Image>();
    auto& shop = window.Add<Shop>();
    shop.m_authored = &other;
    window.SetActive(true);

    EXPECT_EQ(shop.m_confirmBtn, &confirm);
    EXPECT_EQ(shop.m_quitBtns, (std::vector<Ref<Button>>{&quit, &quitToo}));
    EXPECT_EQ(shop.m_authored, &other);
    EXPECT_TRUE(shop.m_title && shop.m_volume); // made, as nobody has drawn them
    EXPECT_FALSE(shop.m_optional);
}

TEST_F(ControlsOnACanvas, PooledOnesKnowTheirChildrenInEveryLife) {
    SceneObject& source = SceneObject::CreateTemplate("Shop");
    source.Add<Shop>();
    SceneObject::Create("ConfirmBtn", &source).Add<Button>();
    SceneObject::Create("QuitBtn", &source).Add<Button>();
    Pool& pool = Pool::Create("Shops", &scene.canvas.Object());
    for (int life = 0; life < 3; life++) {
        auto& shop = pool.Spawn(*source.Find<Shop>(), {});
        EXPECT_EQ(shop.m_confirmBtn, shop.Object().FindBelow<Button>());
        EXPECT_EQ(shop.m_quitBtns.size(), 1);
        // The template has no slider, so the first life makes it. A count of 2 later would mean
        // that another one was made for a copy that was already complete.
        EXPECT_EQ(shop.Object().FindAllBelow<Slider>().size(), 1); // made once
        Despawn(shop.Object());
    }
}

TEST_F(ControlsOnACanvas, PlainOnesWorkInEveryLife) {
    SceneObject& source = SceneObject::CreateTemplate("Row");
    SceneObject::Create("Toggle", &source).Add<Toggle>();
    SceneObject::Create("Slider", &source).Add<Slider>();
    SceneObject::Create("List", &source).Add<ScrollView>();
    Pool& pool = Pool::Create("Rows", &scene.canvas.Object());
    for (int life = 0; life < 2; life++) {
        SceneObject& row = pool.Spawn(source);
        auto& toggle = *row.FindBelow<Toggle>();
        toggle.SetOn(true);
        EXPECT_TRUE(toggle.Object().Child("Mark")->Find<Image>()->Enabled());
        auto& slider = *row.FindBelow<Slider>();
        slider.SetValue(0.25f);
        EXPECT_EQ(slider.Object().Child("Fill")->Find<Image>()->FillAmount(), 0.25f);
        row.FindBelow<ScrollView>()->ScrollToTop();
        scene.Frames(2);
        Despawn(row);
    }
}

TEST_F(ControlsOnACanvas, AWindowThatNobodyHasDrawnIsTidyAndWorks) {
    auto& shop = scene.Add<Shop>(&scene.canvas.Object());
    scene.world.Draw();
    bool isClicked = false;
    shop.m_confirmBtn->OnClicked.Connect([&] { isClicked = true; });
    scene.Tap(*shop.m_confirmBtn);
    EXPECT_TRUE(isClicked);

    // Each area is relative to its own object, so the corners go to world space before areas of
    // different objects are compared.
    const auto areaOf = [](const Component& part) {
        const Rect area = Rectangle::Of(part.Object()).Area();
        return Rect{part.Object().ToWorld(area.min), part.Object().ToWorld(area.max)};
    };
    const Component* parts[] = {shop.m_confirmBtn.Get(), shop.m_title.Get(), shop.m_authored.Get(),
                                shop.m_volume.Get()};
    for (const Component* part : parts) {
        EXPECT_EQ(areaOf(*part).Within(areaOf(shop)).Size(), areaOf(*part).Size());
        for (const Component* other : parts)
            EXPECT_TRUE(part == other || !areaOf(*part).Overlaps(areaOf(*other)));
    }
}
