/*
 * Attacks that come down on a place, each with a helper that has to be cleaned up or reset. The
 * electric stroke spawns an effect at its far end and removes it when it goes. The missile's clip
 * events reset the mark, start a fall that runs as a routine, and put the missile back for the
 * next one. The last is a bare collider switched on for a set time.
 */
#include "projectiles/kinds/strikes.h"

#include "engine/collision/collider.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/sound_effect_obj.h"

using namespace engine;

void ProjectileElectricGenLv1::Describe(Fields<ProjectileElectricGenLv1>& fields) {
    fields.Base<BasicProjectile>();
    fields.Add<&ProjectileElectricGenLv1::EndPosEffect>();
}

void ProjectileElectricGenLv1::AssignEndPosEffect() {
    // The picture is taken to start at the object's position: at (2, 1), pointing up with a height
    // of 8, the far end is (2, 9). Hence position, angle and size must be final before this is
    // called.
    const Vec3 farEnd = Object().Position() + Object().Up() * MySpriteRenderer->Size().y;
    m_spawnedEffect = SpawnEffect(EndPosEffect, farEnd);
    if (m_spawnedEffect) m_spawnedEffect->AssignSpriteRenderSort(SortOrder() + 1);
}

void ProjectileElectricGenLv1::OnDespawned() {
    BasicProjectile::OnDespawned();
    if (m_spawnedEffect) Despawn(m_spawnedEffect->Object());
}

// ---- The falling missile

void MonitorProAnimEvent::Describe(Fields<MonitorProAnimEvent>& fields) {
    using R = MonitorProAnimEvent;
    fields.Base<ProjectileAnimEvent>();
    fields.Add<&R::Missile, &R::MissileParticle, &R::MissileSFXPre, &R::MissileMaxSpd,
               &R::MissielAcc, &R::MissileLocalPos>();
    fields.Event<&R::ResetLayer, &R::CallMissile, &R::MissileOnPosition>();
}

void MonitorProAnimEvent::ResetLayer() {
    static constexpr int k_onTheGround = -6;
    static constexpr float k_heightOfSmoke = 11.35f;
    Missile->SetActive(false);
    MissileParticle->SetActive(false);
    MissileParticle->SetLocalPosition({0, k_heightOfSmoke});
    Shot().UpdateSpriteSortingOrder(k_onTheGround);
}

void MonitorProAnimEvent::CallMissile() {
    static constexpr int k_amongActors = 100;
    Missile->SetActive(true);
    MissileParticle->SetActive(true);
    Shot().UpdateSpriteSortingOrder(k_amongActors);
    PlaySound(MissileSFXPre, Object().Position());
    Start(Fall());
}

Routine MonitorProAnimEvent::Fall() {
    // The speed grows by a share of itself, so it can't start at 0. With a MissielAcc of 5 and a
    // frame of 0.02 s it goes from 0.1 to 0.11, up to MissileMaxSpd. The loop ends when the smoke,
    // set to 11.35 by ResetLayer, is down at 0.
    for (float speed = 0.1f; MissileParticle->LocalPosition().y > 0;) {
        co_await NextFrame();
        speed = std::min(speed * (1 + FrameTime() * MissielAcc), MissileMaxSpd);
        const Vec3 drop(0, speed * FrameTime());
        Missile->SetPosition(Missile->Position() - drop);
        MissileParticle->SetLocalPosition(MissileParticle->LocalPosition() - drop);
        // The missile may land before its smoke does, and the fall is over then as well.
        if (Missile->LocalPosition().y <= 0) co_return MissileOnPosition();
    }
}

void MonitorProAnimEvent::MissileOnPosition() {
    // The clip can raise this event while Fall still runs, which would go on moving the missile
    // after its reset.
    StopRoutines();
    Missile->SetActive(false);
    Missile->SetLocalPosition(MissileLocalPos);
}

void BasicAtkEffect::Describe(Fields<BasicAtkEffect>& fields) {
    fields.Add<&BasicAtkEffect::AtkCollider, &BasicAtkEffect::ColliderLastTime>();
}

Routine BasicAtkEffect::ControlAtkCollider() {
    AtkCollider->SetEnabled(true);
    co_await Seconds(double(ColliderLastTime));
    AtkCollider->SetEnabled(false);
}
