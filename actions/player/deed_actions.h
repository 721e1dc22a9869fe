#pragma once

#include "abilities/ability_action.h"
#include "engine/base/color.h"
#include "engine/routine.h"

namespace engine {
class Animator;
}

// Actions that do one thing, and have nothing to take back.

// As soon as the weapon in hand is idle.
class AbActSwitchWeapon : public BasicAbAction {
    TypeOfTriggerAction CheckDirectCauseTriggerType() const override {
        return TypeOfTriggerAction::OnPlayerStoreWeapon;
    }
    bool CheckSpecificExtraCond() override;
    void ExecuteAction() override;

    engine::Routine SwitchWhenIdle();

    engine::RoutineHandle m_OnlineChecker;
};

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

// Afterimages of the mecha in one colour.
class AbActSpawnAvaShadow : public BasicAbAction {
public:
    enum class TypeOfSpawn { Once, OneByOneUntilTimeUp };

    static void Describe(engine::Fields<AbActSpawnAvaShadow>& fields);

    TypeOfSpawn SpawnType = TypeOfSpawn::Once;
    engine::Color FakeImageColor;
    float FakeImageLastTime = 0.2f;
    int FakeImageAlpha = 255;
    float ContinTime = 0.1f; // seconds in all, and between two of them: these are the least
    float BreakTime = 0.05f;

private:
    bool CheckSpecificExtraCond() override { return bool(MyPlayer); }
    void ExecuteAction() override { Start(LeaveImages()); }
    void StopWork() override { StopRoutines(); }

    engine::Routine LeaveImages();
};

class AbActChangeAnimClip : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActChangeAnimClip>& fields);

    engine::Ref<engine::Animator> TargetAnim;
    std::string TargetClipName;

private:
    void ExecuteAction() override;
};

// A gust that throws debris away from the action's place.
class AbActBlowPieceGizFly : public BasicAbAction {
public:
    static void Describe(engine::Fields<AbActBlowPieceGizFly>& fields);

    engine::Ref<engine::SceneObject> Pre_PhyCollider;
    float EffectRange = 0;
    float ForceInCenter = 40;
    float RangeParam = 0.2f;

private:
    void ExecuteAction() override;
};
