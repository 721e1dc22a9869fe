/*
 * Turns a module stack into saved data and back. The base class writes a map from node id to
 * level; the respawn class wraps that map together with the counted deaths and registers itself
 * with the persistent save on construction. Persist and Restore of each class must agree on this
 * nesting.
 */
#include "game/modules/peripheral_module.h"

#include "foundation/persistence/archive.h"

using Kelvane::PersistentData;
using Modules::ModuleNode;

namespace {

using NumberById = std::map<uint32_t, int>;

struct LevelsAndDeaths {
    PersistentData levels;
    NumberById deaths;

    static void Describe(engine::Fields<LevelsAndDeaths>& fields) {
        fields.Add<&LevelsAndDeaths::levels, &LevelsAndDeaths::deaths>();
    }
};

// Null for a node whose configuration counts no deaths; callers skip it.
Modules::RecordDeathNumberTaskConfig* DeathCounterOf(const ModuleNode& node) {
    return dynamic_cast<Modules::RecordDeathNumberTaskConfig*>(&node.Config());
}

} // namespace

PersistentData PeripheralModule::Persist() const {
    NumberById levels;
    for (const ModuleNode* node : Stack().Nodes()) levels[node->Id()] = node->Level();
    return PersistentData(levels);
}

void PeripheralModule::Restore(const PersistentData& data) {
    auto levels = data.Unbox<NumberById>();
    // operator[] puts 0 for an id that the save lacks, so such a node goes to level 0. Saved ids
    // without a node are ignored.
    for (ModuleNode* node : Stack().Nodes()) node->RestoreLevel(levels[node->Id()]);
}

RespawnPeripheralModule::RespawnPeripheralModule(const Modules::ModuleStack& stack)
    : PeripheralModule(stack) {
    SaveManager::Instance().PersistentSave().RegisterService(*this);
}

PersistentData RespawnPeripheralModule::Persist() const {
    LevelsAndDeaths saved{PeripheralModule::Persist(), {}};
    for (const ModuleNode* node : Stack().Nodes())
        if (const auto* counter = DeathCounterOf(*node))
            saved.deaths[node->Id()] = counter->ConsecutiveDeathNum();
    return PersistentData(saved);
}

void RespawnPeripheralModule::Restore(const PersistentData& data) {
    auto saved = data.Unbox<LevelsAndDeaths>();
    PeripheralModule::Restore(saved.levels);
    for (const ModuleNode* node : Stack().Nodes())
        if (auto* counter = DeathCounterOf(*node))
            counter->AssignDeathNumber(saved.deaths[node->Id()]);
}
