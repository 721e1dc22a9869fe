#pragma once

#include "data/definitions/enums.h"
#include "data/framework/data_record.h"

namespace engine {
class Picture;
}

namespace ZoDirovu::Data {

struct MechaFixedDataRecord : Kelvane::Data::Record<MechaFixedDataRecord> {
    uint32_t relativeArmorId = 0;
    uint32_t relativeEngineId = 0;
    MechaUnlockCriterial howToUnlock = MechaUnlockCriterial::Null;
    uint32_t unlockAchivementId = 0;
    int moneyCost = 0; // in emblems; charged whatever the criterion is
    uint32_t levelEnhancementId = 0;
    engine::Ref<engine::Picture> itemIcon;     // in the shop, once it is unlocked
    engine::Ref<engine::Picture> itemGrayIcon; // and before
    engine::Ref<engine::Picture> tachie;       // the whole figure
    engine::Ref<engine::Picture> avatarIcon;

    static void Describe(engine::Fields<MechaFixedDataRecord>& fields);
};

struct MechaLocalizedDataRecord : Kelvane::Data::Record<MechaLocalizedDataRecord> {
    std::string name;
    std::string desc;

    static void Describe(engine::Fields<MechaLocalizedDataRecord>& fields);
};

} // namespace ZoDirovu::Data
