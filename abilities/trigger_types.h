#pragma once

#include "engine/base/vec.h"
#include "engine/ref.h"

#include <vector>

class AbstractProjectile;
class Automata;
class BasicAvatar;
class BasicWeapon;
class BodyEquipment;
class Enemy;

// What a passive ability waits for. Those marked "lasts" are states: their start fires the passive,
// and their end makes it fail.
enum class TypeOfTriggerAction {
    Null,
    OnOwnerAtk,
    OnOwnerDmgAva,
    OnBeHitted, // before the hurt; a passive that works voids the hit
    OnOwnerProHitAva,
    OnOwnerProHitAandO, // an actor or an obstacle
    OnOwnerProEliPro,
    OnOwnerHurt,
    OnOwnerShieldHurt,
    OnOwnerStructHurt,
    OnOwnerBeHittedBack,
    OnOwnerTakeDeadlyDmg, // a passive that works saves its owner
    OnOwnerDeath,
    OnPlayerKillEnermy,
    OnPlayerStoreWeapon,
    OnPlayerOpenWeapon,
    OnPlayerReleaseActSkill, // not the common dash
    OnPlayerEnterOverHeat,
    OnPlayerInOverHeat,   // lasts
    OnPlayerFullElec,     // lasts
    OnPlayerWeaponCharge, // lasts
    OnPlayerMoveForSecs,  // lasts
    OnPlayerStayForSecs,  // lasts
    OnEquiped,            // the passive fires itself when it is installed
    OnPlayerActiveDissHeat,
    OnPlayerPassiveDissHeat,
    OnPlayerInAnyDissHeat,
    OnPlayerEnterUnexploredRoom,
    OnProRecycle,        // a shot fires its own passives
    OnEquipOneWeapon,    // lasts
    OnPlayerWKeepFiring, // lasts
    OnBothWeaponOverHeat,
    OnBothWeaponOverHeatOrSuperHeat,
    OnFlameDotPerHop,
    OnFlameDotEnd,
    OnSummonAM,
    OnRecycleAM,
    OnEnterShutDown,
    OnAmDealDmg,
    OnOwnerGetHeal,
    OnOwnerKeepAlive, // lasts
    OnRoomInBattle,   // lasts
    OnPlayerActiveAromrSkill,
    OnPlayerActiveEngineSkill,
    OnPlayerEnterSuperCool,
    OnPlayerExitSuperCool,
    OnPlayerInSuperCool, // lasts
    OnPlayerInSuperHeat, // lasts
    OnPlayerEnterSuperHeat,
    OnPlayerEnterRoomCombat,
    OnPlayerOutOfCombat,
    OnPlayerInOutOfCombat, // lasts
    OnPlayerActiveAnyGearSkill,
    CustomRuntimeCheck // the passive watches its own conditions
};
inline constexpr int k_triggerCount = int(TypeOfTriggerAction::CustomRuntimeCheck) + 1;

// The hook list of an actor in which the passives of a trigger wait, named by the first trigger
// that uses it. Null for those that nothing ever fires.
constexpr TypeOfTriggerAction HookListOf(TypeOfTriggerAction trigger) {
    using enum TypeOfTriggerAction;
    switch (trigger) {
    case OnOwnerProEliPro:
    case OnOwnerGetHeal:
        return Null;
    case OnBothWeaponOverHeatOrSuperHeat:
        return OnBothWeaponOverHeat;
    case OnPlayerInSuperHeat:
        return OnPlayerInOverHeat;
    case OnPlayerEnterSuperHeat:
        return OnPlayerEnterOverHeat;
    default:
        return trigger;
    }
}

// Passives of such a trigger join no list of an enemy or an automaton.
constexpr bool IsOnlyForPlayer(TypeOfTriggerAction trigger) {
    using enum TypeOfTriggerAction;
    return (trigger >= OnPlayerKillEnermy && trigger <= OnAmDealDmg) ||
           (trigger >= OnRoomInBattle && trigger <= OnPlayerActiveAnyGearSkill);
}

// What a long-term passive counts on the player.
enum class TypeOfLTWPropWork {
    AssignedValue,
    LayersByAmNum,
    LayersByCurShieldV,
    LayersByCurStructV,
    LayersByKillEnemy,
    ToggleByWeaponNum,
    ToggleInOneWeaponEquip,
    LayersByNonOHTime,
    LayersByCurLostHeat,
    LayersByCurElecV,
    LayersByCurLostElecV,
    LayerByPayloadPercent,
    LayersByAbilityLv
};
inline constexpr int k_countedValueCount = int(TypeOfLTWPropWork::LayersByAbilityLv) + 1;

// What a passive was told when it was last fired; its actions and conditions read it. Each kind of
// event writes its own fields and leaves the others as they are.
struct TriggerEvent {
    // The owner has attacked, hit or killed.
    std::vector<engine::SpawnRef<AbstractProjectile>> LaunchedProThisAtk;
    engine::SpawnRef<BasicAvatar> AvaOwnerAtked;
    int OwnerCausedDmg = 0;
    engine::Vec3 PosOwnerAtked;
    engine::SpawnRef<AbstractProjectile> ProWhichHitTarget;
    engine::SpawnRef<Enemy> EnemyWhoPlayerKilled;
    engine::SpawnRef<Enemy> EnemyHurtByDot;

    // The owner was hit.
    engine::SpawnRef<BasicAvatar> AvaWhoAtkOwner;
    int DmgValueTaken = 0;

    // A weapon was stored, opened or has overheated.
    engine::SpawnRef<BasicWeapon> ExchTargertWeapon;
    engine::SpawnRef<BasicWeapon> OverHeatWeapon;
    float HeatValueWhenExchange = 0;
    float HeatRateWhenExchange = 0;

    // A skill was used.
    engine::SpawnRef<BodyEquipment> ReleasingBodyE;
    float SkillElecCost = 0;

    engine::SpawnRef<Automata> TheTriggerAm;
};
