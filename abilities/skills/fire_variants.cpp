/*
 * Three ways of firing on top of BasicWeaponFireAb: beams that widen with heat, a shot loaded by
 * keeping an enemy in line, and a strike area steered while the key is held. The first and the
 * last look up the launch action behind the current fire action and change its shots after they
 * have left. The gaze is timed in physics steps, and its state lasts until the firing completes.
 * The strike area is kept from ExeFireAct to SubFuncOnFireEnd, and the calls between do nothing
 * without it.
 */
#include "abilities/skills/fire_variants.h"

#include "actions/launch/weapon_launch.h"
#include "actions/looks/effect_actions.h"
#include "actions/player/state_actions.h"
#include "actors/avatar/self_coll_detecter.h"
#include "actors/player/aiming.h"
#include "actors/player/player.h"
#include "data/definitions/definitions.h"
#include "engine/animation/animator.h"
#include "engine/collision/queries.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/effects/special_effects.h"
#include "projectiles/kinds/laser_ray_pro.h"
#include "projectiles/kinds/orbital_attack_area.h"
#include "ui/controls/player_sticks.h"
#include "ui/manager/ui_manager.h"

// Null when there is no fire action and also when it is of another kind, so callers need one test.
static AbActWeaponLaunchPro* LauncherOf(const BasicWeaponFireAb& fire) {
    return fire.CurrentFireAct() ? fire.CurrentFireAct()->As<AbActWeaponLaunchPro>() : nullptr;
}

// ---- Digger

void WFireAb_Digger::Describe(engine::Fields<WFireAb_Digger>& fields) {
    fields.Base<BasicWeaponFireAb>();
    fields.Add<&WFireAb_Digger::OHRayWidth, &WFireAb_Digger::OHSpriteWidth>();
}

void WFireAb_Digger::AssignRelativeObj(const AbilityOwner& owner) {
    BasicWeaponFireAb::AssignRelativeObj(owner);
    if (MyWFireAct) return; // a later binding may find the weapon hot

    MyWFireAct = LauncherOf(*this);
    if (!MyWFireAct) return;
    // Read again from a hot weapon, the wide values would pass for the original ones, and
    // OnWeaponExitOH could no longer narrow the beam.
    OriRayWidth = MyWFireAct->RayWidth;
    OriSpriteWidth = MyWFireAct->RayImageWidth;
}

void WFireAb_Digger::SetWidths(float ray, float image) {
    if (!MyWFireAct) return;

    MyWFireAct->RayWidth = ray;
    MyWFireAct->RayImageWidth = image;
    // The action's own widths don't reach beams that already burn, so these are resized one by
    // one, each with its own length kept.
    MyWFireAct->ForEachShot([&](BasicProjectile& shot) {
        if (auto* beam = shot.As<LaserRayPro>())
            beam->SetRaySizeProperty(beam->RayMaxDistance, ray, image);
    });
}

// ---- Gazer

static constexpr float k_reachOfGaze = 100;

void WFireAb_Gazer::Describe(engine::Fields<WFireAb_Gazer>& fields) {
    using G = WFireAb_Gazer;
    fields.Base<BasicWeaponFireAb>();
    fields.Add<&G::SwitchFireAct, &G::NeedKeepTrackTime, &G::AimLaserEndEffectPre,
               &G::MaxLaserEndEffectSpawnBreak, &G::m_HasLoadPowerPro, &G::m_Timer>();
}

// The timer counts unbroken sight: with steps of 0.02 and a NeedKeepTrackTime of 0.5, the shot
// loads after about 25 steps, and one step without an enemy starts the count again. Once loaded,
// nothing is checked until CompleteFireAb clears the flag.
void WFireAb_Gazer::OnPhysicsStep() {
    if (m_HasLoadPowerPro || !CheckUpdateFuncCondition() ||
        MyWeaponOwner->TotalState() != EquipmentState::Active)
        return;

    // SeesEnemy reads the old m_seesEnemy, so the member may change only after it returns.
    m_seesEnemy = SeesEnemy();
    m_Timer = m_seesEnemy ? m_Timer + engine::k_stepLength : 0;
    if (!m_seesEnemy || m_Timer < NeedKeepTrackTime) return;

    m_Timer = 0;
    m_HasLoadPowerPro = true;
    SwitchFireAct->ReadyToExeAction();
}

bool WFireAb_Gazer::SeesEnemy() const {
    using namespace Defination::LayerNTagDef;
    const engine::Vec3 grip = MyWeaponOwner->Object().Position();
    const engine::Vec3 muzzle = MyWeaponOwner->DefFirePosition().Position();
    // A barrel from (0, 0) to (2, 0) gives a box around x = 1 with an extent of 1 to each side,
    // which ends where the ray begins.
    const engine::Vec2 barrel = (muzzle - grip).XY();
    // Whoever stands this near is touched by the barrel, and no ray from its end meets him.
    if (OverlapsAny(engine::Shape::Box(Lerp(grip, muzzle, 0.5f), {Length(barrel) / 2, 0, 1},
                                       AngleOf(barrel)),
                    engine::LayerBits(IEnemy)))
        return true;

    // All instances share this list, so nothing may rely on its contents after the call.
    static std::vector<engine::Hit> hits; // reused, to allocate nothing
    RaycastAll(muzzle, Object().Right(), k_reachOfGaze, engine::LayerBits(IEnemy, IObstacle), hits);
    // The order of the hits decides: an enemy counts only if no collider that stops shots comes
    // before him in the list.
    for (const engine::Hit& hit : hits) {
        if (BasicProjectile::StopsShots(*hit.collider)) return false;
        const BasicAvatar* enemy = AvaSelfCollDetecter::AvatarOf(*hit.collider);
        if (enemy && enemy->IsAlive()) return true;
    }
    // A wreck can prolong a gaze but not begin one, and an empty list ends it.
    return m_seesEnemy && !hits.empty(); // nothing but wrecks doesn't break the gaze
}

