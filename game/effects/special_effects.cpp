/*
 * Gives three effects their own behaviour on top of EffectAnimObj: a laser that switches between
 * two named animations, a trace that fades in and out by itself, and a wire stretched to a target.
 * The trace is driven by one chain of tweens, the wire by a new measurement in each late frame
 * while it has a target.
 */
#include "game/effects/special_effects.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"

using namespace engine;

void Effect_AimLaser::Describe(Fields<Effect_AimLaser>& fields) {
    fields.Base<EffectAnimObj>();
    fields.Add<&Effect_AimLaser::OriAnimStateName, &Effect_AimLaser::WarningAnimStateName>();
}

void Effect_AimLaser::PlayTargetStateAnim(StateOfAimLaer state) {
    switch (state) {
    case StateOfAimLaer::Idle:
        return RecoverOriAnimState();
    case StateOfAimLaer::Warning:
        return PlayAnim(WarningAnimStateName);
    }
}

void ExplosionTrace::Describe(Fields<ExplosionTrace>& fields) {
    fields.Base<EffectAnimObj>();
    fields.Add<&ExplosionTrace::FullAlphaLastTime, &ExplosionTrace::DisappearTime>();
}

void ExplosionTrace::InitSelfData() {
    static constexpr float k_appearTime = 0.2f;
    EffectAnimObj::InitSelfData();
    // The appearing counts as part of FullAlphaLastTime, hence the subtraction. With the defaults
    // it is 0.2 + 4.8 + 1.5 = 6.5 seconds until DisappearSelf.
    Tween(this)
        .To(AlphaOf(*MySprite), 1, k_appearTime)
        .Wait(FullAlphaLastTime - k_appearTime)
        .To(AlphaOf(*MySprite), 0, DisappearTime)
        .Then([this] { DisappearSelf(); });
}

void WireScaleEffect::Describe(Fields<WireScaleEffect>& fields) { fields.Base<EffectAnimObj>(); }

void WireScaleEffect::GetWireData(SceneObject& end) {
    m_targetPos = &end;
    // NeedsFrames depends on the target, so this follows the assignment.
    UpdateFrames();
}

// Late, when both of its ends have moved.
void WireScaleEffect::OnLateFrame() {
    EffectAnimObj::OnLateFrame();
    if (!m_targetPos) return;
    const Vec3 way = m_targetPos->Position() - Object().Position();
    // The length goes into the width alone; the thickness stays.
    MySprite->SetSize({Length(way), MySprite->Size().y});
    SetEffectToward(Normalized(way));
}

void WireScaleEffect::OnDespawned() {
    EffectAnimObj::OnDespawned();
    m_targetPos = nullptr;
    // A wire that is used again has no width until it gets its next target.
    MySprite->SetSize({0, MySprite->Size().y});
}
