#pragma once

#include "abilities/ability_action.h"
#include "actors/avatar/avatar_types.h"
#include "data/definitions/enums.h"

class SoundEffectObj;

// Actions that give and take what the player has: electricity, money, shield and structure.

class AbActChangeElecV : public BasicAbAction {
public:
    enum class TypeOfChange { Recover, Cost };
    enum class TypeOfDeltaV { ByRate, ByFixedValue, BySkillElecCostValue, ByHeatOfExchangeWeapon };
    enum class PLAYER_EFFECT_PROPERTY { Null, ABILITY_STRENGTH, ABILITY_LEVEL };
    enum class PLAYER_PROPERTY_EFFECT_TYPE { FIX_VALUE, RATE };

    static void Describe(engine::Fields<AbActChangeElecV>& fields);

    TypeOfChange ChangeType = TypeOfChange::Recover;
    TypeOfDeltaV DeltaElecType = TypeOfDeltaV::ByRate;
    float DeltaElecV = 0; // a share of the maximum, or an amount
    bool IfNeedEnoughElec = false;
    float ElecRecRateLowerLimByOutside = 0.05f; // for the heat of a weapon, taken as a share
    float ElecRecRateUpperLimByOutside = 0.5f;

    // A bonus for each level of the skills.
    PLAYER_EFFECT_PROPERTY PlayerEffectProperty = PLAYER_EFFECT_PROPERTY::Null;
    PLAYER_PROPERTY_EFFECT_TYPE PlayerPropertyEffectType = PLAYER_PROPERTY_EFFECT_TYPE::FIX_VALUE;
    float PropertyEffectParam = 0;

    engine::Ref<engine::SceneObject> ChangeElecEffectPre;

private:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

    bool TriggerTellsTheAmount() const;
    float BaseAmount() const;
    float Bonus() const;
};

class AbActCurrencyChange : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActCurrencyChange>& fields);

private:
    void ExecuteAction() override;

    ZoDirovu::CurrencyType m_currencyType{};
    int m_currencyNum = 0; // negative to take some away
};

// Heals its owner, whoever that is.
class AbActGetHealed : public BasicAbAction {
public:
    enum class AssignTypeOfHealV { ByAssignedV, ByOwnerCausedDmg, ByFixValue };

    static void Describe(engine::Fields<AbActGetHealed>& fields);

    TypeOfDmgOrHeal HealType = TypeOfDmgOrHeal::Normal;
    AssignTypeOfHealV HealVAssignType = AssignTypeOfHealV::ByAssignedV;
    // Shares of the maxima, or fixed values. The type of the heal picks one of them.
    float StructHealRate = 0, ShieldHealRate = 0, TotalHPHealRate = 0;
    float ConvertToHealRate = 0;   // of the damage that the owner has just dealt
    bool IfLimitHealValue = false; // it heals at least this share of both maxima together:
    float HealVLimitHPRate = 0.1f;
    bool m_isStopWhenFull = false;
    engine::Ref<engine::SceneObject> HealEffectPre;

private:
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnOwnerGetHeal;
    }
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

    int Amount() const;
};

// An enemy's heal, which ends its ability: at once, or paced by the events of a clip.
class AbActEnemyGetHeal : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActEnemyGetHeal>& fields);

    void HealFun();
    void OnEndFun();

    TypeOfDmgOrHeal HealType = TypeOfDmgOrHeal::Normal;
    float StructHealRate = 0, ShieldHealRate = 0, TotalHealRate = 0;
    bool IsTriggerByAnim = false;
    engine::Ref<SoundEffectObj> HealSFXPre;

private:
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnOwnerGetHeal;
    }
    void ExecuteAction() override;
};
