/*
 * Lays a beam by casting rays from its start, and keeps a bouncing beam's chain in line with its
 * head. SetRay places and turns the object, has the end searched, and then fits the collider,
 * pictures and end effects to the length found. What it ended on is kept in m_impact, from which
 * the next ray of the chain starts. When a head is aimed, it walks along its chain, lays each ray
 * behind the one before, spawns rays that are lacking and ends those left over. Damage is dealt
 * apart from this, when the stretched collider touches something.
 */
#include "projectiles/kinds/laser_ray_pro.h"

#include "actions/launch/launch_action.h"
#include "actors/avatar/basic_avatar.h"
#include "data/definitions/definitions.h"
#include "engine/collision/queries.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "world/breakable_obj.h"

using namespace engine;
namespace Layer = Defination::LayerNTagDef;

static constexpr float k_bite = 0.1f; // it reaches this far into what it ends on
static constexpr int k_endAboveBeam = 10;

void LaserRayPro::Describe(Fields<LaserRayPro>& fields) {
    using L = LaserRayPro;
    fields.Base<BasicProjectile>();
    fields.Add<&L::RayWidth, &L::RayMaxDistance, &L::RayLengthOnSpawnInObs, &L::m_CheckBoxHalfSize,
               &L::CurBoxCollider, &L::BlenderSprite, &L::RayEndSomkeEffect>();
}

// Beams come from a pool and may have been used before, so the old impact, head and chain are
// dropped before the base class starts the new life. The two end effects are spawned once here,
// and later only moved by Stretch.
void LaserRayPro::OnSpawned(Pool& pool) {
    IsLaserRayPro = true;
    ProjectileType = TypeOfProjectile::MeleeRange; // only those follow a muzzle
    CanTrack = CanBeChangedTrack = false;
    m_impact = {};
    m_isHeadRay = false;
    MyHeadLaserRay = nullptr;
    m_derivedBounceRayList.clear();
    m_pool = &pool;
    BasicProjectile::OnSpawned(pool);
    m_rayEndImpactEffect = SpawnEffect(HitObsEffectPre, Object().Position());
    m_spawnedSmokeEffect = SpawnEffect(RayEndSomkeEffect, Object().Position());
}

void LaserRayPro::OnDespawned() {
    if (m_rayEndImpactEffect) m_rayEndImpactEffect->TriggerRecycleOutside();
    if (m_spawnedSmokeEffect) m_spawnedSmokeEffect->DisappearSelf();
    BasicProjectile::OnDespawned();
}

// ---- One ray

void LaserRayPro::SetRaySizeProperty(float maxDis, float rayWidth, float rayImageWidth,
                                     float xScale) {
    // The collider keeps its old size until the next Stretch, so a change made here needs SetRay
    // after it. Despite its name, xScale goes to the y axis, across the ray.
    RayMaxDistance = maxDis;
    RayWidth = rayWidth;
    const Vec3 scale = Object().LocalScale();
    Object().SetLocalScale({scale.x, xScale, scale.z});
    MySpriteRenderer->SetSize({MySpriteRenderer->Size().x, rayImageWidth});
}

// The place and heading are set first because the search reads them from the object.
// ContinueBouncy is cleared because FindEnd can only set it. A ray spawned in an obstacle skips
// the search and remains a short stub without a bounce.
bool LaserRayPro::SetRay(Vec3 rayStartPositon, Vec2 rayOrient, Vec3 lastImpactCenter) {
    Object().SetPosition(rayStartPositon.XY());
    Object().SetRight(rayOrient);
    m_impact.ContinueBouncy = false;
    const bool beginsAtMuzzle = lastImpactCenter == k_noImpact;
    // Only a ray that comes from no wall gets a tail. Behind a bounced one the tail would reach
    // into the wall.
    m_tail = RayDe1Center && beginsAtMuzzle ? std::abs(RayDe1Center->LocalPosition().x) : 0;
    Stretch(SpawnInObsFlag() ? RayLengthOnSpawnInObs : FindEnd(lastImpactCenter));
    return m_impact.ContinueBouncy;
}

