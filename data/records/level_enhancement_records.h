#pragma once

#include "data/definitions/enums.h"
#include "data/framework/data_record.h"

namespace engine {
class Picture;
class SceneObject;
} // namespace engine

namespace ZoDirovu::Data {

struct LevelEnhancementFixedDataRecord : Kelvane::Data::Record<LevelEnhancementFixedDataRecord> {
    engine::Ref<engine::SceneObject> prefab; // its root carries the enhancement
    LevelEnhancementUsage usage = LevelEnhancementUsage::Mecha;
    engine::Ref<engine::Picture> icon;

    static void Describe(engine::Fields<LevelEnhancementFixedDataRecord>& fields);
};

struct LevelEnhancementLocalizedDataRecord
    : Kelvane::Data::Record<LevelEnhancementLocalizedDataRecord> {
    std::string desc; // the enhancement fills in the values of its level

    static void Describe(engine::Fields<LevelEnhancementLocalizedDataRecord>& fields);
};

} // namespace ZoDirovu::Data
