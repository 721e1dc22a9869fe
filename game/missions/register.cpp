/*
 * Hands the mission classes and those of their window, slots and thumbnail to the engine's class
 * registration in a single call.
 */
#include "game/register.h"

#include "engine/fields.h"
#include "game/missions/mission_center_window.h"
#include "game/missions/mission_data_thumbnail.h"
#include "game/missions/mission_slots.h"

void RegisterMissions() {
    engine::RegisterClasses<MissionData, HuntMission, EnhancedLevelMission>();
    engine::RegisterClasses<MissionCenterWindow, HuntMissionSlot, ChallengeMissionSlot,
                            MissionDataThumbnail>();
}
