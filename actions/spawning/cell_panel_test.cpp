/*
 * Checks how cells are dealt out by drawing from a small panel until its check fails and counting
 * how often each cell came up. The counts form one digit per cell, so an excluded cell shows as 0
 * and one dealt twice as 2. The cases cover excluded areas, returned cells, a shared grid and an
 * area too small for a cell.
 */
#include "actions/spawning/cell_panel.h"

#include "engine/fields.h"
#include "engine/headless_scene.h"
#include "engine/testing/authored.h"

#include <gtest/gtest.h>

namespace {

struct SharedPanel : engine::Component, ICellSelectOutData {
    FreeCells cells;

    FreeCells& SharedCells() override { return cells; }
};

// Five columns and three rows of cells 2 by 2, from (0, 6) to (10, 0).
struct CellPanelTest : testing::Test {
    engine::HeadlessScene scene;
    engine::SceneObject& marker = At(0, 0);
    // Comes after the scene and the marker because AddPanel uses both while the fixture is being
    // built.
    AbActCellPanelAndSelectCell& panel = AddPanel();

    AbActCellPanelAndSelectCell& AddPanel() {
        auto& panel = scene.Add<AbActCellPanelAndSelectCell>();
        // The panel has no owner here, so the conditions about one are switched off.
        panel.IfNeedAvaOwner = panel.IfNeedOwnerAlive = false;
        engine::Authored<float>(panel, "CellX") = engine::Authored<float>(panel, "CellY") = 2;
        engine::Authored<engine::Ref<engine::SceneObject>>(panel, "EffectTran") = &marker;
        panel.UpdateBoundary(At(0, 6), At(10, 0));
        return panel;
    }

    static engine::SceneObject& At(float x, float y) {
        engine::SceneObject& point = engine::SceneObject::Create("Point");
        point.SetPosition({x, y});
        return point;
    }

    // How often each cell is given out until there is none, row by row.
    std::string TakeAll() {
        std::string counts = "00000 00000 00000";
        // The limit lies above the fifteen cells, so the loop ends even if they never run out, and
        // a repeated cell still shows.
        for (int picks = 0; picks < 20 && panel.CheckExeCondition(); picks++) {
            panel.ReadyToExeAction();
            // A row takes six characters, five digits and a space: column 3 of row 1 is character
            // 9.
            counts.at(size_t(panel.LastIndex().row * 6 + panel.LastIndex().column))++;
        }
        return counts;
    }
};

TEST_F(CellPanelTest, GivesOutEachCellOnceExceptThoseThatAreLeftOut) {
    panel.UpdateExBoundary(At(2, 6), At(6, 2));
    panel.UpdateExBoundary(At(7, 3), At(30, 2.5f)); // past the right edge
    panel.UpdateExBoundary(At(-5, 6), At(-1, 0));   // wholly outside
    // The first area removes columns 1 and 2 of rows 0 and 1. The second starts at column 3.5 and
    // row 1.5, which removes columns 3 and 4 of row 1. The third ends at column -1.
    EXPECT_EQ(TakeAll(), "10011 10000 11111");
    EXPECT_FALSE(panel.PosAvil());
}

TEST_F(CellPanelTest, ACellThatIsReturnedTwiceIsFreeOnce) {
    TakeAll();
    panel.WhenCellEmpty({3, 1});
    panel.WhenCellEmpty({3, 1});
    EXPECT_EQ(TakeAll(), "00000 00010 00000");
    // The middle of that cell lies 7 right of and 3 below the corner (0, 6).
    EXPECT_EQ(marker.Position(), engine::Vec3(7, 3));
}

TEST_F(CellPanelTest, ActionsThatShareAPanelLayItOutOnce) {
    auto& other = AddPanel();
    engine::SceneObject& room = scene.Add<SharedPanel>().Object();
    for (auto* action : {&panel, &other})
        engine::Authored<engine::Ref<engine::SceneObject>>(*action, "OutsideData") = &room;
    // Leaves only the bottom row, and as this action goes first, its excluded area holds for the
    // other one too.
    other.UpdateExBoundary(At(0, 6), At(10, 2));
    other.ReadyToExeAction();

    std::string expected = "00000 00000 11111";
    expected.at(size_t(12 + other.LastIndex().column)) = '0';
    EXPECT_EQ(TakeAll(), expected);
    EXPECT_FALSE(other.CheckExeCondition());
}

TEST_F(CellPanelTest, AnAreaNarrowerThanACellHasNone) {
    // 1.5 over a width of 2 is 0.75 of a column.
    panel.UpdateBoundary(At(0, 6), At(1.5f, 0));
    EXPECT_FALSE(panel.CheckExeCondition());
}

} // namespace
