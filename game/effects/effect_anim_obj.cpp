/*
 * Leads a pooled effect through its life. OnSpawned resets the clock and lets InitSelfData start
 * particles, tweens and sounds. OnFrame then watches the lifetime and follows other objects, and
 * OnLateFrame copies a drawing order; whoever changes what they depend on calls UpdateFrames.
 * DisappearSelf ends the effect gently, after its particles or a fade, and leads to
 * DespawnFinally, while DetachFromTargetAva despawns it at once. OnDespawned lets go of whatever
 * the effect followed, so that the next life starts without it.
 */
#include "game/effects/effect_anim_obj.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/animation/animator.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/sound_effect_obj.h"
#include "game/effects/effect_anim_event.h"

using namespace engine;

engine::Pool& EffectPool() {
    Pool& pool = Pool::Create("Effect");
    pool.SetLeavesParents(true); // each effect decides itself
    return pool;
}

void EffectAnimObj::Describe(Fields<EffectAnimObj>& fields) {
    using E = EffectAnimObj;
    fields.Add<&E::IfEndByFixTime, &E::LastTime, &E::IfSetParentWhenDespawn, &E::MySprite,
               &E::MyAnimator, &E::MyParticle, &E::ParticleSysList, &E::MyEffectAnimEvent,
               &E::IfDespawnByFade, &E::DespawnDelayTime, &E::IfParticleRotateWithObj,
               &E::ParticleSyncRotTrans, &E::ParticleSyncRotOffsetAngle, &E::IfKeepStretchOneAxis,
               &E::StretchAxis, &E::StretchAxisOriValue, &E::StretchAxisTargetValue,
               &E::FinishStretchTime, &E::IfDoAlphaBounceInLife, &E::MinAlphaForBounceTw,
               &E::MaxAlphaForBounceTw, &E::AlphaDownTime, &E::AlphaUpTime, &E::OnceSFXPre,
               &E::LifeTimeSFXPre, &E::DisappearClipName>();
}

// ---- Beginning

void EffectAnimObj::OnSpawned(Pool& pool) {
    m_pool = &pool;
    m_passedTime = 0;
    m_spawnState = StateOfSpawn::Spawned;
    InitSelfData();
    UpdateFrames();
}

void EffectAnimObj::InitSelfData() {
    // An earlier life may have ended in a fade that left the sprite transparent.
    if (MySprite) MySprite->SetColor(k_white);
    if (MyEffectAnimEvent) MyEffectAnimEvent->InitRelative(*this);
    PlayMyParticle();

    if (IfKeepStretchOneAxis) {
        const bool isX = StretchAxis == AxisOfStretch::StretchX;
        // The scale is set before the tween starts, since a reused object still has the one its
        // last life ended with. The other axes become 1.
        Object().SetLocalScale(isX ? Vec3(StretchAxisOriValue, 1, 1)
                                   : Vec3(1, StretchAxisOriValue, 1));
        m_stretchAxisTw = Tween(this).To(isX ? ScaleXOf(Object()) : ScaleYOf(Object()),
                                         StretchAxisTargetValue, FinishStretchTime);
    }
    PlaySound(OnceSFXPre, Object().Position());
    // Kept, unlike the sound before it, because OnDespawned has to stop it.
    m_lifeTimeSFX = PlaySound(LifeTimeSFXPre, Object().Position());
    if (IfDoAlphaBounceInLife) BounceAlpha();
}

void EffectAnimObj::BounceAlpha() {
    static constexpr float k_shortest = 0.1f;
    if (!MySprite) return;
    // Each round starts the next when it completes. With both times at 0 the rounds would follow
    // one another without a pause, so anything shorter than 0.1 is raised to 0.1.
    AlphaDownTime = std::max(AlphaDownTime, k_shortest);
    AlphaUpTime = std::max(AlphaUpTime, k_shortest);
    m_alphaBounceTw = Tween(this)
                          .To(AlphaOf(*MySprite), MinAlphaForBounceTw, AlphaDownTime)
                          .To(AlphaOf(*MySprite), MaxAlphaForBounceTw, AlphaUpTime)
                          .OnComplete([this] { BounceAlpha(); });
}

// ---- Every frame

bool EffectAnimObj::NeedsFrames() const {
    // Names every reason for which OnFrame or OnLateFrame has work. A new kind of work there needs
    // its condition here too.
    return IfEndByFixTime || IfParticleRotateWithObj || m_followingTrans || m_transSyncToward ||
           m_targetRenderSyncObj;
}

