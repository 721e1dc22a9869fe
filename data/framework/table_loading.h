#pragma once

#include "data/definitions/asset_keys.h"
#include "data/framework/data_table.h"
#include "data/framework/localized.h"
#include "foundation/flow/asset_util.h"

namespace Kelvane::Data {

// What most data components do: their rows from one table,
//     m_idToFixed = co_await LoadFixed<MechaFixedDataRecord>(MechaGroup::FixedData);
template <class TRecord> engine::Task<Records<TRecord>> LoadFixed(std::string_view key) {
    const engine::Ref table = &engine::Catalogue::Get().Load<DataTableBase>(key);
    co_return (co_await AAExtensions::GetAssetAsync(table))->template ToDictionary<TRecord>();
}

// and their words from another, which follows the language:
//     co_await BindLocalized(m_loader, MechaGroup::LocalizedData, m_idToLocalized);
// The loader and the rows belong to the same object.
template <class TRecord>
engine::Task<> BindLocalized(AssetTableLoader<DataTableBase>& loader,
                             const ZoDirovu::ResourceKey::LocalizedKey& key,
                             Records<TRecord>& records) {
    return loader.BuildAsync(
        std::string(key.table), std::string(key.entry),
        [&records](DataTableBase* table) { records = table->template ToDictionary<TRecord>(); });
}

} // namespace Kelvane::Data
