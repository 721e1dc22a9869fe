// How a shot moves: straight on, after a target, off walls, or with what it is tied to.

#include "actors/basic_obj.h"
#include "engine/base/random.h"
#include "engine/collision/queries.h"
#include "engine/drawing/sprite_renderer.h"
#include "projectiles/actions/pro_action.h"
#include "projectiles/basic_projectile.h"

using namespace engine;

static constexpr int k_mostGrantedBounces = 4;

void BasicProjectile::OnFrame() {
    if (!IsWorking()) return;
    for (const auto& action : TriggerOnUpdateBegin)
        if (action->WorkFlag()) action->OnUpdateBegin();
    // Set anew in each frame, so the shot keeps its distance in the drawing order when the other
    // sprite's order changes.
    if (m_life.sortedWith)
        ChangeRenderSortIndex(m_life.sortedWith->BaseSprite()->Order() + m_life.sortOffset);
}

void BasicProjectile::ProjectileMovement() {
    // Cleared before the early returns, so a step without movement does not leave an old stride
    // for ObsReflect to go back over.
    m_life.lastStride = 0;
    // A followed shot is placed by SyncTransformWithATransOnFixUpdate instead, and a bullet that
    // started inside an obstacle stays where it is.
    if (!CanMove() || !IsWorking() || m_life.followed || (IsBullet() && SpawnInObsFlag())) return;
    if (ProSelfMovePermit != TypeOfProSelfMove::FreeSelfMove) return;

    // Steering comes before the stride is worked out, because it may change both heading and
    // speed. At speed 10, time scale 0.5 and a step of 0.02, the stride is 0.1.
    if (Tracks()) UpdateTrackTowardVec();
    const float stride = m_cur.speed * m_life.timeScale * k_stepLength;
    if (UseRayDetect) return FlyByRay(stride);
    if (stride == 0 || (MoveOnlyWhenTrack && !m_homing.HasBegun())) return;

    const SceneObject& nose = SubNodeForTrackDirection ? *SubNodeForTrackDirection : Object();
    Object().SetPosition(Object().Position() + nose.Right() * stride);
    m_life.lastStride = stride;
}

// Turns the shot as well as moving it. The vector is used at the length given, so one of length 2
// goes twice as far as a unit vector.
void BasicProjectile::BeForcedToMove(Vec2 vec, float velocity) {
    if (!CanBeForcedToMove) return;
    Object().SetRight(vec);
    Object().SetPosition(Object().Position() + vec * velocity * k_stepLength);
}

Routine BasicProjectile::ReverseMovePermit() {
    using enum TypeOfProSelfMove;
    co_await Seconds(double(DelyChangeMovePermitTime));
    // The permit is read after the wait, so a change made meanwhile counts. Anything other than
    // FreeSelfMove becomes FreeSelfMove.
    ProSelfMovePermit = ProSelfMovePermit == FreeSelfMove ? BanSelfMove : FreeSelfMove;
}

// ---- Rockets

void BasicProjectile::IgniteIfRocket() {
    if (IsRocketType) Start(RocketEffect());
}

Routine BasicProjectile::RocketEffect() {
    static constexpr float k_quickestIgnition = 0.06f;
    // Must be kept before the reduction, as it is both the goal of the climb and the basis of the
    // thrust.
    const float fullSpeed = m_cur.speed;
    UpdateProSpdByRate(TypeOfProExtraRate::Reduce, RocketTypeSpdReduPercent);
    co_await Seconds(double(RocketEffectTime));

    // With a full speed of 10, a percentage of 0.8 and a keep time of 0.5, the thrust is 10 * 0.2
    // / 0.5 = 4 per second. A keep time of 0 would divide by zero, so the shortest ignition stands
    // in for it.
    const float thrust = fullSpeed * (1 - RocketTypeSpdReduPercent) /
                         (AccKeepTime == 0 ? k_quickestIgnition : AccKeepTime);
    // A shot whose speed has been brought to 0 is not started again. The minimum keeps the last
    // step from overshooting.
    while (m_cur.speed > 0 && m_cur.speed < fullSpeed) {
        m_cur.speed = std::min(m_cur.speed + thrust * FrameTime(), fullSpeed);
        co_await NextFrame();
    }
}

// ---- Homing

void BasicProjectile::AssignTrackData(SceneObject& target, float rotateSpd, float delayTime) {
    // A drawn 0 means no sway at all. The overload with lastTime counts 0 as 1 and so gives a sway
    // to one side or the other.
    const float side = float(Draws().IntThrough(-1, 1));
    StartHoming(target, {rotateSpd, delayTime, k_never, side * Draws().Float(45, 90)});
}

void BasicProjectile::AssignTrackData(SceneObject& target, float rotateSpd, float delayTime,
                                      float lastTime) {
    const float side = Draws().IntThrough(-1, 1) < 0 ? -1 : 1;
    StartHoming(target, {rotateSpd, delayTime, double(lastTime), side * Draws().Float(30, 90)});
}

