/*
 * Names the two shared curves for the engine's fields, without the prefix of the members.
 */
#include "actors/player/weapon_manager.h"

#include "engine/fields.h"

void WeaponManager::Describe(engine::Fields<WeaponManager>& fields) {
    fields.AddAs<&WeaponManager::m_weaponCoolingCurve>("WeaponCoolingCurve");
    fields.AddAs<&WeaponManager::m_heatFillCurve>("HeatFillCurve");
}
