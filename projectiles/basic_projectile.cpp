// The life of a shot, from its spawn to its return.

#include "projectiles/basic_projectile.h"

#include "engine/animation/animator.h"
#include "engine/collision/queries.h"
#include "engine/drawing/ribbons.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/audio/sound_effect_obj.h"
#include "projectiles/actions/pro_action.h"

using namespace engine;
namespace Layer = Defination::LayerNTagDef;

const uint32_t BasicProjectile::k_allThatIsHit =
    LayerBits(Layer::IProjectile, Layer::IPlayer, Layer::IObstacle, Layer::IEnemy, Layer::IAutomata,
              Layer::IGizmos);

void BasicProjectile::Describe(Fields<BasicProjectile>& fields) {
    using P = BasicProjectile;
    fields.Base<AbstractProjectile>();
    fields.Add<&P::ProActionNode, &P::PAbNode, &P::MySpriteRenderer, &P::ProjectileAnim,
               &P::ProjCollList, &P::OverrideTypeSortOrder>();
    fields.Add<&P::TriggerByHitTargetLayerList, &P::TriggerByHitSelfLayerList,
               &P::TriggerByHitTargetAndSelfLayerList, &P::TriggerByHitBunkerList,
               &P::TriggerOnUpdateBegin>();
    fields.Add<&P::IfCanJudgeTriggerOnSpawned, &P::IfJudgeByBasePoint, &P::HurtHostileProLv,
               &P::HitBehavLimLevel, &P::HitBackVecType, &P::UseRayDetect, &P::RayDe1Center,
               &P::RayDe2Center, &P::RayDetectLayer, &P::ReflectionLayer, &P::OriMaxBounceTimes>();
    fields
        .Add<&P::ProSelfMovePermit, &P::DelyChangeMovePermitTime, &P::CanBeForcedToMove,
             &P::MoveOnlyWhenTrack, &P::CircusTrack, &P::ReduceSpdWhenArrive, &P::ReduceSpdStartDis,
             &P::m_TrackASpdChangeTime, &P::SubNodeForTrackDirection, &P::IsRocketType,
             &P::RocketTypeSpdReduPercent, &P::RocketEffectTime, &P::AccKeepTime>();
    fields.Add<&P::LifeTimeType, &P::DisappearAnim, &P::DisAnimOnly4Life, &P::DisWithMoving,
               &P::SpdRedParam>();
    fields.Add<&P::HitTargetObjEffectPre, &P::HitObsEffectPre, &P::IndieEffectAnimPre,
               &P::IfAssignEffectToward, &P::VisualData, &P::TrailParticleObj,
               &P::ParticleTrackingPosition, &P::HasTrailRender, &P::TrailExistTime>();
    fields.Add<&P::IfUseGeneralHitSFX, &P::HitTargetSETexture, &P::SpecificHitSFXPre,
               &P::OnceSFXPreOnSpawn, &P::LifeLoopSFXPre, &P::LoopSEDely, &P::ShakeSpeed,
               &P::ShakeRange, &P::ShakeTime, &P::ShakeDecay>();
}

// ---- Beginning

void BasicProjectile::OnCreate() { m_trailRenderer = Object().FindBelow<Trail>(); }

void BasicProjectile::OnSpawned(Pool& pool) {
    AbstractProjectile::OnSpawned(pool);
    // Shots come from a pool, so the whole Life is replaced: a field added to it is reset by its
    // default value. A bounce limit of 0 in the template becomes 1.
    m_life = {.canJudge = IfCanJudgeTriggerOnSpawned, .maxBounces = std::max(OriMaxBounceTimes, 1)};
    m_homing = {};
    CleanImpactInfo();
    m_crossed.clear();
    m_rayHitEventRejectCond.clear();

    // Anything but a bullet or a laser ray, such as a melee range, pierces and can't be pushed,
    // whatever its template says.
    if (!IsBullet() && !IsLaserRayPro) {
        CanThrough = true;
        CanBeForcedToMove = false;
    }
    SwitchCollider(0);

    const auto init = [this](const auto&... lists) {
        (std::ranges::for_each(lists, [this](auto& it) { it->InitProAction(*this); }), ...);
    };
    // Has to follow the resets above. An action may close the collision while it starts, as
    // ProActBreakDmg does with IfAbleDmgOnSpanw off; clearing the rejects or choosing the collider
    // afterwards would undo that.
    init(TriggerByHitTargetLayerList, TriggerByHitBunkerList, TriggerByHitSelfLayerList,
         TriggerByHitTargetAndSelfLayerList, TriggerOnUpdateBegin);

    SetTrail();
    // Zero counts as a delay too; a negative value leaves the permit as it is.
    if (DelyChangeMovePermitTime >= 0) Start(ReverseMovePermit());
}

