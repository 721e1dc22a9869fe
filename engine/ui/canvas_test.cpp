/*
 * Checks where rectangles stand, what touches meet and what gets drawn, in a headless scene. Each
 * test starts with an overlay canvas on a screen of the reference size, so a unit is a pixel and
 * the middle lies at (960, 540). Results are read as positions of objects, as elements hit at a
 * point of the screen, or as vertices in the passes of a draw. Hit tests and draws bring the
 * canvases up to date themselves, so a test may change something and ask at once.
 */
#include "engine/ui/canvas.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/draw_passes.h"
#include "engine/headless_scene.h"
#include "engine/input/input.h"
#include "engine/pool.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/screen_margin.h"
#include "engine/ui/scroll_view.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct OnACanvas : testing::Test {
    HeadlessScene scene;
    Canvas& canvas = scene.Add<Canvas>(); // 1920 x 1080 units on a screen of this size

    // The screen size outlives the scene, so a test that changes it would otherwise upset the next
    // one.
    ~OnACanvas() override { SetScreenSize({1920, 1080}); }

    // With the anchors left as they are, the position counts from the middle of the parent.
    Image& AddImage(Vec2 position, Vec2 size, SceneObject* parent = nullptr) {
        Image& image = scene.Add<Image>(parent ? parent : &canvas.Object());
        image.Place().SetAnchoredPosition(position);
        image.Place().SetSize(size);
        return image;
    }
    std::vector<const Element*> HitsAt(Vec2 point) {
        return scene.world.Get<Canvases>().HitsAt(point);
    }
    std::vector<DrawPass> Draw() {
        scene.world.Draw();
        return scene.world.Get<DrawPasses>().Take();
    }
    size_t QuadCount() {
        size_t count = 0;
        // A quad has four vertices. Every call draws once more and takes the passes away.
        for (const DrawPass& pass : Draw()) count += pass.list->Vertices().size() / 4;
        return count;
    }
    using Hits = std::vector<const Element*>;
};

} // namespace

TEST_F(OnACanvas, ARectangleFollowsItsAnchorsOnTheNextLine) {
    Image& panel = AddImage({100, 50}, {400, 200});
    // The middle of the screen plus the position: 960 + 100 and 540 + 50.
    EXPECT_EQ(panel.Object().Position().XY(), Vec2(1060, 590));

    Image& bar = AddImage({}, {}, &panel.Object());
    bar.Place().SetAnchors({0, 1}, {1, 1});
    bar.Place().SetPivot({0, 1});
    bar.Place().SetOffsets({10, -30}, {-10, -5});
    // The anchors span the upper edge, so the width is 400 less 10 on either side, and the height
    // runs from -30 to -5.
    EXPECT_EQ(bar.Place().Size(), Vec2(380, 25));
    EXPECT_EQ(bar.Object().Position().XY(), Vec2(870, 685)); // upper left corner, less 10 and 5

    panel.Place().SetSize({600, 200});
    EXPECT_EQ(bar.Place().Width(), 580);
    // The panel now begins at 1060 - 300 = 760, and the bar 10 further right.
    EXPECT_EQ(bar.Object().Position().XY(), Vec2(770, 685));

    bar.Object().SetLocalPosition({0, 0, 3}); // the parent's pivot
    // The anchor point is the upper left corner of the panel, at (-300, 100) from its pivot.
    // Standing on the pivot therefore means (300, -100) from there.
    EXPECT_EQ(bar.Place().AnchoredPosition(), Vec2(300, -100));
    EXPECT_EQ(bar.Object().LocalPosition(), Vec3(0, 0, 3));
}

TEST_F(OnACanvas, CopiesStandWhereTheirNewParentPutsThem) {
    auto& row = SceneObject::CreateTemplate("Row");
    auto& image = row.Add<Image>();
    image.Place().SetAnchors({1, 0});
    image.Place().SetAnchoredPosition({-20, 30});
    Image& panel = AddImage({}, {400, 200});
    Pool& pool = Pool::Create("Rows");

    // The first life ends at a place set by hand, so the second one shows whether anything of it
    // survives in the pool.
    for (int life = 0; life < 2; life++) {
        SceneObject& copy = pool.Spawn(row, &panel.Object());
        // The lower right corner of the panel lies 200 right of the middle and 100 below it; from
        // there it goes 20 left and 30 up.
        EXPECT_EQ(copy.Position().XY(), Vec2(960 + 180, 540 - 70));
        copy.SetPosition({3, 4});
        EXPECT_EQ(copy.Position().XY(), Vec2(3, 4));
        pool.Despawn(copy);
    }
}

