/*
 * Keeps particles just above or below a sprite whose order changes, switches them off after a
 * delay, and moves a trail along with a projectile. The object to sort by and the projectile to
 * follow are references tested before use, late in the frame for the order and in the physics step
 * for the position.
 */
#include "game/effects/plain_effects.h"

#include "actors/basic_obj.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"

using namespace engine;

void ParticleEffectGo::Describe(Fields<ParticleEffectGo>& fields) {
    using P = ParticleEffectGo;
    fields.Add<&P::RenderSortType, &P::RSortSyncType, &P::ParticlePart, &P::DelayDisappearTime>();
}

void ParticleEffectGo::AssignRenderSort(int index) { ParticlePart->SetOrder(index); }

void ParticleEffectGo::SyncWithAnObjRenderSort(BasicObj& obj) {
    static constexpr int k_distance = 5;
    RenderSortType = TypeOfRenderSort::SyncWithAnObj;
    m_theSyncObj = &obj;
    const SpriteRenderer* sprite = obj.BaseSprite();
    // With Null as sync type the order stays as it was, though the object is remembered.
    if (!sprite || RSortSyncType == TypeOfRenderSortSync::Null) return;
    const bool isAbove = RSortSyncType == TypeOfRenderSortSync::CoverTheObj;
    // Beside a sprite of order 40 the particles get 45 or 35. OnLateFrame repeats this, so they
    // follow when the sprite's order changes.
    AssignRenderSort(sprite->Order() + (isAbove ? k_distance : -k_distance));
}

void ParticleEffectGo::OnLateFrame() {
    if (m_theSyncObj && RenderSortType == TypeOfRenderSort::SyncWithAnObj)
        SyncWithAnObjRenderSort(*m_theSyncObj);
}

void ParticleEffectGo::OnDisable() { m_theSyncObj = nullptr; }

// No more particles come, and those in the air settle.
void ParticleEffectGo::EndTheParticle() {
    ParticlePart->Stop();
    if (Object().Active()) Start(DeactivateLater());
}

Routine ParticleEffectGo::DeactivateLater() {
    co_await Seconds(double(DelayDisappearTime));
    Object().SetActive(false);
}

void ProTrailObj::InitData(SceneObject& projectile) {
    m_followPro = &projectile;
    Object().SetPosition(projectile.Position());
}

void ProTrailObj::OnPhysicsStep() {
    if (m_followPro) Object().SetPosition(m_followPro->Position());
}

void ProTrailObj::DespawnSelf() {
    // Forgotten first, so that no later physics step drags the trail back to its projectile.
    m_followPro = nullptr;
    Despawn(Object());
    Object().SetParent(EffectPool().Node(), Keep::LocalPose);
    // After SetParent, as the zero position is meant relative to the pool's node.
    Object().SetLocalPosition({});
}
