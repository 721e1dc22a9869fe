/*
 * Fills the table of missions, keyed by id. A slot looks up its row, creates the component given
 * by ClassType and hands it the row, so a row has to fill in the fields which that class reads.
 */
#include "game/missions/mission_data.h"

#include "engine/fields.h"
#include "game/missions/missions.h"

namespace ZoDirovu::Mission {

void MissionData::Describe(engine::Fields<MissionData>& fields) {
    fields.Add<&MissionData::m_HuntMissionAbilityPrefab>();
}

engine::Task<> MissionData::InitializeAsyncImpl() {
    static constexpr int k_bananaBro = 3101, k_inquisitor = 3401;

    // A hunt asks for one kill: row 1002 pays 20 for one enemy 3401. An id used twice would
    // replace the earlier row without a word.
    const auto hunt = [this](uint32_t id, int emblems, int enemyId) {
        m_IDToMission[id] = {.MissionID = id,
                             .MissionType = MissionType::HuntMission,
                             .RewardAmount = emblems,
                             .RewardType = CurrencyType::DizedevEmblem,
                             .ClassType = &engine::ClassOf<HuntMission>(),
                             .TargetID = enemyId,
                             .TargetNumber = 1};
    };
    hunt(1001, 5, k_bananaBro);
    hunt(1002, 20, k_inquisitor);
    // Beyond the common fields, EnhancedLevelMission reads only LevelEnhancementID, so the target
    // fields stay 0.
    m_IDToMission[2001] = {.MissionID = 2001,
                           .MissionType = MissionType::EnhancedLevelMission,
                           .RewardAmount = 50,
                           .RewardType = CurrencyType::DizedevEmblem,
                           .ClassType = &engine::ClassOf<EnhancedLevelMission>(),
                           .LevelEnhancementID = 3001};
    Report(1);
    return engine::Task<>::Done();
}

} // namespace ZoDirovu::Mission
