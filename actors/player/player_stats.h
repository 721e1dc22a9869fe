#pragma once

#include "actors/avatar/stats.h"

// The stats that only the player's mecha has, in the pattern of those of all actors.
class PlayerStats {
public:
    // ---- Electricity

    float OriElecMaxLim = 25, CurElecMaxLim = 25;
    float ElecMaxLimLowerLim = 25, ElecMaxLimUpperLim = 500;
    GlobalDelta GlobalElecMaxLimDeltaV;

    float OriElecRecover = 0.5f, CurElecRecover = 0.5f; // in a second
    float ElecRecoverLowerLim = 0, ElecRecoverUpperLim = 999;
    GlobalDelta GlobalElecRecoverDeltaV;
    void EffectOnElecRecover();

    // ---- Load, in kilograms

    int OriMaxCarryWeight = 0, CurMaxCarryWeight = 0;
    int MaxCarryWeightLowerLim = 200, MaxCarryWeightUpperLim = 65000;
    GlobalRate GlobalMaxCarryWeightRate;
    int CorrectPayload(int originPayload) const; // what an engine would carry
    int CarryWeightTimes(float factor) const;

    // ---- Cooling

    float OriActDissHeatRate = 0.3f, CurActDissHeatRate = 0.3f; // of the weapon's most
    float ActDissHeatRateLowerLim = 0.1f, ActDissHeatRateUpperLim = 1;
    GlobalDelta GlobalActDissHeatRateDeltaV;
    void EffectOnActDissHeatRate();

    float OriActDissHeatCD = 5, CurActDissHeatCD = 5;
    float ActDissHeatCDLowerLim = 0.1f, ActDissHeatCDUpperLim = 10;
    GlobalRate GlobalActDissHeatCDRate;
    void EffectOnActDissHeatCD();

    float OriOHSelfDmgRate = 0.01f, CurOHSelfDmgRate = 0.01f;
    float OHSelfDmgRateLowerLim = 0.001f, OHSelfDmgRateUpperLim = 0.03f;
    GlobalRate GlobalOHSelfDmgRateRate;
    void EffectOnOHSelfDmgRate();

    float ExPassiveDissHeatRate() const { return m_ExPassiveDissHeatRate.Value(); }
    float ExPassiveDissHeatValue() const { return m_ExPassiveDissHeatValue.Value(); }
    void UpdatePlayerExPassiveDissHeatRate(float change) {
        m_ExPassiveDissHeatRate.sum += double(change);
    }
    void UpdatePlayerExPassiveDissHeatValue(float change) {
        m_ExPassiveDissHeatValue.sum += double(change);
    }

    // A timed super cool lasts its own time × the percent + the value.
    float AdditSuperCoolTimeValue = 0;
    GlobalRate AdditSuperCoolTimePercent;
    void EffectOnAdditFlameoutValue(float seconds) { AdditSuperCoolTimeValue += seconds; }
    void EffectOnAdditFlameoutPercent(float factor) { AdditSuperCoolTimePercent *= factor; }

    // ---- What the weapons work out their own values from

    GlobalRate GlobalWDmgRate;
    GlobalRate GlobalHeatIncreaseRate;
    float HeatIncreaseLowerLim = 1, HeatIncreaseUpperLim = 100;
    GlobalRate GlobalOverHeatTimeRate;
    float OverHeatTimeTakeLowerLim = 0.1f, OverHeatTimeTakeUpperLim = 15;
    GlobalRate GlobalHeatRecoveringTimeRate;
    float heatRecoveringTimeLowerLim = 0.1f, heatRecoveringTimeUpperLim = 99;
    GlobalRate GlobalWeaponChargeSpdRate;
    float ChargeSpdRateLowerLim = 0.1f, ChargeSpdRateUpperLim = 5;

    // ---- Skills. A cooldown is its own × the percent + the value.

    static constexpr int k_strengthOfALevel = 100;
    int OriAAbStrength = 0, CurAAbStrength = 0;
    int AAbStrengthLowerLim = 0, AAbStrengthUpperLim = 300;
    GlobalDelta GlobalAAbStrengthDeltaV;

    int CurArmorPAbCDValue() const { return m_CurArmorPAbCDValueParam; }
    float CurArmorPAbCDPercentParam() const { return m_CurArmorPAbCDPercentParam.Value(); }
    int CurEnginePAbCDValueParam() const { return m_CurEnginePAbCDValueParam; }
    float CurEnginePAbCDPercentParam() const { return m_CurEnginePAbCDPercentParam.Value(); }

    // ---- Automata, extra shields, high voltage

    float OriAmDmgRate = 1, CurAmDmgRate = 1, AmDmgRateLowerLim = 0.2f, AmDmgRateUpperLim = 10;
    GlobalRate GlobalAmDmgRate;
    void EffectOnAmDmgRate();

    int AdditShieldCount() const { return int(m_AdditShieldCount.Value()); }
    float AdditShieldValuePercent() const { return m_AdditShieldValuePercent.Value(); }

    float CurHightVoltageDmgRate = 1;
    void EffectOnHighVoltageDmgRate(float change) { CurHightVoltageDmgRate += change; }

protected:
    // Kept whole and read within its limits: who takes back what he has added leaves no rest.
    struct LimitedSum {
        double sum, lower, upper;
        float Value() const { return float(WithinLimits(sum, lower, upper)); }
    };

    ~PlayerStats() = default;

    LimitedSum m_ExPassiveDissHeatRate{0, 0, 1};
    LimitedSum m_ExPassiveDissHeatValue{0, 0, 140};
    int m_CurArmorPAbCDValueParam = 0;
    int m_CurEnginePAbCDValueParam = 0;
    LimitedSum m_CurArmorPAbCDPercentParam{1, 0.01, 5};
    LimitedSum m_CurEnginePAbCDPercentParam{1, 0.01, 5};
    LimitedSum m_AdditShieldCount{0, 0, 10};
    LimitedSum m_AdditShieldValuePercent{1, 0.1, 10};
};
