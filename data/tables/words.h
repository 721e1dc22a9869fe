#pragma once

#include "data/framework/data_table.h"
#include "engine/content/catalogue.h"

namespace ZoDirovu::Data {

// A file of rows with the texts of all languages side by side, in the order of the locales. It
// makes one table for each: "MechaGroup/Words/ja".
//     {"shared": {"Burning": {"name": ["燃烧", "燃焼", "Burning"], ...}},
//      "records": [{"id": 1000, "name": ["夜班", "夜勤", "Night Shift"], "entries": ["$Burning"]}]}
// What several rows say stands below "shared"; "$" and its name put it in place.
void LoadWords(engine::Catalogue& catalogue, const engine::Catalogue::File& file,
               const engine::ClassInfo& tableClass);

template <class TRecord> void AddWords(const std::string& kind) {
    engine::Catalogue::Get().AddLoader(
        kind + ".json", [](engine::Catalogue& catalogue, const engine::Catalogue::File& file) {
            LoadWords(catalogue, file, engine::ClassOf<Kelvane::Data::DataTable<TRecord>>());
        });
}

} // namespace ZoDirovu::Data