// The load is spent however the firing ends, as only the base looks at the type.
void WFireAb_Gazer::CompleteFireAb(TypeOfFinishFire type) {
    BasicWeaponFireAb::CompleteFireAb(type);
    SwitchFireAct->FailureAction();
    if (Effect_AimLaser* laser = MyWeaponOwner->AimLaserEffect()) laser->RecoverOriAnimState();
    m_HasLoadPowerPro = m_seesEnemy = false;
    m_Timer = 0;
}

// Only the sight is dropped. The load stays, for OnUpdateAimLaserEnd to show again on the next
// laser.
void WFireAb_Gazer::OnWeaponBeStored() {
    BasicWeaponFireAb::OnWeaponBeStored();
    m_seesEnemy = false;
}

void WFireAb_Gazer::OnUpdateAimLaserEnd(const engine::Hit* hit) {
    // A weapon that was put away comes back with its loaded shot, but with a new laser.
    Effect_AimLaser& laser = *MyWeaponOwner->AimLaserEffect();
    if (m_HasLoadPowerPro && laser.MyAnimator->State().name != laser.WarningAnimStateName)
        laser.PlayTargetStateAnim(Effect_AimLaser::StateOfAimLaer::Warning);

    // With a break of 0.1 and frames of 0.04, three calls fill the timer and the fourth spawns.
    // Without a hit it stays full, so the next hit gets its effect at once.
    if (m_LaserEndEffectSpawnTimer < MaxLaserEndEffectSpawnBreak) {
        m_LaserEndEffectSpawnTimer += FrameTime();
    } else if (hit && AimLaserEndEffectPre) {
        EffectPool().Spawn(*AimLaserEndEffectPre, hit->point);
        m_LaserEndEffectSpawnTimer = 0;
    }
}

// ---- Orbital mark

void WFireAb_OrbitalMark::Describe(engine::Fields<WFireAb_OrbitalMark>& fields) {
    fields.Base<BasicWeaponFireAb>();
    fields.Add<&WFireAb_OrbitalMark::MaxDistance>();
}

// Automatic aim needs a locked enemy, aim by the movement stick is refused, and other aims get the
// base's answer.
bool WFireAb_OrbitalMark::CheckStartFireAbCondition() {
    const bool canStart = BasicWeaponFireAb::CheckStartFireAbCondition();
    AimStrategy& aim = MyPlayerOwner->WeaponAimControlComp().CurrentStrategy();
    const auto* automatic = aim.As<AimAutomaticallyStrategy>();
    if (automatic ? automatic->LockedEnemy() != nullptr : !aim.As<MovementStickAimStrategy>())
        return canStart;

    // A key that keeps asking shows no second message while the timer runs.
    if (m_toastTimer.State() != Kelvane::TimerState::Running) {
        m_toastTimer.Start();
        if (UIManager* ui = UIManager::Instance()) ui->ShowToast("无可瞄准敌人");
    }
    return false;
}

void WFireAb_OrbitalMark::ExeFireAct() {
    BasicWeaponFireAb::ExeFireAct();
    // The base has to fire first, since the launcher's spawned shot is picked up here.
    const AbActWeaponLaunchPro* launcher = LauncherOf(*this);
    BasicProjectile* shot = launcher ? launcher->SpawnedPro() : nullptr;
    m_SpawnedOrbitalAtkArea = shot ? shot->As<OrbitalAttackArea>() : nullptr;
    if (!m_SpawnedOrbitalAtkArea) return;

    const EffectAnimObj* cursor =
        ShowAbAreaAct ? ShowAbAreaAct->SpawnedCursorEffect.Get() : nullptr;
    // Without a cursor the area starts at full reach: a stick at (0.3, 0.4) and a MaxDistance of
    // 10 put it at (6, 8) from here.
    const engine::Vec2 stick = Normalized(Joystick::Get<FiringJoystick>().Direction());
    shot->Object().SetPosition(cursor ? cursor->Object().Position()
                                      : Object().Position() + engine::Vec3(stick * MaxDistance));
}

void WFireAb_OrbitalMark::OnHoldNormalKey() {
    BasicWeaponFireAb::OnHoldNormalKey();
    if (!m_SpawnedOrbitalAtkArea) return;
    // Without an aim the area gets no new order.
    if (const auto place = PlaceOfStrike()) m_SpawnedOrbitalAtkArea->TrackingTraget(*place);
}

std::optional<engine::Vec3> WFireAb_OrbitalMark::PlaceOfStrike() const {
    AimStrategy& aim = MyPlayerOwner->WeaponAimControlComp().CurrentStrategy();
    const std::optional<engine::Vec2> way = aim.GetAimDirection();
    if (!way) return {};
    // Stick aims give a share of the reach, others an offset in world units. With a MaxDistance of
    // 10, a stick at (0.5, 0) means 5 away, and an enemy 14 away is cut to 10.
    const engine::Vec2 offset = aim.As<StickAimStrategy>() ? *way * MaxDistance : *way;
    return Object().Position() + engine::Vec3(ClampLength(offset, MaxDistance));
}

void WFireAb_OrbitalMark::SubFuncOnFireEnd() {
    // The member is emptied before the area is ended, so a second call finds nothing to end.
    if (const auto area = std::exchange(m_SpawnedOrbitalAtkArea, nullptr)) area->EndOrbitalLaser();
}
