#pragma once

#include "abilities/ability_action.h"

struct Cell {
    int column = 0; // from the left
    int row = 0;    // from the top

    bool operator==(const Cell&) const = default;
};

// The cells of a panel on which nothing stands.
class FreeCells {
public:
    bool IsEmpty() const;

    void Fill(int columns, int rows);
    void Remove(Cell first, Cell last); // all between the two corners
    void Return(Cell cell);
    Cell TakeAny(); // each row with room is as likely as any other

private:
    std::vector<std::vector<int>> m_rows; // the free columns of each
};

// Keeps one panel for several actions.
class ICellSelectOutData {
public:
    virtual FreeCells& SharedCells() = 0;
    bool HadCalcCell = false;

protected:
    ~ICellSelectOutData() = default;
};

// Divides an area into cells, and moves a marker to a free one each time. The cell is taken until
// somebody says that it is empty again.
class AbActCellPanelAndSelectCell : public BasicAbAction {
public:
    struct ExTransform { // an area that is left out
        engine::Ref<engine::SceneObject> ExLeftTop;
        engine::Ref<engine::SceneObject> ExRightBottom;

        static void Describe(engine::Fields<ExTransform>& fields);
    };

    static void Describe(engine::Fields<AbActCellPanelAndSelectCell>& fields);

    bool PosAvil() const { return m_PosAvil; } // at the last check
    Cell LastIndex() const { return m_LastIndex; }

    void UpdateBoundary(engine::SceneObject& leftTop, engine::SceneObject& rightBottom);
    void UpdateExBoundary(engine::SceneObject& exLeftTop, engine::SceneObject& exRightBottom);
    void ShareCellsOf(engine::SceneObject& keeper) { OutsideData = &keeper; }
    void WhenCellEmpty(Cell cell) { Cells().Return(cell); }

    void OnDespawned() override;

protected:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

private:
    ICellSelectOutData* SharedData() const;
    FreeCells& Cells();
    engine::Vec2 InCells(const engine::SceneObject& point) const;
    void Rebuild();

    float CellX = 0;
    float CellY = 0;
    engine::Ref<engine::SceneObject> EffectTran; // the marker
    engine::Ref<engine::SceneObject> LeftTop;
    engine::Ref<engine::SceneObject> RightBottom;
    std::vector<ExTransform> ExTranList;
    engine::Ref<engine::SceneObject> OutsideData;

    bool ClearFlag = true; // its own cells are still to be laid out
    FreeCells m_cells;
    Cell m_LastIndex;
    bool m_PosAvil = false;
};
