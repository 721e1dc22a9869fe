/*
 * Works out an actor's current combat stats. Each EffectOn method combines a base value with its
 * global modifier, by multiplying, dividing or adding, holds the result within limits and stores
 * it in the Cur field. Nothing is recomputed by itself, so a changed base, modifier or limit shows
 * only after the matching EffectOn call. PreInitPropertyData returns the modifiers to neutral, and
 * DescribeStats lists the base values and limits as engine fields.
 */
#include "actors/avatar/stats.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/fields.h"

using engine::CeilToInt;
using engine::RoundToInt;

void AvatarStats::EffectOnMoveSpeed() {
    // With the default limits, a base of 4 at a rate of 0.25 gives 1, which is raised to 1.5.
    CurMoveSpeed =
        WithinLimits(OriMoveSpeed * GlobalMoveSpeedRate, MoveSpeedLowerLim, MoveSpeedUpperLim);
}
void AvatarStats::EffectOnMaxShieldV() {
    // Rounds up, so 25 at a rate of 0.5 gives 13. A maximum of 0 is allowed.
    CurMaxShieldV = std::max(CeilToInt(float(MaxShieldValue) * GlobalMaxShieldVRate), 0);
}
void AvatarStats::EffectOnMaxStructV() {
    // The floor is 1 here, so no rate, however small, brings the structure maximum down to
    // nothing.
    CurMaxStructV = std::max(CeilToInt(float(MaxStructValue) * GlobalMaxStructVRate), 1);
}
int AvatarStats::MaxPointsOf(TypeOfDmgOrHeal type) const {
    // A part is left out only when the type names the other one alone. Shield 30 and structure 50
    // give 50 for OnlyStruct, 30 for OnlyShield and 80 for any other type.
    return (type == TypeOfDmgOrHeal::OnlyStruct ? 0 : MaxShieldValue) +
           (type == TypeOfDmgOrHeal::OnlyShield ? 0 : MaxStructValue);
}
void AvatarStats::EffectOnDmgVoidRate() {
    // The modifier is added: 0.5 and 0.4 make 0.9, which the default upper limit cuts to 0.75.
    CurDamageVoidRate = WithinLimits(OriDamageVoidRate + GlobalDmgVoidDeltaValue,
                                     DmgVoidRateLowerLim, DmgVoidRateUpperLim);
}
void AvatarStats::EffectOnExplosionDamageRate() {
    // The bounds are fixed at 0 and 1 here instead of coming from limit fields.
    CurExplosionDamageAvoidRate =
        WithinLimits(OriExplosionDamageAvoidRate + GlobalExplosionDamageAvoidDeltaValue, 0.f, 1.f);
}
void AvatarStats::EffectOnShutDownTimeRate() {
    // This modifier is a delta in spite of its name: it is added to the base, and its neutral
    // value is 0.
    CurShutDownTimeRate = WithinLimits(OriShutDownTimeRate + GlobalShutDownTimeRate,
                                       ShutDownTimeRateLowerLim, ShutDownTimeRateUpperLim);
}

// ---- Its attack

void AvatarStats::EffectOnPerHitDamage() {
    // Rounding comes before the clamp, so a hit that rounds to 0 is still lifted to the default
    // lower limit of 1.
    CurPerHitDamage = WithinLimits(RoundToInt(float(OriPerHitDamage) * GlobalDamageRate),
                                   DamageValueLowerLim, DamageValueUpperLim);
}
void AvatarStats::EffectOnProSpeed() {
    CurProSpd = WithinLimits(OriProSpd * GlobalProSpdRate, ProSpdLowerLim, ProSpdUpperLim);
}

void AvatarStats::EffectOnAtkSpeed() {
    ActualAtkSpeedRate = GlobalAttackSpeedRate;
    // CurAtkSpeed keeps its earlier value here, and ActualAtkSpeedRate holds the whole global
    // rate.
    if (OriAtkSpeed <= 0) return; // its clips alone pace it

    const float interval = OriAtkSpeed / ActualAtkSpeedRate;
    // The limits are named for speed but the value is an interval, so the upper one, the shortest
    // interval, goes in as the lower bound.
    CurAtkSpeed = WithinLimits(interval, AtkSpeedUpperLim, AtkSpeedLowerLim);
    // Works the rate back from the interval that was allowed: 0.2 seconds at a rate of 8 would be
    // 0.025, is held at 0.05, and leaves an actual rate of 4.
    if (CurAtkSpeed != interval) ActualAtkSpeedRate = OriAtkSpeed / CurAtkSpeed;
}

