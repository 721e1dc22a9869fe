#pragma once

#include "foundation/values/modifiable.h"

class BasicAvatar;
enum class TypeOfDmgOrHeal;

// What buffs and abilities make of a stat. A buff attaches a modifier of its own and takes it off
// again, which leaves the value exactly as it was; `+=` and `*=` change it for good.
class GlobalModifier : public Kelvane::ModifiableValue<float> {
public:
    operator float() const { return ApplyModifier(); }
    void operator+=(float delta) { SetInitial(Initial() + delta); }
    void operator-=(float delta) { SetInitial(Initial() - delta); }
    void operator*=(float factor) { SetInitial(Initial() * factor); }
    void Reset() { Reset(m_neutral); }
    void Reset(float value) {
        ClearModifiers();
        SetInitial(value);
    }

protected:
    explicit GlobalModifier(float neutral) : ModifiableValue(neutral), m_neutral(neutral) {}

private:
    float m_neutral;
};

struct GlobalRate : GlobalModifier { // multiplies its stat
    GlobalRate() : GlobalModifier(1) {}
};
struct GlobalDelta : GlobalModifier { // is added to its stat
    GlobalDelta() : GlobalModifier(0) {}
};

// Where limits contradict each other, what lies above the upper one gets that.
template <class T> constexpr T WithinLimits(T value, T lower, T upper) {
    return value > upper ? upper : value < lower ? lower : value;
}

// The combat stats of every actor. Each has a base value (Ori), a global modifier, limits, and the
// current value (Cur) that the game reads. Who changes one of the first three calls its EffectOn.
class AvatarStats {
public:
    float OriMoveSpeed = 0, CurMoveSpeed = 0, MoveSpeedLowerLim = 1.5f, MoveSpeedUpperLim = 12;
    GlobalRate GlobalMoveSpeedRate;
    virtual void EffectOnMoveSpeed();

    // ---- What it bears

    int MaxShieldValue = 0, CurMaxShieldV = 0;
    GlobalRate GlobalMaxShieldVRate;
    virtual void EffectOnMaxShieldV();

    int MaxStructValue = 0, CurMaxStructV = 0;
    GlobalRate GlobalMaxStructVRate;
    virtual void EffectOnMaxStructV();

    // The base values of what a hurt or a heal of this type counts, shield and structure alike.
    int MaxPointsOf(TypeOfDmgOrHeal type) const;

    float OriDamageVoidRate = 0, CurDamageVoidRate = 0;
    float DmgVoidRateLowerLim = -0.75f, DmgVoidRateUpperLim = 0.75f;
    GlobalDelta GlobalDmgVoidDeltaValue;
    virtual void EffectOnDmgVoidRate();

    float OriExplosionDamageAvoidRate = 0, CurExplosionDamageAvoidRate = 0;
    GlobalDelta GlobalExplosionDamageAvoidDeltaValue;
    void EffectOnExplosionDamageRate();

    float OriShutDownTimeRate = 1, CurShutDownTimeRate = 1;
    float ShutDownTimeRateLowerLim = 0.1f, ShutDownTimeRateUpperLim = 1.5f;
    GlobalDelta GlobalShutDownTimeRate;
    void EffectOnShutDownTimeRate();

    // ---- Its attack

    int OriPerHitDamage = 0, CurPerHitDamage = 0;
    int DamageValueLowerLim = 1, DamageValueUpperLim = 500;
    GlobalRate GlobalDamageRate;
    virtual void EffectOnPerHitDamage();

    float OriProSpd = 0, CurProSpd = 0, ProSpdLowerLim = 0, ProSpdUpperLim = 200;
    GlobalRate GlobalProSpdRate;
    virtual void EffectOnProSpeed();

    float OriProLifeTime = 0, CurProLifeTime = 0;

    // Seconds between two attacks: the upper limit of the speed is the shortest of them.
    float OriAtkSpeed = 0, CurAtkSpeed = 0, AtkSpeedUpperLim = 0.05f, AtkSpeedLowerLim = 2.5f;
    float ActualAtkSpeedRate = 1; // what the limits have left of the global one
    GlobalRate GlobalAttackSpeedRate;
    virtual void EffectOnAtkSpeed();

