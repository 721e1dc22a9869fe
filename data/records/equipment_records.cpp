/*
 * Lists the fields of equipment rows and of their texts. The four kinds, weapon, armor, engine and
 * core, build on the description of the shared row, which builds on that of DataRecord, so a
 * shared field is named once and reaches all four.
 */
#include "data/records/equipment_records.h"

#include "engine/fields.h"
#include "engine/scene_object.h"

namespace Kelvane::Data {

void EquipmentFixedDataRecord::Describe(engine::Fields<EquipmentFixedDataRecord>& fields) {
    using R = EquipmentFixedDataRecord;
    fields.Base<DataRecord>();
    // The order counts where a record prints itself: a core tells id, isBanned and comment, then
    // mass to prefab from here, then its own two fields.
    fields.Add<&R::mass, &R::quality, &R::needUnlock, &R::isInitial, &R::prefab>();
}

void WeaponFixedDataRecord::Describe(engine::Fields<WeaponFixedDataRecord>& fields) {
    using R = WeaponFixedDataRecord;
    // Has to be the direct parent. DataRecord in its place would leave out mass, quality,
    // needUnlock, isInitial and prefab.
    fields.Base<EquipmentFixedDataRecord>();
    fields.Add<&R::dmg, &R::maxDmg, &R::atkSpd, &R::critChance, &R::heatIncr, &R::heatTime,
               &R::heatRecoveringTime, &R::rotateSpd, &R::fireActionType, &R::weaponType>();
}

void ArmorFixedDataRecord::Describe(engine::Fields<ArmorFixedDataRecord>& fields) {
    using R = ArmorFixedDataRecord;
    fields.Base<EquipmentFixedDataRecord>();
    fields.Add<&R::maxShieldValue, &R::maxStructValue, &R::dmgAvoidRate>();
}

void EngineFixedDataRecord::Describe(engine::Fields<EngineFixedDataRecord>& fields) {
    using R = EngineFixedDataRecord;
    fields.Base<EquipmentFixedDataRecord>();
    fields.Add<&R::carryWeight, &R::maxSpd, &R::minSpd>();
}

void CoreFixedDataRecord::Describe(engine::Fields<CoreFixedDataRecord>& fields) {
    using R = CoreFixedDataRecord;
    fields.Base<EquipmentFixedDataRecord>();
    fields.Add<&R::elecLimDelta, &R::elecRecover>();
}

void EquipmentLocalizedDataRecord::Describe(engine::Fields<EquipmentLocalizedDataRecord>& fields) {
    using R = EquipmentLocalizedDataRecord;
    // The texts are no piece of equipment and share only the fields of DataRecord with it.
    fields.Base<DataRecord>();
    fields.Add<&R::name, &R::story, &R::abilityDesc, &R::abilityDescUp1, &R::abilityDescUp2,
               &R::perPointAbUpDesc>();
}

} // namespace Kelvane::Data