void AvatarStats::EffectOnCritChance() {
    // Added rather than multiplied, so an actor with a base chance of 0 can still gain one.
    CurCritChance = WithinLimits(OriCritChance + GlobalCritChanceDeltaValue, CritChanceLowerLim,
                                 CritChanceUpperLim);
}
void AvatarStats::EffectOnCritDmg() {
    CurCritDmg =
        WithinLimits(OriCritDmg + GlobalCritDmgDeltaValue, CritDmgLowerLim, CritDmgUpperLim);
}
void AvatarStats::EffectOnAccuracy() {
    // The value is a spread, so a rate below 1 makes the aim tighter: 10 degrees at 0.5 become 5.
    CurAtkAccuracy =
        WithinLimits(OriAtkAccuracy * GlobalAccuracyRate, AccuracyLowerLim, AccuracyUpperLim);
}
void AvatarStats::EffectOnHitForce() {
    CurHitBackForceV =
        WithinLimits(OriHitBackForceV * GlobalHitForceRate, HitForceLowerLim, HitForceUpperLim);
}
void AvatarStats::EffectOnHitTime() {
    CurHitBackTime =
        WithinLimits(OriHitBackTime * GlobalHitTimeRate, HitTimeLowerLim, HitTimeUpperLim);
}

// Several of these calls are virtual, so a subclass's override takes part here too.
void AvatarStats::UpdateAtkPropertyByEffect() {
    EffectOnPerHitDamage();
    EffectOnProSpeed();
    // This stat has neither modifier nor limits, so the base value is taken as it is.
    CurProLifeTime = OriProLifeTime;
    EffectOnCritChance();
    EffectOnCritDmg();
    EffectOnAccuracy();
    EffectOnHitForce();
    EffectOnHitTime();
}

// ---- Its damage by whom and what it hits

void AvatarStats::EffectOnFlameDotDmgRate() {
    // Added, unlike the rates against kinds of target that follow: a base of 1 and a modifier of
    // 0.5 give 1.5.
    CurFlameDotDmgRate = WithinLimits(OriFlameDotDmgRate + GlobalFalmeDotDmgRate,
                                      FlameDotDmgRateLowerLim, FlameDotDmgRateUpperLim);
}
void AvatarStats::EffectOnDmgRateToDotObj() {
    CurDmgRateToDotObj = WithinLimits(OriDmgRateToDotObj * GlobalDmgRateToDotObj,
                                      DmgRateToDotObjLowerLim, DmgRateToDotObjUpperLim);
}
void AvatarStats::EffectOnDmgRateToColdSlowObj() {
    CurDmgRateToColdSlowObj =
        WithinLimits(OriDmgRateToColdSlowObj * GlobalDmgRateToColdSlowObj,
                     DmgRateToColdSlowObjLowerLim, DmgRateToColdSlowObjUpperLim);
}
void AvatarStats::EffectOnDmgRateToFreezeObj() {
    CurDmgRateToFreezeObj = WithinLimits(OriDmgRateToFreezeObj * GlobalDmgRateToFreezeObj,
                                         DmgRateToFreezeObjLowerLim, DmgRateToFreezeObjUpperLim);
}
void AvatarStats::EffectOnDmgRateToSDObj() {
    CurDmgRateToShutDownObj = WithinLimits(OriDmgRateToShutDownObj * GlobalDmgRateToShutDownObj,
                                           DmgRateToSDObjLowerLim, DmgRateToSDObjUpperLim);
}
void AvatarStats::EffectOnDmgRateToOHPlayer() {
    // The default lower limit is 0, not 1 as for the other target rates, so this one can fall
    // below 1.
    CurDmgRateToOHPlayer = WithinLimits(OriDmgRateToOHPlayer * GlobalDmgRateToOHPlayer,
                                        DmgRateToOHPlayerLowerLim, DmgRateToOHPlayerUpperLim);
}
void AvatarStats::EffectOnExDmg2Shield() {
    // Neutral is 0 here, and the default limits of -3 and 3 let the rate go negative.
    CurExDmgRate2Shield = WithinLimits(OriExDmgRate2Shield + GlobalExDmgRate2Shield,
                                       LowerLim_ExDmgRate2Shield, UpperLim_ExDmgRate2Shield);
}
void AvatarStats::EffectOnExDmg2Struct() {
    CurExDmgRate2Struct = WithinLimits(OriExDmgRate2Struct + GlobalExDmgRate2Struct,
                                       LowerLim_ExDmgRate2Struct, UpperLim_ExDmgRate2Struct);
}

