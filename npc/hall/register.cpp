/*
 * Makes the seven hall classes known to the engine; their common bases aren't among them.
 */
#include "npc/register.h"

#include "engine/fields.h"
#include "npc/hall/hall_npcs.h"

void RegisterHallNpcs() {
    engine::RegisterClasses<ArmsDealerNPC, MechaSellerNPC, PeripheralModuleNPC, UnlockTalentNPC,
                            MissionCenterNPC, UnlockGearNPC, TechgradeNPC>();
}
