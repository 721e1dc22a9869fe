/*
 * Fires the player's weapon. A row of the projectile table may first fill in the launch values and
 * the template; each fire then launches along the aim or straight to the right, heats the weapon
 * and reports its shots to weapon and player. Shots and beams take separate paths: accuracy is
 * applied to a shot once it exists, but to a beam's direction before it is launched.
 */
#include "actions/launch/weapon_launch.h"

#include "actions/launch/fire_action_utility.h"
#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "engine/base/random.h"
#include "engine/fields.h"
#include "equipment/weapon/basic_weapon.h"
#include "projectiles/common_projectile_check.h"
#include "projectiles/kinds/laser_ray_pro.h"

void AbActWeaponLaunchPro::Describe(engine::Fields<AbActWeaponLaunchPro>& fields) {
    using W = AbActWeaponLaunchPro;
    fields.Base<GunAction>();
    fields.Add<&W::ProjectileID, &W::LaunchPosOnWeapon, &W::ProDefaultToward,
               &W::IfFlipProWithWeapon, &W::IfAccuracyWork, &W::m_hasTakenItsRow>();
    fields.AddAs<&W::m_followsMuzzle>("IfProFollowWeapon");
    fields.AddAs<&W::m_endsShotsWithIt>("IfDespawnProOnFailOrSusp");
}

// ---- Its row

void AbActWeaponLaunchPro::InitAbActionProperty() {
    // The flag is exchanged last in the chain, so it is set only when there is both an ID and a
    // weapon; without a weapon the row can still be taken by a later call. Taking it twice would
    // add its conditions twice. The row comes before the base, which then starts from the row's
    // values.
    if (ProjectileID != 0 && RelativeWeapon && !std::exchange(m_hasTakenItsRow, true))
        UpdateParamByLaunchData(ProjectileID, FireActionUtility::RowOf(ProjectileID).LaunchData);
    GunAction::InitAbActionProperty();
}

void AbActWeaponLaunchPro::UpdateParamByLaunchData(int relProID, const LaunchActData& launchData) {
    // The conditions of a weapon are the first four of a shot.
    for (const auto condition : launchData.TriggerCond4Weapon)
        FireActionUtility::AddCondition(*this, LaunchActData::TRIGGER_CONDITION_FOR_PRO(condition));
    // A row made for another kind of fire action ends here with an exception, before any launch
    // value below is copied.
    if (launchData.FireActType != LaunchActData::FIRE_ACTION_TYPE::WEAPON_FIRE_ACT)
        throw std::runtime_error("WEAPON FIRE ACTION PARAM CONFIGURE ERROR");

    const bool scatters = launchData.ProSpreadStyle == LaunchActData::PRO_SPREAD_TYPE::SCATTER;
    // A scattering row switches beam accuracy off whatever its own flag says. Without scatter, the
    // three scatter values stay as they were.
    IfAccuracyWork = launchData.IfAccuracyWork && !scatters;
    if (scatters) {
        ScatterProNum = launchData.ScatterProNum;
        ScatterAngle = launchData.ScatterAngle;
        ScatterAngleRandomIntensity = launchData.ScatterAngleRandomIntensity;
    }
    // Zero or less keeps the present range, which is 200 from the constructor unless it was
    // authored otherwise.
    if (launchData.MaxRayDistance > 0) RayMaxDistance = launchData.MaxRayDistance;
    // Converted by number, so 0 has to stay WeaponAnimVec and 1 Right.
    ProDefaultToward = DefaultTowardOfPro(launchData.ProDefaultToward);
    CanBounce = launchData.CanActBounce;
    MaxBounceTimes = launchData.ActMaxBounceTime;
    IfRandomShakeToward = launchData.IfRandomShakeToward;
    ShakeSpeed = launchData.ShakeSpeed;
    ShakeDistance = launchData.ShakeDistance;
    ShakeNumber = launchData.ShakeNumber;

    const ProjectileModel& row = FireActionUtility::RowOf(relProID);
    // RelativeWeapon must be set by now. InitAbActionProperty checks that; another caller has to
    // see to it.
    const auto& weapon =
        *ZoDirovu::Data::EquipmentData::GetWeaponDetailInfo(RelativeWeapon->EquipmentID());
    // Either one is enough: a shot marked as AOE passes through targets even if the launch data
    // does not ask for it.
    CanThroughTarget = launchData.CanActThrough || row.IsAOE;
    TheProPre = &FireActionUtility::SpawnProByTemplate(row, weapon.heatIncr, weapon.critChance);
}

