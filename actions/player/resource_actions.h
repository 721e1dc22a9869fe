#pragma once

#include "abilities/ability_action.h"
#include "data/definitions/enums.h"

// Actions that give the player electricity or money, or take it.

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
