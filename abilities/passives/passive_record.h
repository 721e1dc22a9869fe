/*
 * Holds the record of a passive and the two templates that write and read it. A derived passive
 * calls ExtractAs and ResetAs with its own record type, which must derive from this one because
 * ExtractAs fills the action records by name. ResetAs leaves those action records alone; they are
 * for RedoMidway.
 */
#pragma once

#include "abilities/ability_action.h"
#include "abilities/midway_record.h"
#include "abilities/passive_ability.h"

// A passive in the middle of a run. Kinds with more to remember derive from it.
struct BasicPassiveAbility::BasicPassiveAbilitySaveData : BasicAbilitySaveData {
    TotalTypeOfPassive PassiveTotalType{};
    AreaOfTrigger TriggerArea{};
    TypeOfTriggerAction TriggerActionType{};
    TypeOfWorkStyle WorkStyleType{};
    TypeOfContinueWorkEnd ContinueWorkEndType{};
    bool WhenCondTypeNeedTimer = false;
    bool IfFirstBreakWork = true;
    StateOfInstall InstallState{};
    bool IfOnlyForPlayerOwner = false;
    float MainActTriggerChance = 1;
    bool ConditionOfWork = true;
    bool BreakWorkFlag = false;
    float BreakWorkTime = 0;
    float m_breakWorkPassTime = 0;
    bool IfHasToggledWork = false;
    float ContinueWorkPAbTime = 0;
    bool m_contiWorkTimerFlag = false;
    float PassedContiWorkTime = 0;
    // Stays empty for a passive without a main action.
    ZoDirovu::SaveDataContainer MainActionSaveDataContainer;
    std::vector<ZoDirovu::SaveDataContainer> AddiActionSaveDataContainers;

    static void Describe(engine::Fields<BasicPassiveAbilitySaveData>& fields);
};

template <class Record> ZoDirovu::SaveDataContainer BasicPassiveAbility::ExtractAs() {
    auto record = RecordOf<Record>(*this);
    if (MainAction) record.MainActionSaveDataContainer = MainAction->ExtractMidway();
    // One record for each action in list order, which is the order RedoMidway counts on.
    for (const auto& action : AddiActionList)
        record.AddiActionSaveDataContainers.push_back(action->ExtractMidway());
    return ZoDirovu::SaveDataContainer(record);
}

template <class Record>
void BasicPassiveAbility::ResetAs(const ZoDirovu::SaveDataContainer& container) {
    // The passive keeps the ID that it has now, whatever the record brings.
    const int id = ID;
    RestoreFromRecord<Record>(*this, container);
    ID = id;
    // Comes after the fields are back, so that it works from the restored state and not from the
    // old one.
    UpdateFrames();
}
