/*
 * Copies a core's two electricity bonuses from its table row and, unless the level is still in
 * Initialization, starts its own effect when it is put on. Taking it off has the player check its
 * electricity again.
 */
#include "equipment/basic_core.h"

#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "engine/fields.h"
#include "game/flow/level/main_level_scene.h"

void BasicCore::Describe(engine::Fields<BasicCore>& fields) { fields.Base<Equipment>(); }

void BasicCore::InitData(uint32_t eid) {
    Equipment::InitData(eid);
    const auto& row = *ZoDirovu::Data::EquipmentData::GetCoreDetailInfo(eid);
    m_extraElecMaxLim = row.elecLimDelta;
    m_extraElecRecover = row.elecRecover;
}

void BasicCore::OnBeEquiped() {
    BeHidden();
    MountOn(*RelativePlayer()->CorePos);
    if (MainLevelScene::Instance()->GameState() != MainLevelScene::GameTotalState::Initialization)
        SpecialInitAction();
}

void BasicCore::SpecialInitAction() {
    // Without this test a second call would run StartOwnEffect again.
    if (HasDoneSpecialInit()) return;
    Equipment::SpecialInitAction();
    StartOwnEffect();
}

void BasicCore::OnBeUnloaded() {
    Equipment::OnBeUnloaded();
    SpecialUnloadAction();
    BeHidden();
    RelativePlayer()->CheckCurElecValue();
}