// The nearest wall and the nearest target, along its middle and its two edges.
struct LaserRayPro::Ahead {
    std::optional<Hit> wall;
    // It stays endless when there is no target, so that it drops out of the comparison of
    // distances.
    float target = k_endless;
};

// The wall that a ray bounces off, and the pieces next to it in the same row.
static bool IsWallOfLastImpact(const Collider& wall, Vec3 lastImpactCenter) {
    // The wall itself has an offset of 0. A piece one unit further along the same row, at (0, 1),
    // passes too, but one at (1, 1) is in another row and stops the ray. Long pieces have centres
    // further apart and are left to IsSeam.
    const Vec3 offset = wall.Bounds().Center() - lastImpactCenter;
    const auto [nearer, farther] = std::minmax({std::abs(offset.x), std::abs(offset.y)});
    return farther < 2 && nearer < 0.01f;
}

// An edge of a slanted ray begins inside the wall, and meets the seams between its pieces.
static bool IsSeam(const Hit& hit, Vec2 ahead) {
    // It looks a hair before the hit. If that point already lies in a wall, the ray didn't come to
    // this face through open space, and the hit doesn't count.
    return BasicProjectile::IsStoppedAt(Shape::Point(hit.point - ahead * 0.01f),
                                        LayerBits(Layer::IObstacle));
}

// It only collects the nearest wall and target, and FindEnd decides between them. The list of hits
// is shared by all calls, so nothing called from the loop may look ahead again.
LaserRayPro::Ahead LaserRayPro::LookAhead(Vec3 lastImpactCenter) const {
    static std::vector<Hit> hits;
    const Vec2 ahead = Object().Right();
    const bool hasBounced = lastImpactCenter != k_noImpact;
    const auto stops = [&](const Hit& hit) {
        if (hasBounced &&
            (IsWallOfLastImpact(*hit.collider, lastImpactCenter) || IsSeam(hit, ahead)))
            return false;
        // A bunker ends the ray only if it can be broken.
        return IsTerrain(*hit.collider) ||
               (IsBunker(*hit.collider) && hit.Object().Find<IBreakableObj>());
    };

    Ahead found;
    // Once a wall is found, the remaining lines are cast no further than to it. A target noted
    // earlier may still lie behind a wall found later, which FindEnd sorts out.
    for (const float side : {0.0f, RayWidth, -RayWidth}) {
        RaycastAll(Object().Position() + Object().Up() * side, ahead,
                   found.wall ? found.wall->distance : RayMaxDistance,
                   RayDetectLayer & (TargetLayer | LayerBits(Layer::IObstacle)), hits);
        for (const Hit& hit : hits) {
            if (const BasicAvatar* avatar = TargetBehind(*hit.collider)) {
                if (MayHit(*avatar)) found.target = std::min(found.target, hit.distance);
            } else if (stops(hit)) {
                if (!found.wall || hit.distance < found.wall->distance) found.wall = hit;
                // What is behind the wall is sheltered. Leaving here relies on the hits being
                // listed from near to far.
                break;
            }
        }
    }
    return found;
}

bool LaserRayPro::StartsInTarget() const {
    static std::vector<Collider*> targets;
    // The box is moved back by half the tail and lengthened by the same half, so it spans the tail
    // and ends just past the start. With a tail of 1 it reaches from -1.01 to 0.01.
    const Vec3 halfTail(m_tail / 2, 0);
    Overlaps(Shape::Box(Object().Position() - Object().Right() * halfTail.x,
                        m_CheckBoxHalfSize + halfTail, Object().Angle()),
             TargetLayer, targets);
    return std::ranges::any_of(targets, [this](const Collider* collider) {
        const BasicAvatar* avatar = TargetBehind(*collider);
        return avatar && MayHit(*avatar);
    });
}

