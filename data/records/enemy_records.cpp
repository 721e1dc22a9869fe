/*
 * Lists the fields of an enemy's row, after those of the base record. A member added to the struct
 * has to be added here too, or whatever goes through the described fields passes it by.
 */
#include "data/records/enemy_records.h"

#include "engine/fields.h"
#include "engine/scene_object.h"

namespace ZoDirovu::Data {

void EnemyFixedDataRecord::Describe(engine::Fields<EnemyFixedDataRecord>& fields) {
    using R = EnemyFixedDataRecord;
    fields.Base<Kelvane::Data::DataRecord>();
    fields.Add<&R::strength, &R::alarmRange, &R::startAtkRange, &R::stopDistance, &R::moveSpd,
               &R::towardSpd, &R::aimRotateSpd, &R::maxShieldV, &R::maxStructV, &R::dmgVoidRate,
               &R::hitDownMaxValue, &R::hitDownTime, &R::searchRange, &R::cautionRange, &R::jobs,
               &R::level, &R::prefab>();
}

} // namespace ZoDirovu::Data
