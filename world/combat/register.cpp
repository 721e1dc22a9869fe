/*
 * Hands the combat gizmo classes and their animation event classes to the engine in two calls, the
 * shield group first and then the rest.
 */
#include "world/register.h"

#include "engine/fields.h"
#include "world/combat/bomb_gizmos.h"
#include "world/combat/middle_spider_pro.h"
#include "world/combat/shield_gizmos.h"

void RegisterCombatGizmos() {
    engine::RegisterClasses<ShieldPiece, GizPlunderedShield, GizBurstShield,
                            BurstShieldAnimEvent>();
    engine::RegisterClasses<GizAirStrike, AirStrikeGizAnimEvent, GizDragonBomb, DragonBombAnimEvent,
                            MiddleSpiderPro>();
}