void EffectAnimObj::OnFrame() {
    if (IfEndByFixTime) {
        m_passedTime += FrameTime();
        if (m_passedTime >= LastTime) {
            // The clock restarts, so that the clip below is not begun again in the next frame. The
            // clip can then end the effect through EffectAnimEvent::OnAnimEnd.
            m_passedTime = 0;
            if (!DisappearClipName.empty()) return PlayAnim(DisappearClipName);
            DisappearSelf();
        }
    }
    // DisappearSelf may just have ended this life, and then there is nothing left to place.
    if (!IsSpawned()) return;

    if (m_followingTrans) Object().SetPosition(m_followingTrans->Position());
    if (m_transSyncToward) SetEffectToward(m_transSyncToward->Right());
    if (IfParticleRotateWithObj) {
        // An offset of 90 degrees and an object turned by 30 give 60 degrees, which the emitter
        // receives as about 1.05 radians.
        const float angle = ParticleSyncRotOffsetAngle - Object().Angle();
        ForEachParticle([&](auto& it) { it.SetStartRotation(angle / k_degreesPerRadian); });
    }
}

void EffectAnimObj::OnLateFrame() {
    const SpriteRenderer* leader =
        m_targetRenderSyncObj ? m_targetRenderSyncObj->BaseSprite() : nullptr;
    if (!leader) return;
    const bool isAbove = m_syncWithObjSortType == TypeOfSyncWithObjSort::CoverTarget;
    // With a leader at 10 and a parameter of 2, the effect is drawn at 12 when it covers the
    // target and at 8 otherwise.
    const int index = leader->Order() + (isAbove ? m_changeParam : -m_changeParam);
    AssignSpriteRenderSort(index);
    AssignParticleRenderSort(index);
}

// ---- The end

void EffectAnimObj::DisappearSelf() {
    // A second call while the particles run out or the fade plays must not begin another end.
    if (!Object().Active() || m_particleEnd.IsRunning() || m_fade.IsPlaying()) return;
    // Listed particles come before the fade: an effect that has them waits for them even if it is
    // also set to fade. MyParticle alone does not count here.
    if (!ParticleSysList.empty()) {
        StopMyParticle();
        m_particleEnd = Start(DespawnAfterParticles());
    } else if (IfDespawnByFade && MySprite) {
        m_fade = Tween(this).To(AlphaOf(*MySprite), 0, DespawnDelayTime).Then([this] {
            DespawnFinally();
        });
    } else
        DespawnFinally();
}

// Ends with this life, should somebody else end it earlier.
Routine EffectAnimObj::DespawnAfterParticles() {
    co_await Seconds(double(DespawnDelayTime));
    DespawnFinally();
}

void EffectAnimObj::DespawnFinally() {
    // The avatar has to hear of it before Despawn, because OnDespawned forgets which avatar it
    // was.
    if (m_attachedAva) m_attachedAva->RemoveAttachedEffectObj(*this);
    Despawn(Object());
    m_stretchAxisTw.Kill();
    // The bounce would otherwise start itself again at the end of each round.
    m_alphaBounceTw.Kill();
    StopMyParticle();
}

void EffectAnimObj::TriggerRecycleOutside() {
    // An effect with a clip for its end only starts that clip here; it is not despawned by this
    // call.
    if (DisappearClipName.empty())
        DisappearSelf();
    else
        PlayAnim(DisappearClipName);
}

// Neither fades nor waits for particles, and unlike DespawnFinally does not call the avatar back.
void EffectAnimObj::DetachFromTargetAva() { Despawn(Object()); }

void EffectAnimObj::OnDespawned() {
    // Stopped here and not in DisappearSelf, so the sound lasts through the fade and ends however
    // the effect was ended.
    StopSound(m_lifeTimeSFX);
    m_followingTrans = m_transSyncToward = nullptr;
    m_attachedAva = nullptr;
    m_targetRenderSyncObj = nullptr;
    m_spawnState = StateOfSpawn::Despawned;
    // The references above are dropped in either case. Only an effect with this setting goes back
    // below the pool's node; the others keep their parent, which EffectPool allows.
    if (!IfSetParentWhenDespawn) return;
    Object().SetParent(m_pool->Node(), Keep::LocalPose);
    Object().SetLocalPosition({});
}

// ---- Place and look

