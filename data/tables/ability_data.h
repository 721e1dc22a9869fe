/*
 * Keeps the abilities by id, as fixed rows and as texts, with a lookup from the way of obtaining
 * one to the ids. The initialization fills them and callers get them read only, so they are of use
 * once it has finished.
 */
#pragma once

#include "data/records/ability_records.h"
#include "data/tables/framework.h"
#include "data/tables/id_lookup.h"

namespace ZoDirovu::Data {

// All abilities that the player can install during a run.
class AbilityData final : public Data<AbilityData> {
public:
    const Records<AbilityFixedDataRecord>& Fixed() const { return m_idToFixedRecord; }
    const Records<AbilityLocalizedDataRecord>& Localized() const { return m_idToLocalizedRecord; }
    const IdLookup<AbilityObtainWay>& ObtainWayLookup() const { return m_obtainWayLookup; }

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    AssetTableLoader<DataTableBase> m_localizedDataTableLoader;
    Records<AbilityFixedDataRecord> m_idToFixedRecord;
    Records<AbilityLocalizedDataRecord> m_idToLocalizedRecord;
    // Derived from the fixed rows, and has to be built again if those are ever replaced.
    IdLookup<AbilityObtainWay> m_obtainWayLookup;
};

} // namespace ZoDirovu::Data
