/*
 * Maps a TypeOfProperty to a constant rule: which targets it may have, how amounts combine and how
 * a change reaches the actor. Rows made by Stat point to a GlobalModifier on the actor and name
 * the method that works the stat out again. Rows made by Sum, and two written by hand, have no
 * modifier and pass the amount straight to the player. PropertyRule::Of finds a row by using the
 * enumeration value as an index, so the rows must stand in the order of the enumeration.
 */
#include "abilities/buffs/property_rules.h"

#include "actors/player/player.h"

namespace {

using Calc = PropertyRule::Calc;
using Limit = Buff::LimitTypeOfTargetAva;

// The default limit follows from the class that owns the modifier: one declared in Player gives
// OnlyPlayer, one in BasicAvatar gives NoLim. A row can override it, as WRotSpeed and
// DmgRateToOHPlayer do.
template <class Owner>
constexpr Limit k_limitOf = std::same_as<Owner, Player> ? Limit::OnlyPlayer : Limit::NoLim;

// The members are template arguments because the lambdas must capture nothing; only then do they
// convert to the plain function pointers that PropertyRule stores.
template <class Owner, auto global, auto effectOn = nullptr>
constexpr PropertyRule Stat(TypeOfProperty property, Calc calc, Limit limit = k_limitOf<Owner>) {
    return {property, limit, calc,
            [](BasicAvatar& target) -> GlobalModifier* {
                // WRotSpeed has no target limit although its modifier belongs to Player, so
                // another kind of actor can arrive here. It gets null, which the caller must be
                // ready for.
                Owner* owner = target.As<Owner>();
                return owner ? &(owner->*global) : nullptr;
            },
            [](BasicAvatar& target, const PropertyBuff&, float) {
                // The amount is not passed on: the method has no parameter and can only work from
                // the modifier, which therefore has to be changed first. AdditFlameoutPercent
                // names no method, and the constexpr test drops the call that would not compile
                // with nullptr.
                if constexpr (!std::is_null_pointer_v<decltype(effectOn)>)
                    if (Owner* owner = target.As<Owner>()) (owner->*effectOn)();
            }};
}

// Rows made here have nothing to read back, as the amount lives on only in what the player's
// method does with it. They must stay OnlyPlayer, because the result of the cast is used without a
// null check.
template <auto add> constexpr PropertyRule Sum(TypeOfProperty property, Calc calc = Calc::Plus) {
    return {property, Limit::OnlyPlayer, calc, nullptr,
            [](BasicAvatar& target, const PropertyBuff&, float amount) {
                (target.As<Player>()->*add)(amount);
            }};
}

// This effect needs TargetPAbCond from the buff itself, which is why effects receive the buff
// beside the amount.
void ChangeCooldownOfPassives(BasicAvatar& target, const PropertyBuff& buff, float rate) {
    target.As<Player>()->UpdateTargetPAbCD(buff.TargetPAbCond, rate);
}

void RecoverElectricity(BasicAvatar& target, const PropertyBuff&, float share) {
    Player& player = *target.As<Player>();
    // The share is a fraction of the maximum at this moment: 0.2 with a CurElecMaxLim of 25
    // recovers 5.
    player.RecoverElecOnce(share * player.CurElecMaxLim);
}

} // namespace

