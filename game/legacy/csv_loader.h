#pragma once

#include "engine/routine.h"

#include <map>
#include <string>
#include <vector>

namespace engine {
struct TextAsset;
}

// Text tables with "|" between their cells, from before the game had data components. A path is a
// key of the catalogue, and one without a text has no rows.
namespace CSVLoader {

using Row = std::vector<std::string>;
using Rows = std::vector<Row>; // the first one stands for the header, and is empty

Rows ReadFromTextAsset(std::string_view text);
Rows ReadCSV(std::string_view path);
engine::Task<const engine::TextAsset*> ReadCSVAsync(std::string path);

const Row& GetDataById(int id, size_t column, const Rows& rows); // throws when there is none

} // namespace CSVLoader

// The columns of such a table of passive abilities.
namespace PAbData {

enum Column : uint8_t {
    ID_Index,
    NameIndex,
    Genre,
    Quality,
    LvNum,
    MassInstall,
    MassEachLv,
    NeedUnlock,
    PriceInstall,
    PriceToUpgradeLv2,
    PriceToUpgradeLv3,
    PriceToUpgradeLv4,
    PriceToUpgradeLv5
};

} // namespace PAbData

// The old table of talents, which has those columns.
struct TalentData {
    explicit TalentData(std::string_view text);

    static TalentData& GetInstantiate(); // read at the first call
    static const CSVLoader::Row* GetTalentPointDataByID(int id);
    static bool CheckIfExistPAbID(int id) { return GetTalentPointDataByID(id); }

    std::vector<std::string> LineTalentPData;
    CSVLoader::Rows TalentPDataArray;
    std::map<int, CSVLoader::Row> PAbDataDict;

    std::vector<int> OriLockedTalentIDList;    // those that have to be unlocked
    std::vector<int> OriLockedAdvTalentIDList; // the advanced ones among them
    std::vector<int> CurAllUnlockedTalentIDList;
};
