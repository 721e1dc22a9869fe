#pragma once

#include "game/effects/effect_anim_obj.h"

// An aiming line that can flash a warning.
class Effect_AimLaser : public EffectAnimObj {
public:
    enum class StateOfAimLaer { Idle, Warning };

    static void Describe(engine::Fields<Effect_AimLaser>& fields);

    void RecoverOriAnimState() { PlayAnim(OriAnimStateName); }
    using EffectAnimObj::PlayTargetStateAnim;
    void PlayTargetStateAnim(StateOfAimLaer state);

    std::string OriAnimStateName = "Idle";
    std::string WarningAnimStateName = "Warning";
};

// The scorch that an explosion leaves on the ground for a while.
class ExplosionTrace : public EffectAnimObj {
public:
    static void Describe(engine::Fields<ExplosionTrace>& fields);

    float FullAlphaLastTime = 5; // seconds
    float DisappearTime = 1.5f;

protected:
    void InitSelfData() override;
};

// A sprite that is stretched from the effect to a target.
class WireScaleEffect : public EffectAnimObj {
public:
    static void Describe(engine::Fields<WireScaleEffect>& fields);

    void GetWireData(engine::SceneObject& end);

    void OnDespawned() override;
    void OnLateFrame() override;

protected:
    bool NeedsFrames() const override { return m_targetPos || EffectAnimObj::NeedsFrames(); }

private:
    engine::SpawnRef<engine::SceneObject> m_targetPos;
};