void AvatarStats::PreInitPropertyData() {
    // A new modifier has to be added to this list by hand; one left out would carry its buffs and
    // lasting changes through the reset.
    GlobalModifier* const modifiers[] = {&GlobalMoveSpeedRate,
                                         &GlobalMaxShieldVRate,
                                         &GlobalMaxStructVRate,
                                         &GlobalDmgVoidDeltaValue,
                                         &GlobalExplosionDamageAvoidDeltaValue,
                                         &GlobalShutDownTimeRate,
                                         &GlobalDamageRate,
                                         &GlobalProSpdRate,
                                         &GlobalAttackSpeedRate,
                                         &GlobalCritChanceDeltaValue,
                                         &GlobalCritDmgDeltaValue,
                                         &GlobalAccuracyRate,
                                         &GlobalHitForceRate,
                                         &GlobalHitTimeRate,
                                         &GlobalFalmeDotDmgRate,
                                         &GlobalDmgRateToDotObj,
                                         &GlobalDmgRateToColdSlowObj,
                                         &GlobalDmgRateToFreezeObj,
                                         &GlobalDmgRateToShutDownObj,
                                         &GlobalDmgRateToOHPlayer,
                                         &GlobalExDmgRate2Shield,
                                         &GlobalExDmgRate2Struct,
                                         &GlobalPassiveAbCDRate};
    for (GlobalModifier* modifier : modifiers) modifier->Reset();

    // These are set without a look at the Ori fields, so a differing base counts only once its
    // EffectOn has run. Cur fields not named here, such as CurMoveSpeed, keep what they had.
    ActualAtkSpeedRate = CurShutDownTimeRate = CurFlameDotDmgRate = 1;
    CurDmgRateToDotObj = CurDmgRateToColdSlowObj = CurDmgRateToFreezeObj = 1;
    CurDmgRateToShutDownObj = CurDmgRateToOHPlayer = 1;
    CurExDmgRate2Shield = CurExDmgRate2Struct = CurDamageVoidRate = CurExplosionDamageAvoidRate = 0;
}

void AvatarStats::DescribeStats(engine::Fields<BasicAvatar>& fields) {
    using S = AvatarStats;
    // The Cur fields and the modifiers are left out, as they are worked out or changed at run
    // time.
    fields.Add<&S::OriMoveSpeed, &S::MaxShieldValue, &S::MaxStructValue, &S::OriDamageVoidRate,
               &S::OriExplosionDamageAvoidRate, &S::OriShutDownTimeRate, &S::OriPerHitDamage,
               &S::OriProSpd, &S::OriProLifeTime, &S::OriAtkSpeed, &S::OriCritChance,
               &S::OriCritDmg, &S::OriAtkAccuracy, &S::OriHitBackForceV, &S::OriHitBackTime,
               &S::OriFlameDotDmgRate, &S::OriDmgRateToDotObj, &S::OriDmgRateToColdSlowObj,
               &S::OriDmgRateToFreezeObj, &S::OriDmgRateToShutDownObj, &S::OriDmgRateToOHPlayer,
               &S::OriExDmgRate2Shield, &S::OriExDmgRate2Struct>();
    fields.Add<
        &S::MoveSpeedLowerLim, &S::MoveSpeedUpperLim, &S::DmgVoidRateLowerLim,
        &S::DmgVoidRateUpperLim, &S::ShutDownTimeRateLowerLim, &S::ShutDownTimeRateUpperLim,
        &S::DamageValueLowerLim, &S::DamageValueUpperLim, &S::ProSpdLowerLim, &S::ProSpdUpperLim,
        &S::AtkSpeedUpperLim, &S::AtkSpeedLowerLim, &S::CritChanceLowerLim, &S::CritChanceUpperLim,
        &S::CritDmgLowerLim, &S::CritDmgUpperLim, &S::AccuracyLowerLim, &S::AccuracyUpperLim,
        &S::HitForceLowerLim, &S::HitForceUpperLim, &S::HitTimeLowerLim, &S::HitTimeUpperLim,
        &S::FlameDotDmgRateLowerLim, &S::FlameDotDmgRateUpperLim, &S::DmgRateToDotObjLowerLim,
        &S::DmgRateToDotObjUpperLim, &S::DmgRateToColdSlowObjLowerLim,
        &S::DmgRateToColdSlowObjUpperLim, &S::DmgRateToFreezeObjLowerLim,
        &S::DmgRateToFreezeObjUpperLim, &S::DmgRateToSDObjLowerLim, &S::DmgRateToSDObjUpperLim,
        &S::DmgRateToOHPlayerLowerLim, &S::DmgRateToOHPlayerUpperLim, &S::LowerLim_ExDmgRate2Shield,
        &S::UpperLim_ExDmgRate2Shield, &S::LowerLim_ExDmgRate2Struct,
        &S::UpperLim_ExDmgRate2Struct>();
}