// Gives its length.
float LaserRayPro::FindEnd(Vec3 lastImpactCenter) {
    const Vec2 ahead = Object().Right();
    auto [wall, target] = LookAhead(lastImpactCenter);
    // A piercing ray lets targets count for nothing and ends at a wall or its full length. For
    // others, a target already at the start goes before whatever was found ahead.
    if (Pierces())
        target = k_endless;
    else if (!IgnoredAva() && StartsInTarget())
        target = k_bite;

    // With a wall at 10, a target at 6 and a maximum of 50 the ray ends at 6 and doesn't bounce.
    // If wall and target are equally far, the wall wins.
    const float distance = std::min({target, wall ? wall->distance : k_endless, RayMaxDistance});
    // The end is noted without the bite, so that the next ray starts at the surface and not inside
    // the wall.
    m_impact.EndPosition = Object().Position() + ahead * distance;
    if (wall && wall->distance <= target) {
        m_impact.ContinueBouncy = true;
        // This mirrors the heading at the wall: (1, 1) against the normal (-1, 0) has the product
        // -1 and becomes (-1, 1).
        m_impact.NextJumpOrient = ahead - 2 * Dot(ahead, wall->normal) * wall->normal;
        m_impact.LastImpactCenter = wall->collider->Bounds().Center();
    }
    // The collider gets this length. Without the bite it would stop at the bare surface and might
    // not touch what the ray is meant to hit.
    return std::min(distance + k_bite, RayMaxDistance);
}

void LaserRayPro::Stretch(float length) {
    m_length = length;
    // The box reaches from the end of the tail to the end of the ray, but the picture has no tail.
    // With a tail of 1 and a length of 6 the box is 7 long, with its centre at 2.5.
    CurBoxCollider->SetSize({m_tail + length, 2 * RayWidth, 1});
    CurBoxCollider->SetCenter({(length - m_tail) / 2, 0});
    MySpriteRenderer->SetSize({length, MySpriteRenderer->Size().y});
    if (BlenderSprite) {
        BlenderSprite->SetSize(MySpriteRenderer->Size());
        BlenderSprite->SetOrder(SortOrder() + 1);
    }
    for (EffectAnimObj* effect : {m_rayEndImpactEffect.Get(), m_spawnedSmokeEffect.Get()}) {
        if (!effect) continue;
        effect->Object().SetPosition(Object().Position() + Object().Right() * length);
        effect->AssignSpriteRenderSort(SortOrder() + k_endAboveBeam);
        effect->AssignParticleRenderSort(SortOrder() + k_endAboveBeam);
    }
}

void LaserRayPro::SetAsSpawnInObs() {
    // A repeated call must not do this twice. The rays behind go as well, since a stub has nothing
    // to bounce off.
    if (SpawnInObsFlag()) return;
    BasicProjectile::SetAsSpawnInObs();
    m_impact.ContinueBouncy = false;
    Stretch(RayLengthOnSpawnInObs);
    CutChain(0);
}

// ---- The chain

void LaserRayPro::GetMyDerivedBounceRay(LaserRayPro& ray) {
    auto& chain = m_derivedBounceRayList;
    // A ray that isn't a head, or one that is already in the chain, is passed over silently.
    if (!m_isHeadRay || std::count(chain.begin(), chain.end(), &ray)) return;
    chain.emplace_back(&ray);
    ray.MyHeadLaserRay = this;
}

bool LaserRayPro::LayBehind(const LaserRayPro& previous) {
    const ImpactInfor& start = previous.m_impact;
    return SetRay(start.EndPosition, start.NextJumpOrient, start.LastImpactCenter);
}

void LaserRayPro::SetTowardVec(Vec2 assignVec) {
    if (!IsSpawned()) return BasicProjectile::SetTowardVec(assignVec);
    // A ray within a chain still has to ignore the wall it started from when it is turned, while a
    // head starts from none.
    SetRay(Object().Position(), assignVec, m_isHeadRay ? k_noImpact : m_impact.LastImpactCenter);
    if (m_isHeadRay) CheckMyBounceRayOnTransChanged();
}