// Full speed is taken at the moment homing starts. Slowing down on arrival is measured against it,
// so later changes to m_cur.speed do not count there.
void BasicProjectile::StartHoming(SceneObject& target, Homing::Order order) {
    if (!IsWorking() || !IsSpawned() || IsLaserRayPro) return;
    if (!CircusTrack) order.sway = 0;
    order.rampTime = m_TrackASpdChangeTime;
    order.fullSpeed = m_cur.speed;
    m_homing.Begin(target, order);
}

void BasicProjectile::UpdateTrackTowardVec() {
    if (!m_homing.IsSteering()) return;
    SceneObject& nose = SubNodeForTrackDirection ? *SubNodeForTrackDirection : Object();
    m_homing.Turn(nose);
    if (!ReduceSpdWhenArrive) return;
    const float distance = Distance(nose.Position(), m_homing.Mark());
    // Worked out from the full speed and not the current one, so the slowing does not build up
    // from step to step. With a full speed of 10 and a start distance of 4, a distance of 1 gives
    // 2.5; beyond 4 it stays at 10.
    m_cur.speed = m_homing.FullSpeed() * std::min(distance / ReduceSpdStartDis, 1.0f);
}

// ---- Tied to a muzzle

void BasicProjectile::StartFollowTargetTrans(SceneObject& targetTrans) {
    if (IsBullet()) return;
    m_life.followed = &targetTrans;
    // A plain difference of positions, so the shot moves along with the target but does not swing
    // round when the target turns.
    m_life.followOffset = Object().Position() - targetTrans.Position();
}

void BasicProjectile::StartSyncTowardWithATrans(SceneObject& targetTrans) {
    m_life.aimedWith = CurTrackObj() ? nullptr : &targetTrans;
}

void BasicProjectile::SyncTransformWithATransOnFixUpdate() {
    if (m_life.followed) Object().SetPosition(m_life.followed->Position() + m_life.followOffset);
    // Homing is asked about again here because it may have begun after the pairing, and it takes
    // precedence over the muzzle's direction.
    if (m_life.aimedWith && !CurTrackObj()) SetTowardVec(m_life.aimedWith->Right());
}

// There are more pictures than steps, and it must sit on the muzzle in each of them.
void BasicProjectile::OnLateFrame() { SyncTransformWithATransOnFixUpdate(); }

// ---- Bouncing

void BasicProjectile::AssginBounceEffect(int maxtimes) {
    // Replaces the former limit and does not add to it; a grant of 6 gives 4.
    m_life.maxBounces = std::min(maxtimes, k_mostGrantedBounces);
}

// A shot that has touched a wall goes its last stride again, to learn where and how it met it.
// A corner is two walls, one after the other.
void BasicProjectile::ObsReflect() {
    // A wall noted ahead is used up first. touchesWall stays set in that case and is dealt with at
    // the next call.
    if (const auto normal = std::exchange(m_life.wallAhead, {})) return PassiveBounce(*normal);
    if (!std::exchange(m_life.touchesWall, false) || !IsWorking()) return;

    const Vec2 ahead = Object().Right();
    Shape shape = MyNormalCollider()->InWorld();
    // Puts the shape back to where the last stride began, so the cast covers the same path plus a
    // small gap.
    shape.center -= ahead * m_life.lastStride;
    static std::vector<Hit> walls;
    ShapeCastAll(shape, ahead, m_life.lastStride + k_wallGap, ReflectionLayer, walls);
    // The negative dot product keeps only walls that face the shot; one it is flying away from
    // would turn it back into the wall.
    const auto wall = std::ranges::find_if(walls, [&](const Hit& hit) {
        return IsTerrain(*hit.collider) && Dot(hit.normal, ahead) < 0;
    });
    if (wall == walls.end()) return; // it is on its way out already

    const Vec2 normal = wall->normal;
    // With a stride of 0.5, a wall at 0.3 and a gap of 0.01, the shot could go 0.29, so it is set
    // back by 0.21.
    const float back = m_life.lastStride - std::max(wall->distance - k_wallGap, 0.0f);
    Object().SetPosition(Object().Position() - ahead * back);
    PassiveBounce(normal);
    SpawnEffectOnHitObstacle(Object().Position(), Object().Right());
}

void BasicProjectile::PassiveBounce(Vec2 normal) {
    if (!IsWorking()) return;
    // A limit of 2 allows two bounces, and the third wall ends the shot. A limit of 0 ends it at
    // the first.
    if (m_life.bounces >= m_life.maxBounces) return EnterTheEndOfPro(TypeOfProEndLife::Naturally);

    m_life.bounces++;
    const Vec2 ahead = Object().Right();
    // Mirrors the heading at the wall, which needs a normal of unit length. Flying along (1, 0)
    // against a normal of (-1, 0), the dot product is -1 and the result is (-1, 0).
    Object().SetRight(ahead - 2 * Dot(ahead, normal) * normal);
    LeaveTrailBehind();
    m_crossed.clear(); // everybody may be hit again
    m_impactState.clear();
}
