/*
 * Finds text tables in the catalogue, splits them into rows of cells and looks rows up by id.
 * TalentData builds on this: it reads its table once, indexes the rows by id and lists the talents
 * that have to be unlocked.
 */
#include "game/legacy/csv_loader.h"

#include "engine/content/delimited_text.h"
#include "engine/content/text_asset.h"
#include "foundation/flow/asset_catalog_helper.h"
#include "foundation/text/string_util.h"

static const engine::TextAsset* FindTextAsset(std::string_view path) {
    return Kelvane::AssetCatalogHelper::Locate<engine::TextAsset>(path)[std::string(path)];
}

static std::string_view TextAt(std::string_view path) {
    const engine::TextAsset* asset = FindTextAsset(path);
    return asset ? asset->text : std::string_view();
}

namespace CSVLoader {

Rows ReadFromTextAsset(std::string_view text) {
    Rows rows = engine::ReadDelimitedText(text, '|');
    // The header is emptied rather than erased, so the first data row keeps index 1 and lookups
    // pass over the header.
    if (!rows.empty()) rows.front().clear();
    return rows;
}

Rows ReadCSV(std::string_view path) { return ReadFromTextAsset(TextAt(path)); }

// The path is taken by value, since the coroutine still needs it after its wait.
engine::Task<const engine::TextAsset*> ReadCSVAsync(std::string path) {
    co_await Kelvane::AA::detail::LoadFrames();
    co_return FindTextAsset(path);
}

// Ids are compared as text, so a cell "007" doesn't match 7. The result refers into rows, which
// has to outlive it.
const Row& GetDataById(int id, size_t column, const Rows& rows) {
    const std::string wanted = std::to_string(id);
    for (const Row& row : rows)
        if (column < row.size() && row[column] == wanted) return row;
    throw std::out_of_range("CAN NOT FIND TARGET ID : " + wanted);
}

} // namespace CSVLoader

TalentData::TalentData(std::string_view text)
    : LineTalentPData(
          Kelvane::StringUtil::Split(Kelvane::StringUtil::RemoveChar(text, '\r'), "\n")),
      TalentPDataArray(CSVLoader::ReadFromTextAsset(text)) {
    using namespace PAbData;
    static constexpr int k_firstAdvanced = 20000, k_lastAdvanced = 29999;

    for (const CSVLoader::Row& row : TalentPDataArray) {
        // Skips the emptied header and blank lines, which have no id to convert.
        if (row.empty() || row[ID_Index].empty()) continue;
        const int id = Kelvane::StringExtensions::ToInt(row[ID_Index]);
        // emplace keeps the first row of a repeated id.
        PAbDataDict.emplace(id, row);

        // NeedUnlock is column 7, so a row with fewer than eight cells counts as not locked.
        if (row.size() <= NeedUnlock || row[NeedUnlock].empty()) continue;
        OriLockedTalentIDList.push_back(id);
        if (id >= k_firstAdvanced && id <= k_lastAdvanced) OriLockedAdvTalentIDList.push_back(id);
    }
}

TalentData& TalentData::GetInstantiate() {
    static TalentData instance(TextAt("CSV/BaseData/TalentPointData"));
    return instance;
}

const CSVLoader::Row* TalentData::GetTalentPointDataByID(int id) {
    const auto& rows = GetInstantiate().PAbDataDict;
    const auto found = rows.find(id);
    return found == rows.end() ? nullptr : &found->second;
}
