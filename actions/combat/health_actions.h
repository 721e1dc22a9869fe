#pragma once

#include "abilities/ability_action.h"
#include "actors/avatar/avatar_types.h"

class SoundEffectObj;

// Actions that take points of shield and structure from their owner, or give it some.

// Whether a heal of this type would do anything.
bool LacksPoints(const BasicAvatar& avatar, TypeOfDmgOrHeal type);

// Costs a share of its owner's shield or structure. It is refused when that would be the end.
class AbActCostHealth : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActCostHealth>& fields);

    TypeOfDmgOrHeal CostHealthType = TypeOfDmgOrHeal::Normal;
    float StructRate = 0;
    float ShieldRate = 0;
    float TotalHPRate = 0;
    engine::Ref<engine::SceneObject> CostHPEffectPre;

private:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;
    int Cost() const;
};

// Hurts its owner, past extra shields and whatever voids a hit, but never to death.
class AbActHurtSelfAvatar : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActHurtSelfAvatar>& fields);

    TypeOfDmgOrHeal DmgType = TypeOfDmgOrHeal::Normal;
    int DmgValue = 1;
    bool m_UsePercentDmg = false;
    float m_DmgPercent = 0;
    bool m_Left1HpIfCanCauseDeath = false; // instead of being refused; a percentage always does

private:
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

    int m_ActuDmgValue = 0;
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
