#pragma once

#include "abilities/buffs/buff.h"
#include "foundation/values/modifiable.h"

namespace engine {
class Picture;
}

class PlayerBuffStateNode;
struct PropertyRule;
enum class TypeOfTriggerAction;

enum class TypeOfProperty {
    Null,
    MoveSpeed,
    Damage,
    DamageVoidRate,
    AtkSpeed,
    CritChance,
    CritDmg,
    WRotSpeed,
    Accuracy,
    FlameDotDmg,
    HeatIncrease,
    WSwitchSpd,
    ElecMaxLim,
    ElecRecover,
    OverHeatTimeTake,
    MaxCarryWeight,
    WChargeSpd,
    DmgRateToDotObj,
    DmgRateToSDObj,
    AAbStrength,
    WDmgRate,
    AmDmgRate,
    MaxShieldV,
    MaxStructV,
    OHSelfDmgRate,
    SelfShutDownTime,
    ActDissHeatRate,
    ActDissHeatCD,
    ExDmgRate2Shield,
    ExDmgRate2Struct,
    DmgRateToOHPlayer,
    DmgRateToColdSlowObj,
    DmgRateToFreezeObj,
    AdditFlameoutValue,
    AdditFlameoutPercent,
    AdditShieldValue,
    AdditShieldPercent,
    RecoverTimeFromSH,
    ArmorPAbCDValueParam,
    ArmorPAbCDdPercentParam,
    EnginePAbCDValueParam,
    EnginePAbCDPercentParam,
    PassiveDissHeatRate,
    TargetPlayerPAbCD,
    PassiveDissHeatValue,
    ElecRecoverOnce,
    ElectricMark,
    DmgRateToHighVoltageShutdownObj
};

// Changes one stat of its target while it works, and leaves it exactly as it was.
class PropertyBuff : public Buff {
public:
    enum class TypeOfValue { Positive, Negative };

    static void Describe(engine::Fields<PropertyBuff>& fields);

    // A bonus raises its stat and a malus lowers it, unless less of it is the better.
    bool Increases() const;
    float ActualEffectValue() const { return m_actualEffectValue; } // the factor or amount in force

    void ChangeEffectValue(float value); // also while it works

    void ChangeBuffProperty(const SourceRef& source, const BuffValues& values) override;
    void StartTheBuff() override;
    void SuperpositionByLayers(int oriLayers, int addLayers, int maxLayers) override;
    void EndTheBuffWork(TypeOfEnding endingType) override;
    void OnLateFrame() override;

    TypeOfProperty PropertyType = TypeOfProperty::Null;
    TypeOfValue ValueType = TypeOfValue::Positive;
    float EffectValue = 0;                   // of all layers together
    float m_extraValueWhenSpawnByPlayer = 0; // for properties that multiply
    TypeOfTriggerAction TargetPAbCond{};     // whose cooldown TargetPlayerPAbCD changes
    engine::Ref<const engine::Picture> BuffIcon;

private:
    void UpdateTargetAvaProperty();
    void RecoverTargetAvaProperty();
    float ActualValueBy(const PropertyRule& rule) const;
    const Kelvane::IValueModifier<float>& ModifierFor(const PropertyRule& rule) const;
    void ShowIcon();

    float m_EachLayerEffectValue = 0;
    float m_actualEffectValue = 0;
    bool m_isInForce = false;
    Kelvane::FloatMultiplicationModifier m_factor;
    Kelvane::FloatAdditionModifier m_amount;
    engine::SpawnRef<PlayerBuffStateNode> m_SpawnedBuffStateNode;
};