void BasicProjectile::OnBound() {
    ChooseWhatToMeet();
    if (SoundEffectObj* sound = PlaySound(OnceSFXPreOnSpawn, Object().Position()))
        sound->AssignPlayType(SoundEffectObj::TypeOfPlay::Once);
    if (LifeLoopSFXPre) m_life.loopSoundDelay = Start(SpawnLifeLoopSFX());
}

// ---- Going on

void BasicProjectile::OnPhysicsStep() {
    // A hit or the end of the life may recycle the shot in the middle of the step. This guard puts
    // the despawn off until Step() has returned, overrides included.
    const Busy busy(*this);
    Step();
}

void BasicProjectile::Step() {
    ObsReflect();
    // The life may end here, yet the two calls below still run, on a shot that hasn't gone back to
    // its pool.
    OnLifeTimeUpdate();
    ProjectileMovement();
    SyncTransformWithATransOnFixUpdate();
}

void BasicProjectile::OnLifeTimeUpdate() {
    if (LifeTimeType != TypeOfLifeTime::ByTime || !IsWorking()) return;
    m_life.timer += k_stepLength;
    if (m_life.timer < m_cur.lifeTime) return;

    // While a "Bloom" clip started below plays and the shot still works, each step comes through
    // here again: with SpdRedParam 0.1 a speed of 10 falls to 9, then to 8.1.
    if (DisWithMoving) {
        m_cur.speed -= m_cur.speed * SpdRedParam;
        Object().SetPosition(Object().Position() + Object().Right() * m_cur.speed * k_stepLength);
    }
    if (DisappearAnim && DisAnimOnly4Life && ProjectileAnim)
        ChangeProjState("Bloom"); // it works on until the clip ends it
    else
        EnterTheEndOfPro(TypeOfProEndLife::Naturally);
}

void BasicProjectile::SetAsSpawnInObs() {
    // A second call finds the flag set and starts no second countdown.
    if (std::exchange(m_life.isSpawnedInObs, true)) return;
    if (IsBullet() && !IsLaserRayPro) m_life.endInObs = Start(EndInObstacle());
}

void BasicProjectile::SetAsNotSpawnInObs() {
    m_life.isSpawnedInObs = false;
    // Calls off the pending end, which works as long as the two frames of EndInObstacle() haven't
    // passed.
    m_life.endInObs.Stop();
}

Routine BasicProjectile::EndInObstacle() {
    co_await NextFrame();
    co_await NextFrame();
    EnterTheEndOfPro(TypeOfProEndLife::Naturally);
}

// ---- The end

void BasicProjectile::EndIn(float seconds) {
    LifeTimeType = TypeOfLifeTime::ByTime;
    // The limit counts from the spawn, so the time already lived is added: at 1.5 seconds,
    // EndIn(2) sets it to 3.5.
    m_cur.lifeTime = m_life.timer + seconds;
}

void BasicProjectile::BeEliminated() {
    // Checked here as well as in EnterTheEndOfPro(), or a shot that has ended would show its hit
    // effect again.
    if (HasEnterTheEndOfPro()) return;
    SpawnEffectOnHitTarget(Object().Position(), SortOrder());
    EnterTheEndOfPro(TypeOfProEndLife::BeEliminated);
}

