#pragma once

#include "engine/base/vec.h"
#include "engine/component.h"

class AbActEnemyGetHeal;
class BasicEnemyAbility;
class SoundEffectObj;

// Further things for clips to call, beside any relay. Numbers beyond their lists are ignored.

class AdditSEAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<AdditSEAnimEvent>& fields);

    void PlaySE(int index);
    void PlayOverrideSE(int index) { PlaySE(index); }

private:
    std::vector<engine::Ref<SoundEffectObj>> SEPreGroup;
};

class EnemyAddBuffAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<EnemyAddBuffAnimEvent>& fields);

    void OnAddBuff(); // runs all actions of the ability
    void OnFinishAdd();

private:
    engine::Ref<BasicEnemyAbility> AddBuffAbility;
};

class EnemyHealAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<EnemyHealAnimEvent>& fields);

    void ExecuteHealAct();
    void EndHealAct();

private:
    engine::Ref<AbActEnemyGetHeal> SelfHeal;
};

class EnemyHPBarAnimEvent : public engine::Component {
public:
    static void Describe(engine::Fields<EnemyHPBarAnimEvent>& fields);

    void CloseEffect();

    void OnDisable() override { CloseEffect(); } // or it would go on above the next boss
};

// The shadow of something that jumps.
class ShadowSizeAdjust : public engine::Component {
public:
    static void Describe(engine::Fields<ShadowSizeAdjust>& fields);

    void ChangeShadowSize(int index);
    void ResetShadowSize();

    void OnCreate() override;

private:
    engine::Ref<engine::SceneObject> TargetShadow;
    std::vector<engine::Vec3> SizeList;
    engine::Vec3 DefaultScale;
};
