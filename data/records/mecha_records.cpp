/*
 * Lists the fields of a mecha's fixed row and of its texts, each after those of the base record.
 * Armor, engine, achievement and enhancement are plain ids that start at 0, while the pictures are
 * references to assets.
 */
#include "data/records/mecha_records.h"

#include "engine/drawing/picture.h"
#include "engine/fields.h"

namespace ZoDirovu::Data {

void MechaFixedDataRecord::Describe(engine::Fields<MechaFixedDataRecord>& fields) {
    using R = MechaFixedDataRecord;
    fields.Base<Kelvane::Data::DataRecord>();
    fields.Add<&R::relativeArmorId, &R::relativeEngineId, &R::howToUnlock, &R::unlockAchivementId,
               &R::moneyCost, &R::levelEnhancementId, &R::itemIcon, &R::itemGrayIcon, &R::tachie,
               &R::avatarIcon>();
}

void MechaLocalizedDataRecord::Describe(engine::Fields<MechaLocalizedDataRecord>& fields) {
    using R = MechaLocalizedDataRecord;
    fields.Base<Kelvane::Data::DataRecord>();
    fields.Add<&R::name, &R::desc>();
}

} // namespace ZoDirovu::Data