void BasicProjectile::EnterTheEndOfPro(TypeOfProEndLife endLifeType) {
    if (HasEnterTheEndOfPro() || !IsSpawned()) return;
    const Busy busy(*this);
    GeneralFuncOnProLifeEnd(endLifeType);

    // The trail takes precedence over the clip. An inactive object gets neither and is recycled
    // directly, as is a shot whose clip is kept for the end of its life time.
    if (HasTrailRender && Object().Active())
        DelayDespawnPro(TrailExistTime);
    else if (DisappearAnim && !DisAnimOnly4Life && ProjectileAnim && Object().Active())
        ChangeProjState("Bloom");
    else
        OnRecycle(endLifeType);
}

void BasicProjectile::GeneralFuncOnProLifeEnd(TypeOfProEndLife endLifeType) {
    // Set before the passives fire, so one that tries to end the shot again is turned away.
    if (std::exchange(m_life.hasEnded, true)) return;
    // Without DisWithMoving the shot stops dead. With it and a SpdRedParam of 0.25, a speed of 8
    // drops to 6.
    m_cur.speed *= DisWithMoving ? 1 - SpdRedParam : 0;
    DisableAllJudgement();
    // An eliminated shot skips these passives, but its sound and its equipment are still dealt
    // with below.
    if (endLifeType == TypeOfProEndLife::Naturally) {
        TriggerOnProRecyclePAb();
        TriggerOwnerOnProRecycle();
    }
    DespawnLifeLoopSFX();
    TellEquipmentOfEnd();
}

void BasicProjectile::DisableAllJudgement() {
    // Clearing isWorking also halts the life timer, so the time limit can't end the shot a second
    // time.
    m_life.canJudge = m_life.isWorking = false;
    for (const auto& collider : ProjCollList) collider->SetEnabled(false);
}

void BasicProjectile::BeforeTriggerDelyRecycle() {
    // The passives of a natural end fire here, and again if the end that follows is natural too.
    GeneralFuncOnProLifeEnd(TypeOfProEndLife::Naturally);
    m_life.hasEnded = false; // so that the end that follows is gone through once more
}

void BasicProjectile::DelayDespawnPro(float trailKeepTime) {
    // The object has to stay spawned while its trail fades, so it is hidden and recycled later.
    HideAllButTrails();
    Start(RecycleAfter(trailKeepTime));
}

Routine BasicProjectile::RecycleAfter(float seconds) {
    co_await Seconds(double(seconds));
    OnRecycle(TypeOfProEndLife::Naturally);
}

void BasicProjectile::OnRecycle(TypeOfProEndLife endLifeType) {
    if (!IsSpawned()) return;
    const Busy busy(*this);
    // Does nothing when the end has been gone through already, as after a trail or a clip.
    GeneralFuncOnProLifeEnd(endLifeType);
    // Just a mark: the last Busy to go does the despawning. If no other guard is alive, that is
    // the one above, as this method returns.
    m_life.isRecycleDue = true;
}

BasicProjectile::Busy::~Busy() {
    // Called from within a physics step, OnRecycle() raises the count from 1 to 2 and back to 1,
    // so the despawn waits for the step's own guard. The mark is cleared before Despawn(), so a
    // guard used during it can't despawn the shot twice.
    if (--m_shot.m_busy == 0 && std::exchange(m_shot.m_life.isRecycleDue, false))
        Despawn(m_shot.Object());
}

// What it rides on has been despawned. Nothing may leave a tree that is just falling asleep.
void BasicProjectile::OnDisable() {
    // Goes on only if the shot's own switches are still on, which means that something above it in
    // the tree was switched off.
    if (!IsSpawned() || !Object().ActiveSelf() || !Enabled()) return;
    World::Current().OnNextFrame([this] { OnRecycle(TypeOfProEndLife::BeEliminated); },
                                 ListenerOwner::ForThisLife(this));
}

// Also when its pool is emptied: nothing of this life may be left behind.
void BasicProjectile::OnDespawned() {
    // Set directly, not through GeneralFuncOnProLifeEnd(), so that emptying a pool fires no
    // passives.
    m_life.hasEnded = true;
    m_life.isWorking = false;
    DespawnLifeLoopSFX();
    ReturnTrails();
    // Actions connect again at each spawn; listeners left here would answer twice in the next
    // life.
    OnOpenCollisionEvent.Clear();
    OnCloseCollisionEvent.Clear();
    AbstractProjectile::OnDespawned();
}
