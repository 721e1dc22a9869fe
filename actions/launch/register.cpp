/*
 * Registers the launch actions with the engine, the single launcher together with the kinds
 * derived from it.
 */
#include "actions/register.h"

#include "actions/launch/fallout_launch.h"
#include "actions/launch/gear_launch.h"
#include "actions/launch/single_launch.h"
#include "actions/launch/trap_launch.h"
#include "actions/launch/weapon_launch.h"
#include "engine/fields.h"

// LaunchAction and GunAction aren't listed: BindPro is still pure in both, so neither can be
// instantiated.
void RegisterLaunchActions() {
    engine::RegisterClasses<AbActWeaponLaunchPro, AbActBodyEqLaunchPro, TestFirePAb>();
    engine::RegisterClasses<AbActLaunchSinglePro, AbActBomberbot, AbActFireBallWhenOHAtk,
                            AbActHeatWaveWhenExOHW, AbActLaunchTrackProToHittedAva>();
    engine::RegisterClasses<AbActLaunchProByFallout, AbActLaunchRandomPro,
                            AbActTrapLaunchProjectile>();
}