// ---- A shot

bool AbActWeaponLaunchPro::CheckSpecificExtraCond() {
    return RelativeWeapon && MyPlayer && LaunchPosOnWeapon && HasProjectileTemplate();
}

void AbActWeaponLaunchPro::ExecuteAction() {
    const bool followsAim = ProDefaultToward == DefaultTowardOfPro::WeaponAnimVec;
    Fire(LaunchPosOnWeapon->Position(), followsAim ? MyPlayer->WeaponAimDir : engine::Vec2{1, 0});
    KeepHoldOfShots(); // first: the heat or a passive may end the fire, which has to let go again
    AfterAllProLaunched();
}

void AbActWeaponLaunchPro::AfterAllProLaunched() {
    RelativeWeapon->IncreaseHeat();
    SpawnRadarToSearchTrackObj(*this);
    ReportAttack();

    EffectAnimObj* flash =
        ShowLaunchEffect(TypeOfEffectRenderSort::CoverOwner, MyPlayer->FacesLeft());
    SoundEffectObj* sound = PlayLaunchSound(RelativeWeapon->Object().Position());
    if (IfEffectFollowSpawnPos) {
        if (flash) flash->StarttoFollowTrans(*EffectSpawnTrans);
        if (sound) sound->StartToFollowTargetObj(RelativeWeapon->Object());
    }
    FireShake();
}

// The heat is added even when no shot can hit; the shake and the report of an attack need at least
// one that can.
void AbActWeaponLaunchPro::OnJudgementReopened(bool anyCanHit) {
    RelativeWeapon->IncreaseHeat();
    if (!anyCanHit) return;

    FireShake();
    ReportAttack();
}

void AbActWeaponLaunchPro::ReportAttack() {
    RelativeWeapon->TriggerOnAtkLocPAb(SpawnedProList());
    MyPlayer->TriggerOnAtkPAb(SpawnedProList());
}

void AbActWeaponLaunchPro::BindPro(BasicProjectile& pro) {
    pro.InitDataByWeapon(*RelativeWeapon, *this);
}

void AbActWeaponLaunchPro::SetUpShot(BasicProjectile& shot, engine::Vec2 toward) {
    GunAction::SetUpShot(shot, toward);
    // Accuracy turns a shot only when it is fired alone; shots launched together keep the
    // directions they were given.
    if (IsSingleShot()) RelativeWeapon->CheckProTowardByAccuracy(shot);
    if (IfFlipProWithWeapon) shot.FlipProByYAxis(MyPlayer->FacesLeft() ? -1 : 1);
    if (m_followsMuzzle) RelativeWeapon->AddMyFollowPro(shot, *LaunchPosOnWeapon);
}

void AbActWeaponLaunchPro::LaunchLaserRayPro(engine::Vec3 start, engine::Vec2 toward) {
    // With an accuracy value of 5, the beam is turned by a random amount from -5 to 5, so a larger
    // value aims worse. Without IfAccuracyWork the range shrinks to 0 and the beam keeps its
    // direction.
    const float spread = IfAccuracyWork ? RelativeWeapon->CurAccuracy() : 0;
    GunAction::LaunchLaserRayPro(start, Rotated(toward, engine::Draws().Float(-spread, spread)));
}

void AbActWeaponLaunchPro::SetUpHeadRay(LaserRayPro& ray) {
    if (m_followsMuzzle) RelativeWeapon->AddMyFollowPro(ray, *LaunchPosOnWeapon);
}

bool AbActWeaponLaunchPro::CheckProSpawnPosObs(engine::Vec3 place) const {
    // The box is turned with the weapon, so the same place can pass at one angle and fail at
    // another.
    return CommonProjectileCheck::CheckProSpawnPosObs(place, m_ObsCheckBoxHalfSize,
                                                      RelativeWeapon->Object().Angle(), ObsLayer);
}

engine::Vec2 AbActWeaponLaunchPro::ShakeToward() const { return MyPlayer->WeaponAimDir; }
engine::Vec3 AbActWeaponLaunchPro::WatchedMuzzle() const { return LaunchPosOnWeapon->Position(); }