    float OriCritChance = 0, CurCritChance = 0, CritChanceLowerLim = 0, CritChanceUpperLim = 1;
    GlobalDelta GlobalCritChanceDeltaValue;
    virtual void EffectOnCritChance();

    float OriCritDmg = 0, CurCritDmg = 0, CritDmgLowerLim = 1, CritDmgUpperLim = 10;
    GlobalDelta GlobalCritDmgDeltaValue;
    void EffectOnCritDmg();

    // Degrees of spread.
    float OriAtkAccuracy = 0, CurAtkAccuracy = 0, AccuracyLowerLim = 0, AccuracyUpperLim = 30;
    GlobalRate GlobalAccuracyRate;
    virtual void EffectOnAccuracy();

    float OriHitBackForceV = 0, CurHitBackForceV = 0, HitForceLowerLim = 1, HitForceUpperLim = 25;
    GlobalRate GlobalHitForceRate;
    virtual void EffectOnHitForce();

    float OriHitBackTime = 0, CurHitBackTime = 0, HitTimeLowerLim = 0.1f, HitTimeUpperLim = 2;
    GlobalRate GlobalHitTimeRate;
    virtual void EffectOnHitTime();

    void UpdateAtkPropertyByEffect(); // all of these but the attack speed

    // ---- Its damage by whom and what it hits

    float OriFlameDotDmgRate = 1, CurFlameDotDmgRate = 1;
    float FlameDotDmgRateLowerLim = 1, FlameDotDmgRateUpperLim = 10;
    GlobalDelta GlobalFalmeDotDmgRate;
    void EffectOnFlameDotDmgRate();

    float OriDmgRateToDotObj = 1, CurDmgRateToDotObj = 1;
    float DmgRateToDotObjLowerLim = 1, DmgRateToDotObjUpperLim = 10;
    GlobalRate GlobalDmgRateToDotObj;
    void EffectOnDmgRateToDotObj();

    float OriDmgRateToColdSlowObj = 1, CurDmgRateToColdSlowObj = 1;
    float DmgRateToColdSlowObjLowerLim = 1, DmgRateToColdSlowObjUpperLim = 10;
    GlobalRate GlobalDmgRateToColdSlowObj;
    void EffectOnDmgRateToColdSlowObj();

    float OriDmgRateToFreezeObj = 1, CurDmgRateToFreezeObj = 1;
    float DmgRateToFreezeObjLowerLim = 1, DmgRateToFreezeObjUpperLim = 20;
    GlobalRate GlobalDmgRateToFreezeObj;
    void EffectOnDmgRateToFreezeObj();

    float OriDmgRateToShutDownObj = 1, CurDmgRateToShutDownObj = 1;
    float DmgRateToSDObjLowerLim = 1, DmgRateToSDObjUpperLim = 10;
    GlobalRate GlobalDmgRateToShutDownObj;
    void EffectOnDmgRateToSDObj();

    float OriDmgRateToOHPlayer = 1, CurDmgRateToOHPlayer = 1;
    float DmgRateToOHPlayerLowerLim = 0, DmgRateToOHPlayerUpperLim = 10;
    GlobalRate GlobalDmgRateToOHPlayer;
    void EffectOnDmgRateToOHPlayer();

    float OriExDmgRate2Shield = 0, CurExDmgRate2Shield = 0;
    float LowerLim_ExDmgRate2Shield = -3, UpperLim_ExDmgRate2Shield = 3;
    GlobalDelta GlobalExDmgRate2Shield;
    void EffectOnExDmg2Shield();

    float OriExDmgRate2Struct = 0, CurExDmgRate2Struct = 0;
    float LowerLim_ExDmgRate2Struct = -3, UpperLim_ExDmgRate2Struct = 3;
    GlobalDelta GlobalExDmgRate2Struct;
    void EffectOnExDmg2Struct();

    GlobalRate GlobalPassiveAbCDRate; // passives read it when they work out their cooldown

    // Makes every modifier neutral, and the rates that follow from them.
    virtual void PreInitPropertyData();

protected:
    ~AvatarStats() = default;
    static void DescribeStats(engine::Fields<BasicAvatar>& fields); // base values and limits
};
