#pragma once

#include "abilities/buffs/buff.h"
#include "actors/avatar/avatar_types.h"
#include "data/tables/duration_buff_template.h"

// Rescales the value of a hop by something in the game, at the moment when its buff is placed.
class AbstractDurBuffDynParam : public engine::Component {
public:
    enum class EFFECT_TYPE { MUL, PLUS };
    enum class PARAM_CALC_TYPE { SUB, DIV };

    static void Describe(engine::Fields<AbstractDurBuffDynParam>& fields);
    virtual float GetActuEffectValue(float baseValue) const = 0;

    EFFECT_TYPE EffectType = EFFECT_TYPE::MUL;
    PARAM_CALC_TYPE ParamCalcType = PARAM_CALC_TYPE::SUB;
    float BaseValue = 0;
    float EffectValueInEachRate = 0;
    bool EffectNegativeValue = false;
};

// ... by the mass of the player's mecha.
class DurBuffParamCurWeight : public AbstractDurBuffDynParam {
public:
    float GetActuEffectValue(float baseValue) const override;
};

// Hurts or heals its target hop by hop, the more the more layers it has.
class DurationBuff : public Buff, public ZoDirovu::Data::IDurationBuffTemplate {
public:
    enum class TypeOfDurationEffect { Damage = 1, Healing };

    static void Describe(engine::Fields<DurationBuff>& fields);

    int ValueOfOneHop() const;         // with all layers
    virtual float RemainValue() const; // of the hops that are still to come
    virtual float TotalValue() const;  // of all since it was last placed

    void SetValuePerHop(float value) final { ValuePerHop = value; }
    void SetBreakTime(float seconds) final { BreakTime = seconds; }
    void SetDurationTime(float seconds) final { DurationTime = seconds; }
    void SetSuperpositionMaxTimes(int layers) final { SuperpositionMaxTimes = layers; }

    void ChangeBuffProperty(const SourceRef& source, const BuffValues& values) override;
    void StartTheBuff() override;
    void SuperpositionByLayers(int oriLayers, int addLayers, int maxLayers) override;
    void OnFrame() override;

    TypeOfDurationEffect DurationEffectType = TypeOfDurationEffect::Damage;
    TypeOfDmgOrHeal DmgOrHealType = TypeOfDmgOrHeal::Normal;
    float ValuePerHop = 0; // for one layer
    float BreakTime = 1;   // seconds between two hops
    std::vector<engine::Ref<AbstractDurBuffDynParam>> AdditParam;
    engine::Ref<SoundEffectObj> m_SFXOnPerHop;
    int HasWorkedHop = 0;

protected:
    virtual void PerHopEffect();
    virtual void ExtraFuncOnSuperpos() {} // it has more layers than before
    int HopsIn(float seconds) const;

private:
    void Hurt(BasicAvatar& target);

    float m_passTimeForBreak = 0;
};

class DotWithDynParam : public DurationBuff {};

// The player's flames. The enemy's bar shows their layers, and the player's passives hear of them.
class DotFromPlayer : public DurationBuff {
public:
    float RemainValue() const override;
    float TotalValue() const override; // since it was first lit
    int MaxLayersWhenMerging() const override;
    void StartTheBuff() override;
    void EndTheBuffWork(TypeOfEnding endingType) override;

protected:
    void PerHopEffect() override;
    void ExtraFuncOnSuperpos() override;
};
