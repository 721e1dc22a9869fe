/*
 * Hands the skill classes to the engine in one call, grouped by the header they come from. A new
 * skill class needs its place in these lists.
 */
#include "abilities/register.h"

#include "abilities/skills/attack_skills.h"
#include "abilities/skills/fire_variants.h"
#include "abilities/skills/movement_skills.h"
#include "abilities/skills/summoning_skills.h"
#include "engine/fields.h"

void RegisterSkills() {
    engine::RegisterClasses<AAb_Gluttony, AAb_GravityBreaker, AAb_WoodChopper, AAb_StableWalker,
                            AAb_TctTypeF, AAb_DBreathHE2, AAb_StrikeSE4>();
    engine::RegisterClasses<AAb_MiniAC, AAb_SamuraiLegacy, AAb_Warden>();
    // AAb_DragToDesByWire and AAb_WarpWithoutAnim stand before the classes that name them as base.
    engine::RegisterClasses<AAb_DragToDesByWire, AAb_Marauder, AAb_WarpWithoutAnim, AAb_StalkerTK,
                            AAb_WarpEngineE16, AAb_WildRush, EngineHoldCommonDash>();
    engine::RegisterClasses<WFireAb_Digger, WFireAb_Gazer, WFireAb_OrbitalMark>();
}
