/*
 * Hands the condition classes of AbActCondt to the engine's class registration. Everything happens
 * in RegisterConditions, whose calls group the classes by subject: events first, then the
 * conditions of other_conditions.h, player_conditions.h and weapon_conditions.h.
 */
#include "abilities/register.h"

#include "abilities/conditions/event_conditions.h"
#include "abilities/conditions/other_conditions.h"
#include "abilities/conditions/player_conditions.h"
#include "abilities/conditions/weapon_conditions.h"
#include "engine/fields.h"

// A new condition class has to be added to one of these lists to be registered.
void RegisterConditions() {
    using namespace AbActCondt;
    engine::RegisterClasses<AbActCondEnemyType, CheckHitTargetID, CheckKilledTargetID,
                            CheckHittedAvaIsInDot, AbActCondTargetInColdSlow,
                            AbActCondTargetInFreeze, AbActCondTargetInSpecialBuffState,
                            AbActCompareHurtDmgWithProperty, CheckHurtDmgValue, OverheatProHit,
                            NotOverheatProHit, AbActCondProFlameout, ProIsCharged>();
    engine::RegisterClasses<AbActCondGlobalBoolChecker, AbActCondCombiner, LaunchActRandomChangePro,
                            CheckSmallSpiderNum, CheckSpawnerNum, InquisitorHandNotHitDrill>();
    engine::RegisterClasses<AbActCondAbilityInstallationStatusChecker, AbActCondAbilityLv,
                            AbActCondPlayerSpecialState, AbActCondUAVNumber, HaveOneMoreAM,
                            CheckPlayerCarryWeightPercent, CheckPlayerMovementInputValid,
                            CheckTrasformEState, ElecValueRateLimit, IsMechaMaxLevel>();
    // WeaponMustOverHeat and AbActCondWeaponHeatCond are named beside the classes they derive
    // from, because a list registers just the types written in it. The abstract AbActCondition is
    // left out.
    engine::RegisterClasses<WeaponMustNonOH, WeaponMustOH, WeaponMustOverHeat, WeaponHeatCond,
                            AbActCondWeaponHeatCond, CheckWeaponHeatValue, CheckWeaponType,
                            WeaponChargeComplete>();
}
