/*
 * A strike mark driven from two sides: outside calls move it and end it, while clip events arrive
 * through OrbitalMarkProAnimEvent, which sets off the blast and holds the aiming sound. The smoke
 * of the blast and m_isEnding belong to a single life, so spawning, ending and despawning each
 * clear their share.
 */
#include "projectiles/kinds/orbital_attack_area.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/animation/animator.h"
#include "engine/collision/collider.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/tween/animated.h"
#include "game/audio/sound_effect_obj.h"

using namespace engine;

void OrbitalAttackArea::Describe(Fields<OrbitalAttackArea>& fields) {
    using O = OrbitalAttackArea;
    fields.Base<BasicProjectile>();
    fields.Add<&O::AnimList, &O::SpriteRenderList, &O::SmokeEffectList, &O::GroundRemin>();
}

void OrbitalAttackArea::OnSpawned(Pool& pool) {
    BasicProjectile::OnSpawned(pool);
    ProjCollList.at(0)->SetEnabled(false); // until the strike comes down
    m_isEnding = false;
    m_targetList.clear();
}

void OrbitalAttackArea::OnDespawned() {
    // The smoke consists of effects of its own that merely follow the mark, so it has to be sent
    // off here too, for a life that is cut short without a regular ending.
    DespawnSmokeEffect();
    BasicProjectile::OnDespawned();
}

void OrbitalAttackArea::AddTarget(BasicAvatar& avatar) { m_targetList.emplace_back(&avatar); }

void OrbitalAttackArea::TrackingTraget(Vec3 targetPosition) {
    static constexpr float k_nearEnough = 0.1f;
    const Vec3 position = Object().Position();
    // One call is one frame's worth of movement: at a speed of 5 and a frame of 0.02 s the step is
    // 0.1. Within 0.1 of the target the mark rests.
    if (IsWorking() && Distance(position, targetPosition) > k_nearEnough)
        Object().SetPosition(MoveTowards(position, targetPosition, CurProSpd() * FrameTime()));
}

void OrbitalAttackArea::ExecuteExplode() {
    static constexpr Vec2 k_columnSize{3, 20};
    DoProShake();
    SpriteRenderList.at(2)->SetSize(k_columnSize);
    SpawnSmokeEffect();
}

void OrbitalAttackArea::EnterTheEndOfPro(TypeOfProEndLife endLifeType) {
    StopWorking();
    // Both endings take time, so m_isEnding is set at the first call. A later one still stops the
    // work but starts no second fade or burn.
    if (HasEnterTheEndOfPro() || std::exchange(m_isEnding, true)) return;
    DespawnLifeLoopSFX();
    DespawnSmokeEffect();
    if (AnimList.at(1)->State().tag == "Start")
        FadeAway(endLifeType);
    else
        BurnOut();
}

void OrbitalAttackArea::FadeAway(TypeOfProEndLife endLifeType) {
    static constexpr float k_fadeTime = 0.7f;
    for (const auto& animator : AnimList) animator->SetFloat("PlaySpeed", 0);
    for (const auto& sprite : SpriteRenderList) Tween(this).To(AlphaOf(*sprite), 0, k_fadeTime);
    // Recycling waits as long as the fade of the sprites lasts, or the mark would vanish half
    // transparent.
    Tween(this).Wait(k_fadeTime).Then([this, endLifeType] { OnRecycle(endLifeType); });
}

// The last clip recycles it.
void OrbitalAttackArea::BurnOut() {
    for (const auto& animator : AnimList) animator->SetBool("Bloom", true);
    SpawnEffect(GroundRemin, Object().Position());
}

void OrbitalAttackArea::SpawnSmokeEffect() {
    // A repeated blast replaces the smoke of the one before instead of adding to it.
    DespawnSmokeEffect();
    for (const Effect& kind : SmokeEffectList) {
        EffectAnimObj* smoke = SpawnEffect(kind, Object().Position());
        smoke->StarttoFollowTrans(Object());
        m_onlineSmokeEffectList.emplace_back(smoke);
    }
}

void OrbitalAttackArea::DespawnSmokeEffect() {
    for (const auto& smoke : m_onlineSmokeEffectList)
        if (smoke) smoke->DisappearSelf();
    m_onlineSmokeEffectList.clear();
}

void OrbitalMarkProAnimEvent::Describe(Fields<OrbitalMarkProAnimEvent>& fields) {
    using R = OrbitalMarkProAnimEvent;
    fields.Base<ProjectileAnimEvent>();
    fields.Add<&R::AimSE>();
    fields.Event<&R::ExecuteExplosion, &R::PlayAimSE, &R::StopAnimSE>();
}

void OrbitalMarkProAnimEvent::ExecuteExplosion() {
    // The cast is to a reference, so this relay on any other kind of shot throws std::bad_cast.
    dynamic_cast<OrbitalAttackArea&>(Shot()).ExecuteExplode();
}

void OrbitalMarkProAnimEvent::PlayAimSE() {
    // A clip that raises the event again while the sound still exists doesn't stack a second one.
    if (!m_spawnedAimSE) m_spawnedAimSE = PlaySound(AimSE, Object().Position());
}

void OrbitalMarkProAnimEvent::StopAnimSE() { StopSound(m_spawnedAimSE); }