void EffectAnimObj::StarttoFollowTrans(SceneObject& target) {
    m_followingTrans = &target;
    UpdateFrames();
}
void EffectAnimObj::StopFollowing() {
    m_followingTrans = nullptr;
    UpdateFrames();
}
void EffectAnimObj::StartToSyncTowardWithTrans(SceneObject& target) {
    m_transSyncToward = &target;
    UpdateFrames();
}
void EffectAnimObj::StopSyncToward() {
    m_transSyncToward = nullptr;
    UpdateFrames();
}

void EffectAnimObj::SetEffectToward(Vec3 direction) {
    // Turns by the difference between the two directions: an effect that points to 30 degrees and
    // should point to 75 is turned by 45.
    Object().SetAngle(Object().Angle() + SignedAngle(Object().Right(), direction.XY()));
}

void EffectAnimObj::SetPositionBtwTwo(Vec3 a, Vec3 b) { Object().SetPosition((a + b) * 0.5f); }

template <class Call> void EffectAnimObj::ForEachParticle(Call call) const {
    for (const auto& particles : ParticleSysList)
        if (particles) call(*particles);
}

static void Flip(EffectAnimObj& effect, float Vec3::* axis, int index) {
    // 1 stands for upright and 2 for mirrored; any other index changes nothing.
    if (index != 1 && index != 2) return;
    const auto flip = [&](SceneObject& object) {
        Vec3 scale(1, 1, 1);
        // The size is taken without its sign, so repeated calls do not flip back and forth: from 2
        // or -2, index 2 gives -2 and index 1 gives 2. The other axes are reset to 1.
        scale.*axis = std::abs(object.LocalScale().*axis) * (index == 2 ? -1.0f : 1.0f);
        object.SetLocalScale(scale);
    };
    flip(effect.Object());
    for (const auto& particles : effect.ParticleSysList)
        if (particles) flip(particles->Object());
}

void EffectAnimObj::FlipOnXAxis(int index) { Flip(*this, &Vec3::x, index); }
void EffectAnimObj::FlipOnYAxis(int index) { Flip(*this, &Vec3::y, index); }
// Mirrored when the effect points to the right; one that points straight up or down counts as not
// mirrored.
void EffectAnimObj::CorrectYAxisFlipByToward() { FlipOnYAxis(Object().Right().x > 0 ? 2 : 1); }

void EffectAnimObj::SetMySpriteSize(float length, float width) {
    MySprite->SetSize({length, width});
}

void EffectAnimObj::ChangeAnimSpeed(float speed) {
    if (MyAnimator) MyAnimator->SetFloat("AnimSpeed", speed);
}
void EffectAnimObj::PlayAnim(const std::string& clipName) { MyAnimator->Play(clipName); }
void EffectAnimObj::PlayTargetStateAnim(const std::string& stateName) {
    if (MyAnimator) MyAnimator->Play(stateName);
}

void EffectAnimObj::PlayMyParticle() {
    const auto play = [](ParticleEmitter& particles) {
        // StopMyParticle switches emission off, so a reused emitter needs it switched on again
        // before it plays.
        particles.SetEmits(true);
        particles.Play();
    };
    ForEachParticle(play);
    if (MyParticle) play(*MyParticle);
}

void EffectAnimObj::StopMyParticle() {
    const auto stop = [](ParticleEmitter& particles) {
        particles.SetEmits(false);
        particles.Stop();
    };
    ForEachParticle(stop);
    if (MyParticle) stop(*MyParticle);
}

// ---- Drawing order

void EffectAnimObj::AssignSpriteRenderSort(int index) {
    if (MySprite) MySprite->SetOrder(index);
}

void EffectAnimObj::AssignParticleRenderSort(int index) {
    if (MyParticle) MyParticle->SetOrder(index);
    ForEachParticle([&](auto& particles) { particles.SetOrder(index); });
}

void EffectAnimObj::SyncRenderSortWithAnObj(BasicObj& target, TypeOfSyncWithObjSort type,
                                            int changeParam) {
    // No order is set yet: OnLateFrame works it out from the target's sprite for as long as the
    // target is held.
    m_targetRenderSyncObj = &target;
    m_syncWithObjSortType = type;
    m_changeParam = changeParam;
    UpdateFrames();
}

void EffectAnimObj::StopSyncRender() {
    // The order given last stays as it is.
    m_targetRenderSyncObj = nullptr;
    UpdateFrames();
}

void EffectAnimObj::AttachToAvatar(BasicAvatar& avatar) {
    avatar.GetEffectObjAttachToSelf(*this);
    // Remembered so that DespawnFinally can take the effect off the avatar's list again.
    m_attachedAva = &avatar;
}
