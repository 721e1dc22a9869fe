#pragma once

#include "projectiles/table/projectile_model.h"

class BasicAbAction;

// How launch actions are set up from the projectile table.
namespace FireActionUtility {

const ProjectileModel& RowOf(int id); // throws for an unknown one

// The template of a row's shot, with what a weapon adds to it. It is assembled when it is first
// asked for, and lives as long as the level.
engine::SceneObject& SpawnProByTemplate(const ProjectileModel& row, float weaponHeatIncreas = 0,
                                        float weaponCritChance = 0);

void AddCondition(BasicAbAction& action, LaunchActData::TRIGGER_CONDITION_FOR_PRO condition);

} // namespace FireActionUtility