// On 960 x 720 the ratios are 0.5 and 0.67. The smaller one counts, and 720 pixels become 1440
// units.
TEST_F(OnACanvas, TheReferenceFitsWholeOnEveryScreen) {
    struct {
        Vec2 screen, size;
        float pixelsPerUnit;
    } const cases[] = {{{1280, 720}, {1920, 1080}, 2 / 3.0f},
                       {{2400, 1080}, {2400, 1080}, 1},
                       {{960, 720}, {1920, 1440}, 0.5f}};
    for (const auto& [screen, size, pixelsPerUnit] : cases) {
        SetScreenSize(screen);
        scene.Frames(1);
        EXPECT_EQ(canvas.Size(), size);
        EXPECT_FLOAT_EQ(canvas.PixelsPerUnit(), pixelsPerUnit);
        EXPECT_EQ(canvas.Object().Position().XY(), screen * 0.5f);
    }
    canvas.SetConstantPixels(2);
    // Still the last screen, 960 x 720, now with 2 pixels to a unit. No frame is needed, as the
    // setter fits the canvas at once.
    EXPECT_EQ(canvas.Size(), Vec2(480, 360));
}

TEST_F(OnACanvas, AWiderScreenMovesWhatIsOnCanvasesWithinToo) {
    SceneObject& page = SceneObject::Create("Page", &canvas.Object());
    page.Add<Canvas>().SetOrder(1);
    Rectangle::Of(page).Fill();
    Image& button = AddImage({50, 0}, {100, 100}, &page);
    button.Place().SetAnchors({0, 0.5f}, {0, 0.5f});
    // The height stays, so a unit stays a pixel. The button keeps 50 pixels from the left edge,
    // though in units its middle goes from -910 to -1150 and back; an old list of targets would
    // miss it.
    for (const float width : {1920.0f, 2400.0f, 1920.0f}) {
        SetScreenSize({width, 1080});
        scene.Frames(1);
        EXPECT_EQ(HitsAt({50, 540}), std::vector<const Element*>{&button}) << width;
    }
}

TEST_F(OnACanvas, WhatIsAnchoredToAShortSideKeepsTheMarginOfTheScreen) {
    SetScreenSize({960, 540});
    // At half a pixel per unit, 50 pixels are 100 units. The middle case touches neither side and
    // must stay where it is.
    ScreenMargin::SetPixels(50);
    struct {
        float anchorMin, anchorMax;
        float left, right; // of its place, in units
    } const cases[] = {
        {0, 0, 100, 200}, {1, 1, 1720, 1820}, {0.5f, 0.5f, 910, 1010}, {0, 1, 100, 1820}};
    for (const auto& [anchorMin, anchorMax, left, right] : cases) {
        Image& image = AddImage({}, {100, 100});
        image.Place().SetAnchors({anchorMin, 0}, {anchorMax, 0});
        image.Place().SetPivot({anchorMin, 0});
        image.Place().SetAnchoredPosition({});
        image.Place().SetWidth(anchorMin == anchorMax ? 100 : 1920);
        image.Object().Add<ScreenMargin>();
        scene.Frames(2);
        // The position is in pixels, hence times 2, and the area counts from the pivot: for the
        // middle case 480 * 2 - 50 = 910.
        const float from = image.Object().Position().x * 2 + image.Place().Area().min.x;
        EXPECT_FLOAT_EQ(from, left);
        EXPECT_FLOAT_EQ(from + image.Place().Width(), right);
    }
    // The margin is shared by all tests, and the fixture resets only the screen size.
    ScreenMargin::SetPixels(0);
}

TEST_F(OnACanvas, ElementsNeedNoRectangleBeforeTheyAreDrawn) {
    // Not made with AddImage, which asks for the place and so creates the rectangle early. Here
    // the first image gets it during the drawing, and the second must not be lost by that.
    SceneObject& badge = SceneObject::Create("Badge", &canvas.Object());
    badge.Add<Image>();
    badge.Add<Image>();
    EXPECT_EQ(QuadCount(), 2u);
}

