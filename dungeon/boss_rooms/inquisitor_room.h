#pragma once

#include "actions/spawning/cell_panel.h"
#include "dungeon/boss_rooms/basic_boss_room.h"

// The court of the final boss, whose defeat ends the run. It crashes when the boss changes, and
// falls to pieces when it is dead.
class BossRoom_Inquisitor : public BasicBossRoom, public ICellSelectOutData {
public:
    static void Describe(engine::Fields<BossRoom_Inquisitor>& fields);

    void EnterPhase2() { ShowPhase(false); }

    FreeCells& SharedCells() override { return m_cells; } // of all drill hands
    void FreeCellAtDeathOf(Enemy& drill, Cell cell);

    void OnBossBeDefeated() override;
    void KillAllAliveEnemy() override;
    void CreateLoot() override { CreateCurrencyLoot(); }

    Place CellLeftTop, CellRightBottom;
    std::vector<AbActCellPanelAndSelectCell::ExTransform> ExTranList; // no drill stands there
    Place LeftSyncStartPos, RightSyncStartPos, SyncCenterTranLeft, SyncCenterTranRight;
    Place TrackMin, TrackMax;
    Place PlayerPosOnEnterPhase2;

private:
    void InitWhenSpawned() override;
    void SpawnTheBoss() override;
    bool ShowsTransportMachineAfterwards() const override { return false; }

    void ShowPhase(bool isFirst);
    void StartCrushEffect();
    engine::Routine Crumble(Node effect, std::vector<Place> places, int count, double period);

    Node Phase1BossLight, Phase1Tile, Phase2Tile, Phase1Collider, Phase2Collider;
    Node LastWorldEffect01, LastWorldEffect02;
    std::vector<Place> LastWorldEffectPosGroup01, LastWorldEffectPosGroup02;

    FreeCells m_cells;
};
