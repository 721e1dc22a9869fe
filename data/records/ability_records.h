#pragma once

#include "data/definitions/enums.h"
#include "data/framework/data_record.h"

#include <vector>

namespace engine {
class Asset;
class Picture;
} // namespace engine

namespace ZoDirovu::Data {

using Kelvane::Data::DataRecord;
using Kelvane::Data::Record;

struct AbilityFixedDataRecord : Record<AbilityFixedDataRecord> {
    AbilityCategory category = AbilityCategory::Cool;
    int branchIndex = 0; // within the category
    AbilityObtainWay obtainWay = AbilityObtainWay::Nature;
    int quality = 0;
    int mass = 0; // kilograms that it adds to the mecha
    int price = 0;
    bool needUnlock = false;
    engine::Ref<engine::Asset> container; // the passive abilities that it consists of
    engine::Ref<engine::Picture> icon;
    engine::Ref<engine::Picture> grayIcon;

    static void Describe(engine::Fields<AbilityFixedDataRecord>& fields);
};

// A keyword of the description, explained below it.
struct AbilityEntryDescription : Record<AbilityEntryDescription> {
    std::string name;
    std::string description;

    static void Describe(engine::Fields<AbilityEntryDescription>& fields);
};

struct AbilityLocalizedDataRecord : Record<AbilityLocalizedDataRecord> {
    std::string name;
    std::string description;
    std::string cd; // seconds
    std::vector<AbilityEntryDescription> entries;

    // The sentence about the cooldown is Chinese. Other languages leave cd empty and tell the time
    // in their description.
    std::string GetDescriptionWithCd() const;

    static void Describe(engine::Fields<AbilityLocalizedDataRecord>& fields);
};

} // namespace ZoDirovu::Data
