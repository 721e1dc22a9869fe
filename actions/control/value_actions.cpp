/*
 * Holds actions that change a number or a limit instead of steering another action: a counter,
 * values imposed on the game's global ones, and the layer limit of the player's flames. Executing
 * applies the change, while failure or undoing takes it back. The counter can also be written to a
 * midway record and restored from it.
 */
#include "actions/control/value_actions.h"

#include "abilities/midway_record.h"
#include "data/tables/buff_prefab_base.h"
#include "enemies/automata/automata_manager.h"
#include "engine/base/log.h"

// Its fields bear the names and defaults of those in AbActCounter; a field added to the counter's
// progress has to be added here as well.
struct AbActCounter::AbActCounterSaveData : BasicAbActionSaveData {
    int Counter = 0;
    int Max = INT_MAX;

    static void Describe(engine::Fields<AbActCounterSaveData>& fields) {
        fields.Base<BasicAbActionSaveData>();
        fields.Add<&AbActCounterSaveData::Counter, &AbActCounterSaveData::Max>();
    }
};

void AbActCounter::Describe(engine::Fields<AbActCounter>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActCounter::Counter, &AbActCounter::Max>();
}

void AbActCounter::ExecuteAction() {
    // Counter is raised before the comparison and is not set back here. With Max 3 the third
    // execution goes from 2 to 3 and completes.
    if (++Counter >= Max) CompleteAction();
}

ZoDirovu::SaveDataContainer AbActCounter::ExtractMidway() {
    return BoxedRecordOf<AbActCounterSaveData>(*this);
}

void AbActCounter::ResetMidway(const ZoDirovu::SaveDataContainer& container) {
    RestoreFromRecord<AbActCounterSaveData>(*this, container);
}

// ---- Global values

template <class T>
void AbActChangeGlobalValue<T>::Describe(engine::Fields<AbActChangeGlobalValue>& fields) {
    using A = AbActChangeGlobalValue;
    // Base depends on T here, so the keyword template is needed for the angle bracket to be
    // parsed.
    fields.template Base<BasicAbAction>();
    fields.template Add<&A::m_locator, &A::m_TargetValue, &A::m_ResetOnFail>();
}

template <class T> void AbActChangeGlobalValue<T>::FailureAction() {
    BasicAbAction::FailureAction();
    if (!m_ResetOnFail) return;
    // One call takes back one execution, so after two executions the value holds until the second
    // failure.
    if (auto* value = m_locator.AsModifiable()) value->RemoveModifier(m_modifier);
}

// The member definitions stand in this source file, so the types in use must be instantiated here;
// another T would not link.
template class AbActChangeGlobalValue<bool>;
template class AbActChangeGlobalValue<float>;

// ---- The player's flames

void AbActPlayerMaxDotLayer::Describe(engine::Fields<AbActPlayerMaxDotLayer>& fields) {
    fields.Base<BasicAbAction>();
    fields.Add<&AbActPlayerMaxDotLayer::m_maxDotLayer>();
}

void AbActPlayerMaxDotLayer::ExecuteAction() {
    ZoDirovu::Data::BuffPrefabBase::Instance().UpdatePlayerDotPrefabProperty(m_maxDotLayer);
}

void AbActPlayerMaxDotLayer::Undo() {
    // No number is passed, as the buff base itself knows what to go back to.
    ZoDirovu::Data::BuffPrefabBase::Instance().RecoverPlayerDotPrefabProperty_MaxLayers();
}

// ---- Without rules yet

void AbActPlayerSpreadDotOnHopChance::Describe(
    engine::Fields<AbActPlayerSpreadDotOnHopChance>& fields) {
    fields.Add<&AbActPlayerSpreadDotOnHopChance::SpreadChanceList>();
}

void AbActPlayerSpreadDotOnHopChance::Install() { engine::LogError("需要追加额外处理"); }

void AbActUavMaxNum::Describe(engine::Fields<AbActUavMaxNum>& fields) {
    fields.Add<&AbActUavMaxNum::LvEffectGroup>();
}

void AbActUavMaxNum::Install() { engine::LogError("需要追加额外处理"); }
void AbActUavMaxNum::CanclePAbEffect() { AutomataManager::Instance().ReInitAMMaxNum(); }
