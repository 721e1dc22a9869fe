/*
 * Applies and withdraws enhancements by id and keeps at most one of each. m_wanted holds what is
 * asked for, m_idToInstance what has arrived, and m_loads the work in between, so an enhancement
 * can be withdrawn while it still loads. The NPC provider draws its offers from the ids not yet
 * wanted, and withdraws them all when the dungeon is left.
 */
#include "equipment/progression/enhancement_providers.h"

#include "foundation/collections/sequences.h"
#include "game/flow/level/main_level_scene.h"

using ZoDirovu::Data::LevelEnhancementData;

bool EnhancementRecord::IsApplied(uint32_t id) const {
    // An entry whose object has been destroyed holds an empty reference and counts as not applied.
    return m_idToInstance.contains(id) && m_idToInstance.at(id);
}

engine::Task<LevelEnhancement*> EnhancementRecord::Provide(uint32_t id) {
    if (IsApplied(id)) co_return m_idToInstance.at(id).Get();
    m_wanted.insert(id);
    // A second request during a load joins that load, so the enhancement isn't created twice. Only
    // a finished load is replaced by a new one.
    if (!m_loads.contains(id) || m_loads.at(id).IsDone()) m_loads.insert_or_assign(id, Load(id));
    auto load = m_loads.at(id);
    co_return co_await load;
}

engine::Task<LevelEnhancement*> EnhancementRecord::Load(uint32_t id) {
    auto& enhancement =
        dynamic_cast<LevelEnhancement&>(*co_await LevelEnhancementData::Instance().Apply(id));
    m_idToInstance[id] = &enhancement;
    // If Unapply came while this was loading, the id is no longer wanted. The instance was entered
    // just above so that Unapply can find it and undo it, and the caller gets null.
    if (m_wanted.contains(id)) co_return &enhancement;
    Unapply(id);
    co_return nullptr;
}

void EnhancementRecord::Unapply(uint32_t id) {
    m_wanted.erase(id);
    if (const auto entry = m_idToInstance.extract(id); entry && entry.mapped())
        LevelEnhancementData::Instance().Unapply(*entry.mapped());
}

// ---- People

NPCEnhancementProvider::NPCEnhancementProvider(engine::World&)
    : m_leavingDungeon(
          MainLevelScene::OnLeaveDungeon.Connect([this](LeaveDungeonReason) { UnapplyAll(); })) {}

bool NPCEnhancementProvider::Refuses(uint32_t id) const {
    return LevelEnhancementData::Instance().GetUsage(id) != ZoDirovu::LevelEnhancementUsage::NPC;
}

std::vector<uint32_t> NPCEnhancementProvider::PickDropableIds(int count) const {
    std::vector<uint32_t> candidates;
    // Going by m_wanted also leaves out a choice that is still loading, so it can't be offered
    // twice.
    for (const auto& [id, row] : LevelEnhancementData::Instance().Fixed())
        if (!Refuses(id) && !m_wanted.contains(id)) candidates.push_back(id);
    return Kelvane::EnumerableExtensions::PickRandom(candidates, count);
}

// Each Unapply erases its id from m_wanted, which is what ends the loop.
void NPCEnhancementProvider::UnapplyAll() {
    while (!m_wanted.empty()) Unapply(*m_wanted.begin());
}