// The table is static, so the returned reference stays valid and callers may keep it. The index is
// not checked at run time: the property has to be one that has a row.
const PropertyRule& PropertyRule::Of(TypeOfProperty property) {
    using enum TypeOfProperty;
    using enum Calc;
    using A = BasicAvatar;
    using P = Player;
    // clang-format off
    static constexpr PropertyRule k_rules[] = {
        {Null, Limit::NoLim},
        Stat<A, &A::GlobalMoveSpeedRate, &A::EffectOnMoveSpeed>(MoveSpeed, Multi),
        Stat<A, &A::GlobalDamageRate, &A::EffectOnPerHitDamage>(Damage, Multi),
        Stat<A, &A::GlobalDmgVoidDeltaValue, &A::EffectOnDmgVoidRate>(DamageVoidRate, Plus),
        Stat<A, &A::GlobalAttackSpeedRate, &A::EffectOnAtkSpeed>(AtkSpeed, Multi),
        Stat<A, &A::GlobalCritChanceDeltaValue, &A::EffectOnCritChance>(CritChance, Plus),
        Stat<A, &A::GlobalCritDmgDeltaValue, &A::EffectOnCritDmg>(CritDmg, Plus),
        Stat<P, &P::GlobalWRotateSpeedRate, &P::EffectOnWRotSpeed>(WRotSpeed, Multi, Limit::NoLim),
        Stat<A, &A::GlobalAccuracyRate, &A::EffectOnAccuracy>(Accuracy, Multi),
        Stat<A, &A::GlobalFalmeDotDmgRate, &A::EffectOnFlameDotDmgRate>(FlameDotDmg, Plus),
        Stat<P, &P::GlobalHeatIncreaseRate, &P::EffectOnHeatIncrease>(HeatIncrease, Multi),
        Stat<P, &P::GlobalWExchangeSpdRate, &P::EffectOnWExchangeSpd>(WSwitchSpd, Plus),
        Stat<P, &P::GlobalElecMaxLimDeltaV, &P::EffectOnElecMaxLim>(ElecMaxLim, Plus),
        Stat<P, &P::GlobalElecRecoverDeltaV, &P::EffectOnElecRecover>(ElecRecover, Plus),
        Stat<P, &P::GlobalOverHeatTimeRate, &P::EffectOnOverHeatTimeTake>(OverHeatTimeTake, Multi),
        Stat<P, &P::GlobalMaxCarryWeightRate, &P::EffectOnMaxCarryWeight>(MaxCarryWeight, Multi),
        Stat<P, &P::GlobalWeaponChargeSpdRate, &P::EffectOnChargeTime>(WChargeSpd, Multi),
        Stat<A, &A::GlobalDmgRateToDotObj, &A::EffectOnDmgRateToDotObj>(DmgRateToDotObj, Multi),
        Stat<A, &A::GlobalDmgRateToShutDownObj, &A::EffectOnDmgRateToSDObj>(DmgRateToSDObj, Multi),
        Stat<P, &P::GlobalAAbStrengthDeltaV, &P::EffectOnAAbStrength>(AAbStrength, WholePlus),
        Stat<P, &P::GlobalWDmgRate, &P::EffectOnPerHitDamage>(WDmgRate, Multi),
        Stat<P, &P::GlobalAmDmgRate, &P::EffectOnAmDmgRate>(AmDmgRate, Multi),
        Stat<A, &A::GlobalMaxShieldVRate, &A::EffectOnMaxShieldV>(MaxShieldV, Multi),
        Stat<A, &A::GlobalMaxStructVRate, &A::EffectOnMaxStructV>(MaxStructV, Multi),
        Stat<P, &P::GlobalOHSelfDmgRateRate, &P::EffectOnOHSelfDmgRate>(OHSelfDmgRate, Plus),
        Stat<A, &A::GlobalShutDownTimeRate, &A::EffectOnShutDownTimeRate>(SelfShutDownTime, Plus),
        Stat<P, &P::GlobalActDissHeatRateDeltaV, &P::EffectOnActDissHeatRate>(ActDissHeatRate, Plus),
        Stat<P, &P::GlobalActDissHeatCDRate, &P::EffectOnActDissHeatCD>(ActDissHeatCD, Multi),
        Stat<A, &A::GlobalExDmgRate2Shield, &A::EffectOnExDmg2Shield>(ExDmgRate2Shield, Plus),
        Stat<A, &A::GlobalExDmgRate2Struct, &A::EffectOnExDmg2Struct>(ExDmgRate2Struct, Plus),
        Stat<A, &A::GlobalDmgRateToOHPlayer, &A::EffectOnDmgRateToOHPlayer>(DmgRateToOHPlayer, Multi, Limit::OnlyEnemy),
        Stat<A, &A::GlobalDmgRateToColdSlowObj, &A::EffectOnDmgRateToColdSlowObj>(DmgRateToColdSlowObj, Multi),
        Stat<A, &A::GlobalDmgRateToFreezeObj, &A::EffectOnDmgRateToFreezeObj>(DmgRateToFreezeObj, Multi),
        Sum<&P::EffectOnAdditFlameoutValue>(AdditFlameoutValue),
        Stat<P, &P::AdditSuperCoolTimePercent>(AdditFlameoutPercent, Multi),
        Sum<&P::EffectOnAdditShieldCount>(AdditShieldValue, WholePlus),
        Sum<&P::EffectOnAdditShieldValuePercent>(AdditShieldPercent),
        Stat<P, &P::GlobalHeatRecoveringTimeRate, &P::EffectOnRecoverFromSuperHeatTime>(RecoverTimeFromSH, Multi),
        Sum<&P::EffectOnArmorPAbCDValueParam>(ArmorPAbCDValueParam, WholePlus),
        Sum<&P::EffectOnArmorPAbCDPercentParam>(ArmorPAbCDdPercentParam),
        Sum<&P::EffectOnEnginePAbCDValueParam>(EnginePAbCDValueParam, WholePlus),
        Sum<&P::EffectOnEnginePAbPercentParam>(EnginePAbCDPercentParam),
        Sum<&P::UpdatePlayerExPassiveDissHeatRate>(PassiveDissHeatRate),
        {TargetPlayerPAbCD, Limit::OnlyPlayer, Plus, nullptr, ChangeCooldownOfPassives},
        Sum<&P::UpdatePlayerExPassiveDissHeatValue>(PassiveDissHeatValue),
        {ElecRecoverOnce, Limit::OnlyPlayer, Once, nullptr, RecoverElectricity},
        {ElectricMark, Limit::OnlyEnemy}, // its own class does the work
        Sum<&P::EffectOnHighVoltageDmgRate>(DmgRateToHighVoltageShutdownObj),
    };
    // clang-format on
    static_assert(std::size(k_rules) == size_t(DmgRateToHighVoltageShutdownObj) + 1 &&
                  std::ranges::is_sorted(k_rules, {}, &PropertyRule::property));
    // A new property needs its row at the matching position. If it becomes the last one, the
    // assertion above must name it too, since that compares the row count with the last value.
    return k_rules[size_t(property)];
}
