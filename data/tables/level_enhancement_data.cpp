/*
 * Loads the enhancement records and puts enhancements into the scene or takes them out. Apply
 * makes a fresh object from the record's prefab and starts it; Unapply takes that same component
 * back and destroys its object.
 */
#include "data/tables/level_enhancement_data.h"

#include "engine/pool.h"

namespace ZoDirovu::Data {

engine::Task<> LevelEnhancementData::InitializeAsyncImpl() {
    auto localized = BindLocalized(
        m_localizedTableLoader, ResourceKey::LevelEnhancementGroup::LocalizedData, m_idToLocalized);
    m_idToFixed = co_await LoadFixed<LevelEnhancementFixedDataRecord>(
        ResourceKey::LevelEnhancementGroup::FixedData);
    co_await localized;
}

engine::Task<ILevelEnhancement*> LevelEnhancementData::Apply(uint32_t id) const {
    const auto& record = *m_idToFixed.At(id);
    const auto* prefab = co_await Kelvane::AAExtensions::GetGameObjectAsync(record.prefab);
    // Checked on the template before anything is instantiated, so a failure leaves no stray object
    // in the scene.
    if (!prefab || !prefab->Find<ILevelEnhancement>())
        throw std::runtime_error(fmt::format("level enhancement {} has no template of one", id));
    auto* enhancement = engine::Instantiate(*prefab).Find<ILevelEnhancement>();
    enhancement->Apply();
    co_return enhancement;
}

void LevelEnhancementData::Unapply(ILevelEnhancement& enhancement) const {
    // The effect is undone while the object still exists. The cast to a component throws if the
    // enhancement is not one.
    enhancement.Unapply();
    dynamic_cast<engine::Component&>(enhancement).Object().Destroy();
}

} // namespace ZoDirovu::Data
