/*
 * Launches a trap's shot or beam from its muzzle, which is the launch point or, without one, the
 * action's own object. Before a launch, a caller may hand over a place, a direction or both; the
 * launch takes them out, so they serve once. Each projectile is bound to the trap and its camp and
 * gets a sort order, while sound and effect follow once the launch is done.
 */
#include "actions/launch/trap_launch.h"

#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "engine/scene_object.h"
#include "projectiles/kinds/laser_ray_pro.h"
#include "world/traps/basic_trap.h"

void AbActTrapLaunchProjectile::Describe(engine::Fields<AbActTrapLaunchProjectile>& fields) {
    using T = AbActTrapLaunchProjectile;
    fields.Base<GunAction>();
    fields.Add<&T::ProPre, &T::LaunchPos, &T::ProCamp, &T::SortType, &T::DefSortOrder,
               &T::IfProSyncRenderWithOwner, &T::SyncWithObjSortType, &T::IfDespawnEffectOnFail>();
    fields.AddAs<&T::m_followsMuzzle>("IfProFollowLaunchPos");
    fields.AddAs<&T::m_endsShotsWithIt>("IfDespawnProOnFailOrSusp");
}

void AbActTrapLaunchProjectile::InitAbActionProperty() {
    GunAction::InitAbActionProperty();
    // Drops a course left from earlier, which would otherwise steer the first launch after this.
    m_handedOver.reset();
}

void AbActTrapLaunchProjectile::SetPosAndOriThisTime(engine::Vec3 newPos, engine::Vec2 newOri) {
    m_handedOver = {newPos, newOri};
}

void AbActTrapLaunchProjectile::SetOriThisTime(engine::Vec2 newOri) {
    // The place is read now, so a muzzle that moves before the launch leaves the shot at the old
    // spot.
    m_handedOver = {Muzzle().Position(), newOri};
}

void AbActTrapLaunchProjectile::SetPosThisTime(engine::Vec3 newPos) {
    m_handedOver = {newPos, Muzzle().Up()};
}

void AbActTrapLaunchProjectile::ExecuteAction() {
    // Taken out before it is judged, so a course is used up even when beams ignore it.
    const std::optional<Course> given = std::exchange(m_handedOver, {});
    const Course course =
        given && !LaunchesBeams() ? *given : Course{Muzzle().Position(), Muzzle().Right()};

    ForgetEndedShots();
    LaunchThePro(course.place, course.toward);
    AfterAllProLaunched();
}

void AbActTrapLaunchProjectile::AfterAllProLaunched() {
    static constexpr int k_effectBesideTrap = 6;

    KeepHoldOfShots();
    if (EffectSpawnTrans) PlayLaunchSound(EffectSpawnTrans->Position());
    LaunchEffectObj = ShowLaunchEffect(TypeOfEffectRenderSort::CoverOwner);
    if (!LaunchEffectObj) return;

    if (IfEffectFollowSpawnPos) {
        LaunchEffectObj->StarttoFollowTrans(*EffectSpawnTrans);
        LaunchEffectObj->StartToSyncTowardWithTrans(*EffectSpawnTrans);
    }
    if (IfProSyncRenderWithOwner)
        LaunchEffectObj->SyncRenderSortWithAnObj(*RelativeTrap, SyncWithObjSortType,
                                                 k_effectBesideTrap);
}

void AbActTrapLaunchProjectile::StopWork() {
    GunAction::StopWork();
    // The reference is emptied before the recycling, so a second stop finds nothing left to
    // recycle.
    if (IfDespawnEffectOnFail && LaunchEffectObj)
        std::exchange(LaunchEffectObj, {})->TriggerRecycleOutside();
}

// ---- Each shot

void AbActTrapLaunchProjectile::BindPro(BasicProjectile& pro) {
    pro.InitDataByTrap(ProCamp, RelativeTrap, this);
    if (IfProSyncRenderWithOwner)
        pro.SyncRenderSortWithTargetObj(*RelativeTrap, SyncWithObjSortType);
    else
        pro.ChangeRenderSortIndex(SortOrder());
}

int AbActTrapLaunchProjectile::SortOrder() const {
    const int trap = RelativeTrap->BaseSprite() ? RelativeTrap->BaseSprite()->Order() : 0;
    // Indexed by SortType, so the entries must keep the order of TypeOfSort. With a trap sprite at
    // 40, CoverTrap gives 45 and BehindTrap 35; a trap without a sprite counts as 0.
    const int orders[] = {500, 0, DefSortOrder, trap + 5, trap - 5};
    return orders[size_t(SortType)];
}

void AbActTrapLaunchProjectile::SetUpShot(BasicProjectile& shot, engine::Vec2) {
    GrantPiercingAndBounces(shot);
    FollowMuzzle(shot);
}

void AbActTrapLaunchProjectile::SetUpHeadRay(LaserRayPro& ray) { FollowMuzzle(ray); }

void AbActTrapLaunchProjectile::FollowMuzzle(BasicProjectile& pro) const {
    if (!m_followsMuzzle) return;

    pro.StartFollowTargetTrans(Muzzle());
    pro.StartSyncTowardWithATrans(Muzzle());
}
