#pragma once

#include "abilities/ability_action.h"

// Actions that make a kill of the hit that has fired their passive.

// Finishes the ordinary enemy that its owner has just hit.
class AbActCauseTargetEnemyDeath : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActCauseTargetEnemyDeath>& fields);

    engine::Ref<engine::SceneObject> EffectPrefab;

private:
    bool CheckSpecificExtraCond() override { return TargetEnemy(); }
    void ExecuteAction() override;

    Enemy* TargetEnemy() const;
};

// Lets the hit that fired its passive count as a kill.
class AbActTriggerKillPAb : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActTriggerKillPAb>& fields);

    engine::Ref<engine::SceneObject> EffectPrefab;

private:
    void InitAbActionProperty() override { IfNeedPlayerOwner = true; }
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnPlayerKillEnermy;
    }
    void ExecuteAction() override;
};
