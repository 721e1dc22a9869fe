/*
 * Makes the combat action classes known to the engine, group by group, in a single call.
 */
#include "actions/register.h"

#include "actions/combat/area_attacks.h"
#include "actions/combat/effect_damage.h"
#include "actions/combat/health_actions.h"
#include "actions/combat/heat_actions.h"
#include "actions/combat/kill_actions.h"
#include "actions/combat/super_defend.h"
#include "engine/fields.h"

void RegisterCombatActions() {
    engine::RegisterClasses<AbActAutoEffectObjInArea, AbActP2PAtkEnermyInArea, AbActElecWrath>();
    engine::RegisterClasses<AbActSpawnEffectToDmg, AbActExplodeDotObj, AbActCauseTargetEnemyDeath,
                            AbActTriggerKillPAb>();
    engine::RegisterClasses<AbActCostHealth, AbActHurtSelfAvatar, AbActGetHealed,
                            AbActEnemyGetHeal>();
    engine::RegisterClasses<AbActAddHeat, AbActDissHeat, AbActPassHeatToW, AbActPreventOHSelfDmg,
                            AbActResetActiveCoolCD>();
    // The helper is a component, not an action, but is registered here too. SuperDefendAction is
    // not listed; its two derived classes bring in its fields through Base.
    engine::RegisterClasses<SuperDefendHelper, AbActSuperDefendForSecs, AbActToggleSuperDefend>();
}
