#pragma once

#include "data/definitions/enums.h"
#include "data/framework/data_record.h"

namespace engine {
class SceneObject;
}

namespace Kelvane::Data {

// One piece of equipment. Its kind is the class of its row, whatever its id looks like.
struct EquipmentFixedDataRecord : DataRecord {
    int mass = 0; // kilograms
    ZoDirovu::EquipmentQuality quality = ZoDirovu::EquipmentQuality::Null;
    bool needUnlock = false; // neither dropped nor sold
    bool isInitial = false;  // of the starting kit: neither dropped, sold nor taken apart
    engine::Ref<engine::SceneObject> prefab;

    static void Describe(engine::Fields<EquipmentFixedDataRecord>& fields);
};

struct WeaponFixedDataRecord : Record<WeaponFixedDataRecord, EquipmentFixedDataRecord> {
    std::string dmg; // as players read it; what a hit does stands with the projectile
    int maxDmg = -1;
    float atkSpd = 0; // seconds between two shots
    float critChance = 0;
    float heatIncr = 0; // for each shot, of 140
    float heatTime = 0; // seconds that it goes on firing when it is full
    float heatRecoveringTime = 0;
    float rotateSpd = 0; // radians a second
    ZoDirovu::FIRE_ACTION_TYPE fireActionType = ZoDirovu::FIRE_ACTION_TYPE::SEMI;
    ZoDirovu::TypeOfWeapon weaponType = ZoDirovu::TypeOfWeapon::Null;

    static void Describe(engine::Fields<WeaponFixedDataRecord>& fields);
};

struct ArmorFixedDataRecord : Record<ArmorFixedDataRecord, EquipmentFixedDataRecord> {
    int maxShieldValue = 0;
    int maxStructValue = 0;
    float dmgAvoidRate = 0; // of what hits the shield

    static void Describe(engine::Fields<ArmorFixedDataRecord>& fields);
};

struct EngineFixedDataRecord : Record<EngineFixedDataRecord, EquipmentFixedDataRecord> {
    int carryWeight = 0;
    float maxSpd = 0;
    float minSpd = 0; // with all that it can carry

    static void Describe(engine::Fields<EngineFixedDataRecord>& fields);
};

struct CoreFixedDataRecord : Record<CoreFixedDataRecord, EquipmentFixedDataRecord> {
    float elecLimDelta = 0;
    float elecRecover = 0;

    static void Describe(engine::Fields<CoreFixedDataRecord>& fields);
};

struct EquipmentLocalizedDataRecord : Record<EquipmentLocalizedDataRecord> {
    std::string name;
    std::string story;
    std::string abilityDesc; // blank: no skill
    std::string abilityDescUp1;
    std::string abilityDescUp2;
    std::string perPointAbUpDesc;

    static void Describe(engine::Fields<EquipmentLocalizedDataRecord>& fields);
};

} // namespace Kelvane::Data
