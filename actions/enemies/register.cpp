/*
 * Hands the enemy action classes to the engine's class registry in two lists, launches and sweeps
 * first, then animation, aim and weapon toggles. LaserSweepAction is left out because it is
 * abstract; its two kinds stand for it.
 */
#include "actions/register.h"

#include "actions/enemies/enemy_launch.h"
#include "actions/enemies/enemy_toggles.h"
#include "actions/enemies/laser_sweeps.h"
#include "engine/fields.h"

void RegisterEnemyActions() {
    engine::RegisterClasses<AbActEnemyLaunchPro, AbActEnemyFalloutPro,
                            AbActLaunchSingleProWithAdditEffect, AbActEnemyLaunchMulPro,
                            AbActEnemyDelyAtk, AbActLinearLaser, AbActMulLinearLaser>();
    engine::RegisterClasses<AbActEnemyPlayTargetAnim, AbActModifEnemyAimLine,
                            AbActToggleEneAimLaser, AbActToggleEneIndieWeapon,
                            AbActChangeOwnerSearchedAvaSpecState>();
}
