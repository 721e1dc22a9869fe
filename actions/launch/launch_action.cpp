/*
 * Turns a template, a place and a direction into one shot or one laid beam. LaunchThePro chooses
 * by the component that it finds on the template. Either way the instance comes from the pool, is
 * remembered in the kit's list, and is bound to its owner before the subclass's set-up hook runs.
 * The test for walls follows, so it acts on a shot that is already complete.
 */
#include "actions/launch/launch_action.h"

#include "engine/fields.h"
#include "engine/pool.h"
#include "projectiles/kinds/laser_ray_pro.h"

void LaunchAction::Describe(engine::Fields<LaunchAction>& fields) {
    using L = LaunchAction;
    fields.Base<BasicAbAction>();
    DescribeKit(fields);
    fields.Add<&L::RayMaxDistance, &L::RayWidth, &L::RayImageWidth, &L::CanThroughTarget,
               &L::CanBounce, &L::MaxBounceTimes>();
}

// An authored 0 or -3 becomes 1, so CanBounce grants at least one bounce.
void LaunchAction::InitAbActionProperty() { MaxBounceTimes = std::max(MaxBounceTimes, 1); }

void LaunchAction::OnDespawned() {
    BasicAbAction::OnDespawned();
    ForgetShots();
}

bool LaunchAction::HasProjectileTemplate() const {
    return ProTemplate() && ProTemplate()->Find<BasicProjectile>();
}

bool LaunchAction::LaunchesBeams() const {
    return ProTemplate() && ProTemplate()->Find<LaserRayPro>();
}

void LaunchAction::LaunchThePro(engine::Vec3 place, engine::Vec2 toward) {
    // A beam is a BasicProjectile as well, so it has to be asked for first. A template with
    // neither component launches nothing.
    if (LaunchesBeams())
        LaunchLaserRayPro(place, toward);
    else if (HasProjectileTemplate())
        LaunchOneGeneralPro(place, toward);
}

void LaunchAction::LaunchOneGeneralPro(engine::Vec3 place, engine::Vec2 toward) {
    const auto& source = *ProTemplate()->Find<BasicProjectile>();
    const float angle = TurnsShots() ? AngleOf(toward) : source.Object().LocalAngle();
    BasicProjectile& shot = ProPool().Spawn(source, place, angle);
    // Remembered before the hooks run, so that SpawnedPro() already names this shot inside BindPro
    // and SetUpShot.
    RememberShot(shot);
    BindPro(shot);
    SetUpShot(shot, toward);
    if (m_wallsStopShots && CheckProSpawnPosObs(place)) shot.SetAsSpawnInObs();
}

void LaunchAction::LaunchLaserRayPro(engine::Vec3 start, engine::Vec2 toward) {
    LaserRayPro& head = SpawnRay(start);
    bool bouncesOn = head.SetRay(start, toward);
    head.AssignAsHeadRay();
    SetUpHeadRay(head);
    if (m_wallsStopShots && CheckProSpawnPosObs(start)) return head.SetAsSpawnInObs();

    const LaserRayPro* last = &head;
    // Each ray starts where the last one ended, until SetRay reports that it goes no further. With
    // MaxBounceTimes 2 at most two rays follow the head, three in all.
    for (int bounces = 0; CanBounce && bouncesOn && bounces < MaxBounceTimes; bounces++) {
        const LaserRayPro::ImpactInfor& impact = last->CurrentImpactInfor();
        LaserRayPro& ray = SpawnRay(impact.EndPosition);
        bouncesOn = ray.SetRay(impact.EndPosition, impact.NextJumpOrient, impact.LastImpactCenter);
        head.GetMyDerivedBounceRay(ray);
        last = &ray;
    }
}

LaserRayPro& LaunchAction::SpawnRay(engine::Vec3 start) {
    LaserRayPro& ray = ProPool().Spawn(*ProTemplate()->Find<LaserRayPro>(), start);
    RememberShot(ray);
    BindPro(ray);
    GrantPiercingAndBounces(ray);
    ray.SetRaySizeProperty(RayMaxDistance, RayWidth, RayImageWidth);
    return ray;
}

// Unlike RememberShot, this leaves SpawnedPro() as it was and lists a ray only once, however often
// it is adopted.
void LaunchAction::Adopt(LaserRayPro& ray) {
    AddExtraSpawnedProByOutside(ray);
    BindPro(ray);
}

void LaunchAction::GrantPiercingAndBounces(BasicProjectile& pro) const {
    if (CanThroughTarget) pro.SetIfCanThrough(true);
    if (CanBounce) {
        pro.SetIfCanBounce(true);
        pro.AssginBounceEffect(MaxBounceTimes);
    }
}
