#pragma once

#include "enemies/abilities/basic_enemy_ability.h"
#include "engine/base/vec.h"

class AbActDashOnce;
class AbActEnemyLaunchPro;

// A shot from the weapon, which shows its aim line meanwhile if it has one.
class EnemyNormalAtk : public BasicEnemyAbility {
public:
    static void Describe(engine::Fields<EnemyNormalAtk>& fields);

    void ExeAbilityFunc() override;
    void EndAbility() override;
    void SuspendAbility() override;
    void OnAtkJudgement();

private:
    engine::Ref<AbActEnemyLaunchPro> LaunchProAct;
};

// The same, ended by an AbActEnemyDelyAtk among its actions.
class DelyAtk : public EnemyNormalAtk {};

// It dashes at once, and bites when its clip says so.
class DashMeleeAtk : public BasicEnemyAbility {
public:
    static void Describe(engine::Fields<DashMeleeAtk>& fields);

    void AssignRelativeObj(const AbilityOwner& owner) override;
    void ExeAbilityFunc() override;
    void EndAbility() override;
    void SuspendAbility() override;
    void SpawnAtkPro();

private:
    engine::Ref<AbActDashOnce> DashAbAction;
    engine::Ref<AbActEnemyLaunchPro> LaunchProAct;
    engine::Ref<engine::SceneObject> AttachedEffectPre;
};

// Two dashes. The second turns from the first towards the target, but seldom all the way.
class DoubleSwingDash : public BasicEnemyAbility {
public:
    static void Describe(engine::Fields<DoubleSwingDash>& fields);

    void FirstDash();
    void SecondDash();

    engine::Ref<AbActDashOnce> DashAct01;
    engine::Ref<AbActDashOnce> DashAct02;

private:
    engine::Vec2 FirstDashVec{1, 0};
};

// The enemy dies, with TargetClipNameOnExe as its death clip. Nothing refuses or stops it.
class EnemySuicide : public BasicEnemyAbility {
public:
    void ReadyToExeAbility() override { DestroyOwner(TargetClipNameOnExe); }
    void EndAbility() override { EndAfterOwnersDeath(); }
    void SuspendAbility() override {}
};

// Sets the whole room on its own target.
class EnemyAbility_AlterOther : public BasicEnemyAbility {
public:
    void ExecuteAlter();
    void SuspendAbility() override;
};