// The chain lies behind its head again, and is as long as its bounces are.
void LaserRayPro::CheckMyBounceRayOnTransChanged() {
    // Rays that have gone leave empty entries. They are taken out first, so that the index below
    // counts living rays without gaps.
    std::erase(m_derivedBounceRayList, nullptr);
    const LaserRayPro* last = this;
    size_t laid = 0;
    for (; last->m_impact.ContinueBouncy; laid++) {
        // If ExtendChain succeeds it has added just the entry that is read next. If it fails, the
        // chain ends here although the last ray met a wall.
        if (laid == m_derivedBounceRayList.size() && !ExtendChain()) break;
        LaserRayPro& ray = *m_derivedBounceRayList[laid];
        ray.LayBehind(*last);
        last = &ray;
    }
    // If the head bounces once and the second ray flies free, one is laid, and the third and later
    // ones are ended.
    CutChain(laid);
}

bool LaserRayPro::ExtendChain() {
    LaunchAction* launcher = Launcher();
    if (!Bounces() || !IsWorking() || !launcher) return false;
    // The head itself isn't in the list, so a limit of 3 allows three rays behind it.
    if (int(m_derivedBounceRayList.size()) >= CurMaxBounceTimes()) return false;

    // The place is only provisional, because the caller lays the new ray behind the last one right
    // away. Its size must be set before that, as the search depends on it.
    LaserRayPro& ray = m_pool->Spawn(*this, Object().Position());
    launcher->Adopt(ray);
    ray.CanThrough |= CanThrough;
    ray.SetRaySizeProperty(RayMaxDistance, RayWidth, MySpriteRenderer->Size().y);
    ray.ToggleProCollision(CurBoxCollider->Enabled()); // in step with the head's rhythm
    GetMyDerivedBounceRay(ray);
    return true;
}

void LaserRayPro::CutChain(size_t kept) {
    while (m_derivedBounceRayList.size() > kept) {
        LaserRayPro* ray = m_derivedBounceRayList.back().Get();
        // The entry is removed before the ray is ended, so the list no longer holds it while the
        // ending runs.
        m_derivedBounceRayList.pop_back();
        if (!ray) continue;
        if (LaunchAction* launcher = Launcher()) launcher->RemoveSpawnedProByOutside(*ray);
        ray->EnterTheEndOfPro(TypeOfProEndLife::Naturally);
    }
}

// ---- Hits

void LaserRayPro::ToggleProCollision(bool toggle) {
    BasicProjectile::ToggleProCollision(toggle);
    // A ray that has begun to end stays harmless even if a rhythm switches collisions on again.
    CurBoxCollider->SetEnabled(toggle && !HasEnterTheEndOfPro());
}

// The rays of an enemy's chain hit as one: at a wall, where two of them meet, the player would
// take twice what he was warned of. Each of his own counts.
bool LaserRayPro::HitsAnew(BasicAvatar& target) {
    const bool hitsAsOne = MyHeadLaserRay && GetProCamp() == CampOfProjectile::EnemyPro;
    // A ray behind an enemy's head asks the head's memory, so whoever one of them has hit is known
    // to the others. The head has no head of its own and uses its own memory, which is the same
    // one.
    return (hitsAsOne ? *MyHeadLaserRay : *this).Remember(target);
}

void LaserRayPro::Touch(Collider& other) {
    if (other.Object().Layer() == Layer::IGizmos || IsBunker(other)) return Break(other);

    BasicAvatar* target = TargetBehind(other);
    // HitsAnew has to come last because it also notes the target. Asked earlier, it would note
    // someone who can't be hit now, and he would be spared later.
    if (!target || Ignores(other) || !MayHit(*target) || !HitsAnew(*target)) return;
    const Vec3 point = CurBoxCollider->ClosestPoint(target->Position());
    TriggerActionByHitTargetLayer(*target, point);
    // A ray that doesn't pierce ends at its target, where its end effect already is. A piercing
    // one needs an effect for each target on the way.
    if (Pierces()) SpawnEffectOnHitTarget(point, target->BaseSprite()->Order());
    SpawnHitTargetSE(target->Position());
}
