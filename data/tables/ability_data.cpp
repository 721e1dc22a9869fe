/*
 * Starts on the texts, then loads the fixed rows, and reports completion only when both are there.
 */
#include "data/tables/ability_data.h"

namespace ZoDirovu::Data {

engine::Task<> AbilityData::InitializeAsyncImpl() {
    Report(0);
    auto localized = BindLocalized(m_localizedDataTableLoader,
                                   ResourceKey::AbilityGroup::LocalizedData, m_idToLocalizedRecord);
    m_idToFixedRecord =
        co_await LoadFixed<AbilityFixedDataRecord>(ResourceKey::AbilityGroup::FixedData);
    co_await localized;
    // Reads the fixed rows, so it has to come after they are assigned.
    for (const auto& [id, record] : m_idToFixedRecord) m_obtainWayLookup.Add(record->obtainWay, id);
    Report(1);
}

} // namespace ZoDirovu::Data
