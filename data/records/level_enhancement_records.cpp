/*
 * Lists the fields of an enhancement's fixed row and of its text, each after those of the base
 * record. The two are separate records, so the text can change without touching prefab, usage or
 * icon.
 */
#include "data/records/level_enhancement_records.h"

#include "engine/drawing/picture.h"
#include "engine/fields.h"

namespace ZoDirovu::Data {

void LevelEnhancementFixedDataRecord::Describe(
    engine::Fields<LevelEnhancementFixedDataRecord>& fields) {
    using R = LevelEnhancementFixedDataRecord;
    fields.Base<Kelvane::Data::DataRecord>();
    fields.Add<&R::prefab, &R::usage, &R::icon>();
}

void LevelEnhancementLocalizedDataRecord::Describe(
    engine::Fields<LevelEnhancementLocalizedDataRecord>& fields) {
    fields.Base<Kelvane::Data::DataRecord>();
    fields.Add<&LevelEnhancementLocalizedDataRecord::desc>();
}

} // namespace ZoDirovu::Data
