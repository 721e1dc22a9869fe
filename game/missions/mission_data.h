#pragma once

#include "data/definitions/enums.h"
#include "data/framework/data_base.h"

#include <map>

namespace ZoDirovu::Mission {

enum class MissionType { HuntMission, EnhancedLevelMission };

// A row of the table.
struct Mission {
    uint32_t MissionID = 0;
    ZoDirovu::Mission::MissionType MissionType{};
    int RewardAmount = 0;
    CurrencyType RewardType{};
    const engine::ClassInfo* ClassType = nullptr; // of the component that carries it out
    int TargetID = 0;                             // of the enemy that a hunt counts
    int TargetNumber = 0;
    uint32_t LevelEnhancementID = 0;
};

// All missions that there are. Those that exist at present are children of its object.
class MissionData final : public Kelvane::Data::Data<MissionData> {
public:
    static void Describe(engine::Fields<MissionData>& fields);

    static const std::map<uint32_t, Mission>& IDToMission() { return Instance().m_IDToMission; }
    static engine::SceneObject* HuntMissionAbilityPrefab() {
        return Instance().m_HuntMissionAbilityPrefab.Get();
    }

protected:
    engine::Task<> InitializeAsyncImpl() override;

private:
    std::map<uint32_t, Mission> m_IDToMission;
    engine::Ref<engine::SceneObject> m_HuntMissionAbilityPrefab;
};

} // namespace ZoDirovu::Mission

using ZoDirovu::Mission::MissionData;
