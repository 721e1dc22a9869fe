#include "equipment/cores.h"

#include "abilities/buffs/buff.h"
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

// ---- Cores with an effect of their own

void CoreTriLaunchSinglePro::Describe(engine::Fields<CoreTriLaunchSinglePro>& fields) {
    fields.Base<BasicCore>();
    fields.Add<&CoreTriLaunchSinglePro::TriggerLaunchProPAbPre>();
}

void CoreTriLaunchSinglePro::StartOwnEffect() {
    if (TriggerLaunchProPAbPre) ActiveAssignedPAb(*TriggerLaunchProPAbPre);
}

void CoreMessager::Describe(engine::Fields<CoreMessager>& fields) {
    fields.Base<BasicCore>();
    fields.Add<&CoreMessager::SpdBuffPre, &CoreMessager::SpdUpInNormal>();
}

void CoreMessager::StartOwnEffect() {
    Player& player = *RelativePlayer();
    m_NormalSpdBuff = player.PlaceBuff(*SpdBuffPre, player, {.effectValue = SpdUpInNormal});
}

void CoreMessager::SpecialUnloadAction() {
    BasicCore::SpecialUnloadAction();
    RelativePlayer()->RemoveBuffByIns(m_NormalSpdBuff.Get(), TypeOfEnding::NaturalEnding);
}

// A window that has stopped the game lets it go on by itself.
void CoreFocus::SpecialUnloadAction() {
    BasicCore::SpecialUnloadAction();
    if (engine::TimeScale() != 0) MainLevelScene::ChangeTimeScale(1);
}
