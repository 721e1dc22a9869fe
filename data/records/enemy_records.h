#pragma once

#include "data/definitions/enums.h"
#include "data/framework/data_record.h"

#include <vector>

namespace engine {
class SceneObject;
}

namespace ZoDirovu::Data {

struct EnemyFixedDataRecord : Kelvane::Data::Record<EnemyFixedDataRecord> {
    int strength = 0; // 1 normal, 2 elite, 3 boss
    float alarmRange = 0;
    float startAtkRange = 0;
    float stopDistance = 0; // how near it comes to where it goes
    float moveSpd = 0;
    float towardSpd = 0;
    float aimRotateSpd = 0; // radians a second
    int maxShieldV = 0;
    int maxStructV = 0;
    float dmgVoidRate = 0;     // of what hits the shield
    float hitDownMaxValue = 0; // of bosses: what knocks them down, and for how many seconds
    float hitDownTime = 0;
    float searchRange = 0;
    float cautionRange = 0; // who stands within is alerted together with it

    std::vector<EnemyJob> jobs; // in a wave; without one it is never picked for any
    DungeonLevel level = DungeonLevel::Null;
    engine::Ref<engine::SceneObject> prefab;

    static void Describe(engine::Fields<EnemyFixedDataRecord>& fields);
};

} // namespace ZoDirovu::Data