TEST_F(OnACanvas, TouchesMeetWhatLiesOnTop) {
    Image& panel = AddImage({}, {400, 400});
    Image& left = AddImage({-100, 0}, {200, 200}, &panel.Object());
    Image& right = AddImage({-50, 0}, {200, 200}, &panel.Object());
    // Left reaches from 760 to 960 and right from 810 to 1010, so both cover 900, as does the
    // panel behind them.
    const Vec2 shared{900, 540};
    EXPECT_EQ(HitsAt(shared), (Hits{&right, &left, &panel}));

    right.SetEnabled(false);
    EXPECT_EQ(HitsAt(shared), (Hits{&left, &panel}));
    left.Object().SetLocalScale({0, 1, 1});
    EXPECT_EQ(HitsAt(shared), (Hits{&panel}));
    left.Object().SetLocalScale({1, 1, 1});
    // Now left comes after right among the children and so lies above it.
    left.Object().MoveToChildIndex(1);
    right.SetEnabled(true);
    EXPECT_EQ(HitsAt(shared), (Hits{&left, &right, &panel}));

    left.Object().Add<Group>().SetCatchesTouches(false);
    panel.Object().Add<Clip>();
    panel.Place().SetSize({50, 50});
    EXPECT_EQ(HitsAt(shared), Hits{}); // the panel cuts off what reaches out of it
    // The panel is down to 935 to 985, so the middle is inside the clip. Left is missing because
    // its group lets touches through.
    EXPECT_EQ(HitsAt({960, 540}), (Hits{&right, &panel}));
}

TEST_F(OnACanvas, ACanvasWithAnOrderOfItsOwnIsDrawnLaterAndHitFirst) {
    Image& list = AddImage({}, {100, 100});
    Image& neighbour = AddImage({}, {100, 100});
    EXPECT_EQ(HitsAt({960, 540}), (Hits{&neighbour, &list}));
    list.Object().Add<Canvas>().SetOrder(1);
    // The earlier sibling was below until its own order lifted it out of the list it shared with
    // its neighbour.
    EXPECT_EQ(HitsAt({960, 540}), (Hits{&list, &neighbour}));
    // The last pass is that of the list alone, one quad.
    EXPECT_EQ(Draw().back().list->Vertices().size(), 4u);

    // The group stands above the inner canvas, which has a list of its own and must ask for the
    // rules outside it.
    canvas.Object().Add<Group>().SetAlpha(0); // the rules above it still hold
    EXPECT_EQ(QuadCount(), 0u);
}

TEST_F(OnACanvas, CamerasCarryTheirCanvases) {
    Camera& camera = scene.Add<Camera>(); // shows 20 x 11.25 world units
    camera.Object().SetPosition({100, 50, -10});
    canvas.SetCamera(&camera, 4);
    Image& image = AddImage({480, 270}, {200, 200});
    // 20 world units for 1920 make 1/96 for each, so 480 and 270 become 5 and 2.8125. The depth is
    // -10 + 4.
    EXPECT_EQ(image.Object().Position(), Vec3(105, 52.8125f, -6));
    EXPECT_EQ(canvas.ToScreen(image.Object().Position().XY()), Vec2(1440, 810));
    EXPECT_EQ(HitsAt({1440, 810}), Hits{&image});

    camera.Object().SetPosition({0, 0, -10});
    // The canvas follows its camera in the frame, so the same point of the screen meets the image
    // again.
    scene.Frames(1);
    EXPECT_EQ(HitsAt({1440, 810}), Hits{&image});
    // The pass has its view in canvas units, not in the 20 x 11.25 of the camera.
    const Vec2 size = Draw().back().view.Size(); // units that fill the screen
    EXPECT_NEAR(size.x, 1920, 0.1f);
    EXPECT_NEAR(size.y, 1080, 0.1f);

    Canvas& inWorld = scene.Add<Canvas>();
    inWorld.SetKind(CanvasKind::World);
    inWorld.SetCamera(&camera);
    inWorld.Object().SetPosition({-5, 0});
    Image& sign = AddImage({}, {1, 1}, &inWorld.Object());
    // 5 world units left of the middle are 480 pixels, and the sign is 96 pixels wide.
    EXPECT_EQ(HitsAt({480, 540}), Hits{&sign});

    Canvas& overlay = scene.Add<Canvas>();
    Image& curtain = AddImage({}, {1920, 1080}, &overlay.Object());
    EXPECT_EQ(HitsAt({480, 540}), (Hits{&curtain, &sign}));
    // Takes both canvases seen through it off the screen. The overlay needs no camera and leaves
    // the only pass.
    camera.SetEnabled(false);
    EXPECT_EQ(HitsAt({480, 540}), Hits{&curtain});
    EXPECT_EQ(Draw().size(), 1u);
}

