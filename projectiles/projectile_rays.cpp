// A shot that is too fast for contacts looks ahead: as far as its nose will get in this step. It
// hits what lies on the way, the nearest first, and each thing once for as long as it crosses it.

#include "actors/avatar/basic_avatar.h"
#include "data/definitions/definitions.h"
#include "engine/collision/queries.h"
#include "projectiles/basic_projectile.h"
#include "projectiles/pro_shell.h"
#include "world/breakable_obj.h"

using namespace engine;
namespace Layer = Defination::LayerNTagDef;

static float ReachOf(const Ref<SceneObject>& detector) {
    return detector ? std::abs(detector->LocalPosition().x) : 0;
}

void BasicProjectile::FlyByRay(float stride) {
    std::swap(m_crossed, m_crossedBefore);
    m_crossed.clear();

    const Vec3 from = Object().Position();
    const Vec2 ahead = Object().Right();
    const float tail = ReachOf(RayDe1Center), nose = ReachOf(RayDe2Center);
    const uint32_t victims =
        RayDetectLayer & (TargetLayer | LayerBits(Layer::IGizmos) |
                          (LooksForShots() ? LayerBits(Layer::IProjectile) : 0));
    const uint32_t met =
        victims | LayerBits(Layer::IEffectObjArea) | (RayDetectLayer & LayerBits(Layer::IObstacle));

    // No shot flies within the step of another one, so all may share these lists.
    static std::vector<Collider*> around;
    static std::vector<Hit> onTheWay;

    // A ray doesn't see what it starts in.
    Overlaps(Shape::Capsule(from - ahead * tail, from, 0), met, around);
    for (Collider* collider : around) {
        if (IsBunker(*collider)) return OnHitObsByRay({collider, collider->ClosestPoint(from)});
        Cross(*collider, collider->ClosestPoint(from));
        if (!IsWorking()) return;
    }

    RaycastAll(from, ahead, stride + nose, met, onTheWay);
    for (const Hit& hit : onTheWay) {
        Object().SetPosition(from + ahead * std::max(hit.distance - nose - k_wallGap, 0.0f));
        if (StopsShots(*hit.collider)) return OnHitObsByRay(hit);
        Cross(*hit.collider, hit.point);
        if (!IsWorking()) return;
    }
    Object().SetPosition(from + ahead * stride);
}

void BasicProjectile::Cross(const Collider& collider, Vec3 point) {
    if (!collider.ActiveAndEnabled() || !m_rayHitEventRejectCond.empty()) return;

    if (BasicAvatar* target = TargetBehind(collider)) {
        if (MayHit(*target) && CrossesAnew(*target)) TriggerActionByHitTargetLayer(*target, point);
    } else if (BasicProjectile* bullet = HostileBulletBehind(collider)) {
        bullet->BeEliminated();
        if (!Pierces()) EnterTheEndOfPro(TypeOfProEndLife::Naturally);
    } else if (collider.Object().Layer() == Layer::IEffectObjArea) {
        const auto* link = collider.Object().Find<ProCollider>(); // not every area is a shot
        BasicProjectile* zone = link ? link->RelativePro.Get() : nullptr;
        if (!zone) return;

        zone->OnCrossedBy(*this);
        if (zone->StopsBullets() && zone->ProjectileCamp != ProjectileCamp) BeEliminated();
    } else if (collider.Object().Layer() == Layer::IGizmos && CrossesAnew(collider.Object()))
        Break(collider);
}

bool BasicProjectile::CrossesAnew(const Identified& thing) {
    const Identity id = &thing;
    if (std::ranges::count(m_crossed, id)) return false;
    m_crossed.push_back(id);
    return !std::ranges::count(m_crossedBefore, id);
}

void BasicProjectile::OnHitObsByRay(const Hit& wall) {
    if (IsTerrain(*wall.collider)) {
        TriggerObstaclePAb(Object().Position());
        return CheckReflection(wall);
    }
    if (IBreakableObj* bunker = BreakableBehind(*wall.collider))
        TriggerActionByHitBunker(*bunker, wall.point, SortOrder());
    EnterTheEndOfPro(TypeOfProEndLife::Naturally);
}

// It is seen at the wall for one step, and turns in the next.
void BasicProjectile::CheckReflection(const Hit& wall) {
    SpawnEffectOnHitObstacle(wall.point, Object().Right());
    if (Bounces() && m_life.bounces < m_life.maxBounces)
        m_life.wallAhead = wall.normal;
    else
        EnterTheEndOfPro(TypeOfProEndLife::Naturally);
}

void BasicProjectile::AddRayHitReject(const Identified& who) {
    RemoveRayHitReject(who);
    m_rayHitEventRejectCond.emplace_back(&who);
}

void BasicProjectile::RemoveRayHitReject(const Identified& who) {
    std::erase(m_rayHitEventRejectCond, Identity(&who));
}
