/*
 * Runs a short-lived trigger that pushes debris away from its centre and then goes back to the
 * pool. InitEffectCollider sets its reach, force and life after the spawn. OnFrame counts that
 * life, and OnTriggerEnter throws the pieces that enter meanwhile.
 */
#include "game/effects/effect_collider.h"

#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "world/pieces_gizmos.h"

using namespace engine;

void EffectCollider::Describe(Fields<EffectCollider>& fields) {
    using E = EffectCollider;
    fields.Add<&E::Collider, &E::LifeTime, &E::ForceInCenter, &E::RangeParam>();
}

void EffectCollider::InitEffectCollider(float effectRange, float forceInCenter, float rangeParam,
                                        float lifeTime) {
    Collider->SetRadius(effectRange);
    ForceInCenter = forceInCenter;
    RangeParam = rangeParam;
    LifeTime = lifeTime;
}

// As a part of a bigger effect it only falls silent.
void EffectCollider::OnFrame() {
    m_lifeTimer += FrameTime();
    if (m_lifeTimer <= LifeTime) return;
    Collider->SetEnabled(false);
    Despawn(Object());
}

// What lies farther out flies faster.
void EffectCollider::OnTriggerEnter(engine::Collider& other) {
    auto* piece = other.Object().Find<PiecesGizmos>();
    if (!piece) return;
    const Vec2 outwards = (piece->Object().Position() - Object().Position()).XY();
    // With a force of 30 and a RangeParam of 0.2, a piece at the centre gets 30 * 0.2 = 6 and one
    // at the rim 30 * 1.2 = 36.
    piece->FlyToTheMoon(Normalized(outwards),
                        ForceInCenter * (Length(outwards) / Collider->Radius() + RangeParam));
}