TEST_F(OnACanvas, AnInnerCanvasIsSeenLikeTheOneAroundIt) {
    auto& camera = scene.Add<Camera>();
    canvas.SetCamera(&camera);
    canvas.SetConstantPixels(2);
    const auto& inner = AddImage({}, {100, 100}).Object().Add<Canvas>();
    EXPECT_EQ(inner.Camera(), &camera);
    // By its own settings the inner canvas would say 1 on this screen, so the 2 can only come from
    // the outer one.
    EXPECT_EQ(inner.PixelsPerUnit(), 2);
}

TEST_F(OnACanvas, ScreenPointsLeadIntoARectangle) {
    Image& box = AddImage({100, 0}, {50, 50});
    box.Object().SetLocalScale({2, 2, 1});
    // The box stands at 1060; 20 pixels to the right are 10 of its units at double scale.
    EXPECT_EQ(*ToLocal(box.Object(), {1080, 540}), Vec2(10, 0));
    Camera& camera = scene.Add<Camera>();
    auto& marker = SceneObject::Create("marker");
    marker.SetPosition({3, 0});
    EXPECT_EQ(*ToLocal(marker, {960, 540}, &camera), Vec2(-3, 0));
    box.Object().SetLocalScale({0, 1, 1});
    // Nothing can be told about a place in an object without width.
    EXPECT_FALSE(ToLocal(box.Object(), {960, 540}));
}

TEST_F(OnACanvas, AuthoredPlacesAreReadableInCreateHooks) {
    // Notes what the hook could read, as later on the places might have been put right.
    struct Rest : Component {
        void OnCreate() override {
            auto& place = Rectangle::Of(*Object().Child("Handle"));
            position = place.AnchoredPosition();
            size = place.Size();
        }
        Vec2 position, size;
    };
    auto& source = SceneObject::CreateTemplate("Stick");
    source.Add<Rest>();
    Rectangle::Of(source).SetSize({300, 200});
    auto& handle = Rectangle::Of(SceneObject::Create("Handle", &source));
    handle.SetAnchors({0, 0}, {1, 0.5f});
    handle.SetOffsets({10, 0}, {0, 20});
    const auto& rest = *Instantiate(source, &canvas.Object()).Find<Rest>();
    EXPECT_EQ(rest.position, handle.AnchoredPosition());
    // 300 wide less 10 on the left; half of 200 plus 20 at the top.
    EXPECT_EQ(rest.size, Vec2(290, 120));
}

TEST_F(OnACanvas, OnlyWhatHasChangedIsDrawnAnew) {
    struct Counted : Image {
        // Mutable, because drawing is const.
        mutable int draws = 0;
        void Draw(Painter& painter) const override {
            draws++;
            Image::Draw(painter);
        }
    };
    auto& still = scene.Add<Counted>(&canvas.Object());
    auto& island = SceneObject::Create("Island", &canvas.Object());
    island.Add<Canvas>().SetOrder(1);
    auto& moving = scene.Add<Counted>(&island);
    scene.Add<ScrollView>(&canvas.Object()); // tells its bar each frame where it is
    scene.Frames(1);
    scene.world.Draw();
    for (int i = 0; i < 5; i++) {
        // The 1 makes even the first round, where x is 0, a real move.
        moving.Place().SetAnchoredPosition({float(i), 1});
        scene.Frames(1);
        scene.world.Draw();
    }
    EXPECT_EQ(still.draws, 1);
    // One draw at the start and one for each of the 5 moves, none of which may reach the canvas
    // around the island.
    EXPECT_EQ(moving.draws, 6);

    // Each of these shows, whoever makes the change.
    const std::function<void()> changes[] = {
        [&] { still.Object().SetLocalAngle(20); },
        [&] { still.Object().SetActive(false); },
        [&] { still.Object().SetActive(true); },
        [&] { still.SetColor(Rgb(0xff0000)); },
        [&] { SceneObject::Create("New", &canvas.Object()).Add<Image>(); },
        [&] { still.Object().SetParent(&island); },
        [&] { still.Object().Destroy(); },
    };
    // Position and color of every corner in the order of drawing, so moving an element to another
    // canvas shows too.
    const auto picture = [&] {
        std::vector<std::pair<Vec2, uint32_t>> corners;
        for (const DrawPass& pass : Draw())
            for (const auto& vertex : pass.list->Vertices())
                corners.emplace_back(vertex.position, vertex.color);
        return corners;
    };
    // The changes build on each other: the object is put to sleep before it is woken, and
    // destroyed last because the others still use it.
    for (const auto& change : changes) {
        const auto before = picture();
        change();
        scene.Frames(1);
        // The message gives the index of the change in the array.
        EXPECT_NE(picture(), before) << "change " << &change - changes;
    }
}
