/*
 * Takes a passive down in the middle of a run and brings it back. ExtractMidway packs the
 * passive's fields together with one nested record for each of its actions. On the way back the
 * work is split: ResetMidway restores the passive's own fields, and RedoMidway unpacks the same
 * container again and passes the nested records on to the actions.
 */
#include "abilities/passives/passive_record.h"

using ZoDirovu::SaveDataContainer;

void BasicPassiveAbility::BasicPassiveAbilitySaveData::Describe(
    engine::Fields<BasicPassiveAbilitySaveData>& fields) {
    using R = BasicPassiveAbilitySaveData;
    fields.Base<BasicAbilitySaveData>();
    fields.Add<&R::PassiveTotalType, &R::TriggerArea, &R::TriggerActionType, &R::WorkStyleType,
               &R::ContinueWorkEndType, &R::WhenCondTypeNeedTimer, &R::IfFirstBreakWork,
               &R::InstallState, &R::IfOnlyForPlayerOwner, &R::MainActTriggerChance,
               &R::ConditionOfWork, &R::BreakWorkFlag, &R::BreakWorkTime, &R::m_breakWorkPassTime,
               &R::IfHasToggledWork, &R::ContinueWorkPAbTime, &R::m_contiWorkTimerFlag,
               &R::PassedContiWorkTime, &R::MainActionSaveDataContainer,
               &R::AddiActionSaveDataContainers>();
}

SaveDataContainer BasicPassiveAbility::ExtractMidway() {
    return ExtractAs<BasicPassiveAbilitySaveData>();
}

void BasicPassiveAbility::ResetMidway(const SaveDataContainer& container) {
    ResetAs<BasicPassiveAbilitySaveData>(container);
}

void BasicPassiveAbility::RedoMidway(const SaveDataContainer& container) {
    const auto record = container.Unbox<BasicPassiveAbilitySaveData>();
    const auto restore = [](BasicAbAction& action, const SaveDataContainer& saved) {
        action.ResetMidway(saved);
        action.RedoMidway(saved);
    };
    // ExtractAs fills this record only if there is a main action, so an empty one means that
    // MainAction may be null here.
    if (!record.MainActionSaveDataContainer.Json.empty())
        restore(*MainAction, record.MainActionSaveDataContainer);
    // Records and actions are matched by position alone. The list needs the same order as when it
    // was saved, and at() throws if it has become shorter.
    for (size_t i = 0; i < record.AddiActionSaveDataContainers.size(); i++)
        restore(*AddiActionList.at(i), record.AddiActionSaveDataContainers[i]);
}
