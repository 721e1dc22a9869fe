/*
 * Makes the classes of shots, their parts, animation events and actions known to the engine,
 * together with two kinds of settings asset. It is all one function without conditions: first the
 * asset kinds go to the catalogue, then the classes are handed over in groups. The groups are only
 * lists of types, so nothing about how a shot behaves is decided here.
 */
#include "projectiles/register.h"

#include "engine/content/catalogue.h"
#include "engine/fields.h"
#include "projectiles/actions/buff_actions.h"
#include "projectiles/actions/damage_actions.h"
#include "projectiles/actions/moving_actions.h"
#include "projectiles/kinds/boss_shots.h"
#include "projectiles/kinds/gravity_device.h"
#include "projectiles/kinds/laser_ray_pro.h"
#include "projectiles/kinds/melee_ranges.h"
#include "projectiles/kinds/orbital_attack_area.h"
#include "projectiles/kinds/strikes.h"
#include "projectiles/kinds/wood_chopper_saw.h"
#include "projectiles/pro_shell.h"
#include "projectiles/table/projectile_data.h"

void RegisterProjectiles() {
    using engine::RegisterClasses;
    // ShellConfigure and BuffConfigure are assets and not components, so they go to the catalogue
    // under a name of their own.
    engine::Catalogue::Get().AddKind<ShellConfigure>("shell");
    engine::Catalogue::Get().AddKind<BuffConfigure>("shotbuff");
    RegisterClasses<ProjectileData, BasicProjectile, ProShell, ProCollider>();

    RegisterClasses<LaserRayPro, NonSpritePro, FixedMeleeRange, RobGorillaMeleePro, CrossFirePro,
                    RangeEffectPro, CastedRangeEffectPro, TctTypeFEffectArea, FlameEffectArea,
                    DelyDmgProjectile, GravityDevice, WoodChopperSaw, OrbitalAttackArea,
                    ProjectileElectricGenLv1, BasicAtkEffect>();
    RegisterClasses<InquisitorBurster, ICBursterAnimEvent, ProjectileInquisitorDrill,
                    ProjectileInquisitorMG, ProjectileInquisitorElectroBall,
                    ProjectileInquisitorElectroBall_Small>();
    RegisterClasses<ProjectileAnimEvent, MonitorProAnimEvent, OrbitalMarkProAnimEvent,
                    GravityDeviceAnimEvent>();
    // Actions are registered like the shots themselves, so a new one needs its entry here as well
    // as its class.
    RegisterClasses<ProActOnHit, ProActOnHitWithPercentDmg, ProActRayGunRay,
                    ProActOrbitalAttackArea, ProActBreakDmg, ProActHeal, ProActAddBuff,
                    ProActONLY_TRIGGER_PAB, ProAct_DragAva, ProAct_KeepSuckOrBlow,
                    ProAct_OnHitCaptureAva, BasicProHitBunkerAction,
                    ProAct_Bunker_DmgNSpanwEffect>();
}
