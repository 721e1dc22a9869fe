/*
 * Lays a grid over the area between two corner objects, takes out the excluded areas and hands out
 * the remaining cells at random, one per execution. The check lays out the grid when that is due
 * and tells whether a cell is left; the execution takes one and moves the marker to its middle.
 * The cells are the action's own unless OutsideData carries a keeper, in which case several
 * actions draw from the same ones. Rows count downward while world y grows upward, hence the
 * negated y in both conversions.
 */
#include "actions/spawning/cell_panel.h"

#include "engine/fields.h"
#include "engine/scene_object.h"
#include "foundation/collections/sequences.h"

using namespace engine;
using Kelvane::Utility::EnumerableExtensions::PickRandom;

bool FreeCells::IsEmpty() const { return std::ranges::all_of(m_rows, &std::vector<int>::empty); }

void FreeCells::Fill(int columns, int rows) {
    // With no columns the rows exist but are empty, which IsEmpty treats like having no rows.
    std::vector<int> row;
    for (int column = 0; column < columns; column++) row.push_back(column);
    m_rows.assign(size_t(std::max(rows, 0)), row);
}

// Both corners are included. Parts outside the grid are ignored, and corners in the wrong order
// remove nothing.
void FreeCells::Remove(Cell first, Cell last) {
    for (int row = std::max(first.row, 0); row <= last.row && row < std::ssize(m_rows); row++)
        std::erase_if(m_rows[row],
                      [&](int column) { return first.column <= column && column <= last.column; });
}

void FreeCells::Return(Cell cell) {
    if (cell.row < 0 || cell.row >= std::ssize(m_rows)) return;

    // Taking the column out first keeps it from being listed twice when a cell is returned while
    // already free.
    Remove(cell, cell);
    m_rows[cell.row].push_back(cell.column);
}

// Needs at least one free cell. The row is drawn before the column, so with one free cell in one
// row and five in another, the lone cell comes up half the time and each of the five a tenth.
Cell FreeCells::TakeAny() {
    std::vector<int> rowsWithRoom;
    for (int row = 0; row < std::ssize(m_rows); row++)
        if (!m_rows[row].empty()) rowsWithRoom.push_back(row);

    const int row = PickRandom(rowsWithRoom);
    const Cell cell{PickRandom(m_rows[row]), row};
    Remove(cell, cell);
    return cell;
}

void AbActCellPanelAndSelectCell::ExTransform::Describe(Fields<ExTransform>& fields) {
    fields.Add<&ExTransform::ExLeftTop, &ExTransform::ExRightBottom>();
}

void AbActCellPanelAndSelectCell::Describe(Fields<AbActCellPanelAndSelectCell>& fields) {
    using A = AbActCellPanelAndSelectCell;
    fields.Base<BasicAbAction>();
    fields.Add<&A::CellX, &A::CellY, &A::EffectTran, &A::LeftTop, &A::RightBottom, &A::ExTranList,
               &A::OutsideData>();
}

void AbActCellPanelAndSelectCell::UpdateBoundary(SceneObject& leftTop, SceneObject& rightBottom) {
    LeftTop = &leftTop;
    RightBottom = &rightBottom;
}

void AbActCellPanelAndSelectCell::UpdateExBoundary(SceneObject& exLeftTop,
                                                   SceneObject& exRightBottom) {
    ExTranList.push_back({&exLeftTop, &exRightBottom});
}

void AbActCellPanelAndSelectCell::OnDespawned() {
    BasicAbAction::OnDespawned();
    ClearFlag = true;
}

bool AbActCellPanelAndSelectCell::CheckSpecificExtraCond() {
    m_PosAvil = false;
    // Also keeps InCells from dividing by zero and from using a missing corner.
    if (!LeftTop || !RightBottom || CellX <= 0 || CellY <= 0) return false;

    ICellSelectOutData* shared = SharedData();
    // Whichever action checks first lays out shared cells, with its own corners and excluded
    // areas; those of the others then have no effect.
    if (shared ? !std::exchange(shared->HadCalcCell, true) : std::exchange(ClearFlag, false))
        Rebuild();

    const Vec2 size = InCells(*RightBottom);
    m_PosAvil = size.x >= 1 && size.y >= 1 && !Cells().IsEmpty();
    return m_PosAvil;
}

void AbActCellPanelAndSelectCell::ExecuteAction() {
    if (Cells().IsEmpty()) { // whoever shares them has taken the last one since the check
        m_PosAvil = false;
        return;
    }
    m_LastIndex = Cells().TakeAny();
    // With cells 2 by 2, column 3 of row 1 has its middle at (7, -3) from the upper left corner.
    const Vec2 middle{CellX * (float(m_LastIndex.column) + 0.5f),
                      -CellY * (float(m_LastIndex.row) + 0.5f)};
    if (EffectTran) EffectTran->SetPosition(LeftTop->Position().XY() + middle);
}

ICellSelectOutData* AbActCellPanelAndSelectCell::SharedData() const {
    return OutsideData ? OutsideData->Find<ICellSelectOutData>() : nullptr;
}

FreeCells& AbActCellPanelAndSelectCell::Cells() {
    ICellSelectOutData* shared = SharedData();
    return shared ? shared->SharedCells() : m_cells;
}

// How many cells to the right of the upper left corner, and how many below it.
Vec2 AbActCellPanelAndSelectCell::InCells(const SceneObject& point) const {
    const Vec3 offset = point.Position() - LeftTop->Position();
    return {offset.x / CellX, -offset.y / CellY};
}

void AbActCellPanelAndSelectCell::Rebuild() {
    const Vec2 size = InCells(*RightBottom);
    // Rounding down drops the partial cells at the right and lower edges.
    Cells().Fill(FloorToInt(size.x), FloorToInt(size.y));
    for (const auto& [leftTop, rightBottom] : ExTranList) {
        if (!leftTop || !rightBottom) continue;

        const Vec2 from = InCells(*leftTop), to = InCells(*rightBottom);
        // A cell that is only partly covered goes too, but one that merely touches the edge stays.
        // With cells 2 wide, an area from 3 to 6 spans 1.5 to 3 and removes columns 1 and 2.
        Cells().Remove({FloorToInt(from.x), FloorToInt(from.y)},
                       {CeilToInt(to.x) - 1, CeilToInt(to.y) - 1});
    }
}
