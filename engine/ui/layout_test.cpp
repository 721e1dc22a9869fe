/*
 * Checks with exact corners and sizes how layouts place, skip and resize the children of a panel
 * of 400 by 300. The fixture builds the scene and reads corners relative to the panel's lower left
 * one. Tests arrange either at once with Rebuild() or by drawing the world, which shows that a
 * setter alone is enough for the next drawing to arrange anew. After a change, corners and sizes
 * are therefore read only once one of the two has run.
 */
#include "engine/ui/layout.h"

#include "engine/ui/headless_interface.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Like a text: as high as it takes to hold 10,000 square units in that width.
struct Dough : Image {
    Vec2 PreferredSize(float width) const override {
        // However much width is offered, it asks for 500 at most and is then 20 high.
        width = std::min(width, 500.0f);
        return {width, 10000 / width};
    }
};

struct Layouting : testing::Test {
    HeadlessInterface scene;
    Image& panel = scene.AddBox({}, {400, 300});

    template <class T = Image> T& Add(Vec2 size) {
        return scene.AddBox<T>({}, size, &panel.Object());
    }
    // Lower left corner as seen from that of the panel.
    Vec2 CornerOf(const Element& element) {
        // A position is that of the pivot, so Area().min leads from there to the corner, for the
        // element and the panel alike.
        return element.Object().Position().XY() + element.Place().Area().min -
               panel.Object().Position().XY() - panel.Place().Area().min;
    }
    std::vector<Vec2> Corners(std::initializer_list<const Element*> elements) {
        std::vector<Vec2> corners;
        for (const Element* element : elements) corners.push_back(CornerOf(*element));
        return corners;
    }
};

using Places = std::vector<Vec2>;

} // namespace

TEST_F(Layouting, RowsColumnsAndGridsLeaveNoRoomForInactiveChildren) {
    Image& a = Add({50, 20});
    Image& hidden = Add({70, 70});
    Image& b = Add({100, 40});
    hidden.Object().SetActive(false);
    Image& background = Add({});
    background.Place().Fill();

    auto& column = panel.Object().Add<ColumnLayout>();
    column.SetSpacing({10, 10});
    Layout::Rebuild(panel.Object());
    // The first child hangs from the top: 300 - 20 = 280. The second follows below the spacing:
    // 280 - 10 - 40 = 230.
    EXPECT_EQ(Corners({&a, &b}), (Places{{0, 280}, {0, 230}}));
    column.SetAlignment({0.5f, 0});
    scene.world.Draw(); // nobody asked
    // The block is 100 wide and starts at (400 - 100) / 2 = 150; the narrower child is centred
    // inside of it as well, at 150 + 25 = 175.
    EXPECT_EQ(Corners({&a, &b}), (Places{{175, 50}, {150, 0}}));
    // Disabled before the next layout comes, or two would place the same children.
    column.SetEnabled(false);

    auto& row = panel.Object().Add<RowLayout>();
    row.SetAlignment({0, 0.5f});
    scene.world.Draw();
    EXPECT_EQ(Corners({&a, &b}), (Places{{0, 140}, {50, 130}}));
    hidden.Object().SetActive(true);
    scene.world.Draw();
    EXPECT_EQ(Corners({&a, &hidden, &b}), (Places{{0, 140}, {50, 115}, {120, 130}}));
    row.SetEnabled(false);

    auto& grid = panel.Object().Add<GridLayout>();
    grid.SetColumns(2);
    grid.SetCellSize({60, 50});
    scene.world.Draw();
    EXPECT_EQ(Corners({&a, &hidden, &b}), (Places{{0, 250}, {60, 250}, {0, 200}}));
    EXPECT_EQ(b.Place().Size(), Vec2(60, 50));
}

TEST_F(Layouting, BoxesGrowWithTheirTexts) {
    auto& column = panel.Object().Add<ColumnLayout>();
    column.SetStretches(true);
    panel.Object().Add<FitContent>().SetFits(false, true);
    Dough& text = Add<Dough>({1, 1});
    text.Object().Add<FitContent>().SetFits(false, true);
    Image& line = Add({10, 5});

    Layout::Rebuild(panel.Object());
    EXPECT_EQ(text.Place().Size(), Vec2(400, 25));
    EXPECT_EQ(panel.Place().Size(), Vec2(400, 30));
    EXPECT_EQ(line.Place().Width(), 400);

    panel.Place().SetWidth(100);
    scene.world.Draw();
    // The text gets 10000 / 100 = 100 high, and the line below it adds 5.
    EXPECT_EQ(panel.Place().Size(), Vec2(100, 105));
    column.SetStretches(false);
    text.Object().Find<FitContent>()->SetPreferredWidth(200);
    scene.world.Draw();
    EXPECT_EQ(text.Place().Size(), Vec2(200, 50));
    EXPECT_EQ(panel.Place().Height(), 55);
}

TEST_F(Layouting, AStretchedListArrangesItselfAnewOnAnotherScreen) {
    panel.Place().Fill();
    Image& last = Add({10, 10});
    panel.Object().Add<RowLayout>().SetAlignment({1, 0});
    scene.world.Draw();
    // The panel is 1920 wide here, less 10 for the child. Nothing on the row is set afterwards:
    // the new width reaches it through the panel's anchors.
    EXPECT_EQ(CornerOf(last), Vec2(1910, 0));
    SetScreenSize({2400, 1080});
    scene.Frames(1);
    scene.world.Draw();
    EXPECT_EQ(CornerOf(last), Vec2(2390, 0));
}
