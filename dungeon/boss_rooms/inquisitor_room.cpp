/*
 * Switches the court between two looks, each a tile and its collider, and keeps the cells that the
 * drills share. Every spawn of the room begins in the first look with fresh cells; EnterPhase2
 * shows the other. The boss's defeat raises the level's final event and starts two effect routines
 * that run side by side.
 */
#include "dungeon/boss_rooms/inquisitor_room.h"

#include "enemies/bosses/inquisitor/inquisitor.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "foundation/collections/sequences.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/level/main_level_scene.h"

void BossRoom_Inquisitor::Describe(engine::Fields<BossRoom_Inquisitor>& fields) {
    using R = BossRoom_Inquisitor;
    fields.Base<BasicBossRoom>();
    fields.Add<&R::CellLeftTop, &R::CellRightBottom, &R::ExTranList, &R::LeftSyncStartPos,
               &R::RightSyncStartPos, &R::SyncCenterTranLeft, &R::SyncCenterTranRight, &R::TrackMin,
               &R::TrackMax, &R::PlayerPosOnEnterPhase2>();
    fields.Add<&R::Phase1BossLight, &R::Phase1Tile, &R::Phase2Tile, &R::Phase1Collider,
               &R::Phase2Collider, &R::LastWorldEffect01, &R::LastWorldEffect02,
               &R::LastWorldEffectPosGroup01, &R::LastWorldEffectPosGroup02>();
}

void BossRoom_Inquisitor::InitWhenSpawned() {
    BasicBossRoom::InitWhenSpawned();
    ShowPhase(true);
    // Cells and flag are reset together, so nothing of an earlier fight is carried into this one.
    m_cells = {};
    HadCalcCell = false;
}

void BossRoom_Inquisitor::SpawnTheBoss() {
    BasicBossRoom::SpawnTheBoss();
    Phase1BossLight->SetActive(true);
}

void BossRoom_Inquisitor::ShowPhase(bool isFirst) {
    Phase1Tile->SetActive(isFirst);
    Phase1Collider->SetActive(isFirst);
    Phase2Tile->SetActive(!isFirst);
    Phase2Collider->SetActive(!isFirst);
    // Off in either phase: SpawnTheBoss lights it afterwards, and the change to phase two puts it
    // out.
    Phase1BossLight->SetActive(false);
}

void BossRoom_Inquisitor::FreeCellAtDeathOf(Enemy& drill, Cell cell) {
    // The cell is copied into the listener, as the parameter is gone by the time the drill dies.
    drill.OnDeathDelEvent.Connect(engine::ListenerOwner::ForThisLife(this),
                                  [this, cell](BehavAvatar&) { m_cells.Return(cell); });
}

// ---- The end

void BossRoom_Inquisitor::KillAllAliveEnemy() {
    // The boss dies by its own call before the base deals with the rest; without an Inquisitor
    // only the base's part runs.
    if (auto* boss = CurMainBoss ? CurMainBoss->As<Inquisitor>() : nullptr) boss->DieDirectly();
    BasicBossRoom::KillAllAliveEnemy();
}

void BossRoom_Inquisitor::OnBossBeDefeated() {
    BasicBossRoom::OnBossBeDefeated();
    MainLevelScene::OnFinalBossDefeated.Raise();
    StartCrushEffect();
}

void BossRoom_Inquisitor::StartCrushEffect() {
    // Four effects every 0.1 s make about 40 a second; the second group makes two every 0.3 s,
    // about 7 a second.
    Start(Crumble(LastWorldEffect01, LastWorldEffectPosGroup01, 4, 0.1));
    Start(Crumble(LastWorldEffect02, LastWorldEffectPosGroup02, 2, 0.3));
}

// The list is taken by value because the routine outlives its caller and reads it again after each
// wait.
engine::Routine BossRoom_Inquisitor::Crumble(Node effect, std::vector<Place> places, int count,
                                             double period) {
    using Kelvane::Utility::EnumerableExtensions::PickRandom;
    // Moves each axis by -1 or 0: a place at (10, 5) gives x 9 or 10 and y 4 or 5.
    const auto shift = [] { return float(engine::Draws().IntThrough(-1, 0)); };
    // The list never changes in here, so an empty one means no round at all, and PickRandom always
    // has something to choose from.
    while (effect && !places.empty()) {
        for (int i = 0; i < count; i++)
            EffectPool().Spawn(*effect,
                               PickRandom(places)->Position() + engine::Vec3{shift(), shift(), 0});
        co_await engine::Seconds(period);
    }
}
