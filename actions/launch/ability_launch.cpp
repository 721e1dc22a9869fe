/*
 * Launches projectiles for passive abilities, either the action's own or one borrowed from a
 * weapon or from the shot that set it off. The condition check decides the template and the
 * weapon, LaunchProjectile notes place and direction, BindPro gives a projectile its data, and
 * AfterAllProLaunched adds sound, shake and effect. The borrowed weapon and its pulse time are
 * kept in members between these steps, so the check has to come before a launch. A borrowed shot
 * with a pulse time is held by a routine until StopWork or the next launch.
 */
#include "actions/launch/ability_launch.h"

#include "abilities/passive_ability.h"
#include "abilities/weapon_fire.h"
#include "actions/launch/fire_action_utility.h"
#include "actions/launch/weapon_launch.h"
#include "actors/player/player.h"
#include "engine/fields.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/audio/sound_effect_obj.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "projectiles/basic_projectile.h"

// As authored by default, it stands for the decay of the camera.
static constexpr float k_usualShakeDecay = 0.6f;

void AbActLaunchProjectile::AbProData::Describe(engine::Fields<AbProData>& fields) {
    using D = AbProData;
    fields.Add<&D::ProDmg, &D::ProSpd, &D::ProLifeTime, &D::ProCritChance, &D::ProHitForceV,
               &D::ProHitTime>();
}

void AbActLaunchProjectile::Describe(engine::Fields<AbActLaunchProjectile>& fields) {
    using L = AbActLaunchProjectile;
    fields.Base<LaunchAction>();
    fields.Add<&L::WorkType, &L::ProSourceType, &L::CanBeTriggeredBySelfPro, &L::ProData,
               &L::IfOverrideCollRadius, &L::ProCollRadius, &L::ProRenderType, &L::FixedSortOrder,
               &L::m_OverrideDefPAbTypeProRenderLayer, &L::LaunchProSoundEffectPre,
               &L::ShakeCamWhenSpawn, &L::ShakeSpeed, &L::ShakeRange, &L::ShakeTime, &L::ShakeDecay,
               &L::RecycleProAfterFail, &L::m_LaunchVFX, &L::m_LaunchVFXSpawnPos,
               &L::m_SyncRenderWithLauncher, &L::m_FollowLauncher>();
}

// Sets up the action from a row of data. ShakeDecay isn't among it and stays as authored.
void AbActLaunchProjectile::TakeConditionsShotAndShake(const LaunchActData& data, int relProID) {
    for (const auto condition : data.TriggerCond4Pro)
        FireActionUtility::AddCondition(*this, condition);
    TheProPre = &FireActionUtility::SpawnProByTemplate(FireActionUtility::RowOf(relProID));
    ShakeSpeed = data.ShakeSpeed;
    ShakeRange = data.ShakeDistance;
    ShakeTime = data.ShakeNumber;
}

void AbActLaunchProjectile::StopWork() {
    // Stopped before the shots are recycled, so that the routine doesn't go on switching their
    // collision.
    m_holding.Stop();
    if (RecycleProAfterFail) RecycleSpawnedPro();
}

// ---- Whether it launches, and what

bool AbActLaunchProjectile::IfTriggeredByPro() const {
    using enum TypeOfTriggerAction;
    return IsTriggeredBy({OnOwnerProHitAva, OnOwnerProHitAandO, OnOwnerProEliPro, OnProRecycle});
}

BasicWeapon* AbActLaunchProjectile::WeaponInHand() const {
    return MyPlayer ? MyPlayer->CurrentWeapon() : nullptr;
}

bool AbActLaunchProjectile::CheckSpecificExtraCond() {
    ForgetShots();
    // The event's shot counts as the cause just for the triggers that come from a projectile.
    const AbstractProjectile* cause =
        IfTriggeredByPro() ? Event().ProWhichHitTarget.Get() : nullptr;
    // Without this, a shot launched here could set off the same action when it hits, and its
    // successor again, without end.
    if (cause && cause->GetRelPAbLaunchAct() == this && !CanBeTriggeredBySelfPro) return false;
    // The order matters: DecideThePro may set the template that the second call looks for.
    return DecideThePro() && HasProjectileTemplate();
}

// False when what it would borrow from isn't there.
bool AbActLaunchProjectile::DecideThePro() {
    // A pulse time left from an earlier weapon would make AfterAllProLaunched hold the new shot.
    m_borrowedPulse.reset();
    if (ProSourceType == TypeOfProSource::FromPAbInspector) return true;

    if (ProSourceType == TypeOfProSource::TheHitPro) {
        const AbstractProjectile* shot = Event().ProWhichHitTarget.Get();
        // A shot that isn't a weapon's has no weapon to borrow from.
        if (!shot || shot->OwnerType() != AbstractProjectile::TypeOfOwner::Weapon) return false;
        m_theWeaponToGetPro = shot->RelativeWeapon();
        TheProPre = &shot->Object(); // the pool takes its template
        return bool(m_theWeaponToGetPro);
    }

    if (!MyPlayer) return false;
    m_theWeaponToGetPro = ProSourceType == TypeOfProSource::FromCurWeapon
                              ? MyPlayer->CurrentWeapon()
                              : MyPlayer->UnuseWeapon();
    if (!m_theWeaponToGetPro) return false;
    const BasicWeaponFireAb* fire = m_theWeaponToGetPro->MyFireAb();
    const BasicAbAction* action = fire ? fire->CurrentFireAct() : nullptr;
    // If the weapon's fire action is of another kind, the template stays as it was and there is no
    // pulse time; the caller then checks whether there is a template.
    if (const auto* launcher = action ? action->Object().Find<AbActWeaponLaunchPro>() : nullptr) {
        TheProPre = launcher->TheProPre;
        m_borrowedPulse = launcher->PulseTime();
    }
    return true;
}

std::optional<engine::Vec3> AbActLaunchProjectile::PlaceOfBorrowedShot() const {
    // The source is checked too, because DecideThePro leaves the weapon of an earlier launch in
    // place when the action uses its own projectile.
    const bool borrows = ProSourceType != TypeOfProSource::FromPAbInspector && m_theWeaponToGetPro;
    const BasicWeaponFireAb* fire = borrows ? m_theWeaponToGetPro->MyFireAb() : nullptr;
    return fire ? fire->PlaceOfStrike() : std::nullopt;
}

// A beam or a saw goes on for as long as the action works, at the muzzle in hand.
engine::Routine AbActLaunchProjectile::HoldBorrowedShot(float pulseTime) {
    // This is the weapon in hand, which needn't be the one that the shot was borrowed from.
    BasicWeapon* hand = WeaponInHand();
    if (hand && SpawnedPro()) hand->AddMyFollowPro(*SpawnedPro(), hand->DefFirePosition());
    for (bool opens = false;; opens = !opens) {
        co_await engine::Seconds(double(pulseTime));
        ForEachShot([opens](BasicProjectile& shot) { shot.ToggleProCollision(opens); });
    }
}

// ---- The launch

void AbActLaunchProjectile::LaunchProjectile(engine::Vec3 launchPos, engine::Vec2 towardVec) {
    // Kept for the sound and the effect, which come later; after several launches they use the
    // last place.
    LaunchPos = launchPos;
    LaunchTowardVec = towardVec;
    LaunchThePro(launchPos, towardVec);
}

void AbActLaunchProjectile::BindPro(BasicProjectile& pro) {
    // Lasers keep their own width and sorting.
    if (!pro.IfIsLaserType()) {
        if (IfOverrideCollRadius) pro.AssignColliderRadius(ProCollRadius);
        // A type that is neither Default nor Fixed gets a sort order of 0.
        if (ProRenderType != TypeOfProRender::Default)
            pro.ChangeRenderSortIndex(ProRenderType == TypeOfProRender::Fixed ? FixedSortOrder : 0);
    }

    // After a delay, the shot or the weapon that it takes after may be gone.
    const AbstractProjectile* cause = Event().ProWhichHitTarget.Get();
    // Three sources of data, tried in this order: the shot that caused it, the borrowed weapon,
    // the action's own values. An explosion whose cause is gone falls through to the other two.
    if (WorkType == TypeOfWork::AsProLocExplosionPro && cause) {
        pro.InitDataAsProExplosionPro(*cause, *this);
    } else {
        if (ProSourceType != TypeOfProSource::FromPAbInspector && m_theWeaponToGetPro) {
            pro.InitWProByAbAction(*m_theWeaponToGetPro, *this);
        } else {
            // Has to come first: it works out the current values for the owner before the
            // projectile takes its data from the action.
            UpdateProDataByOwnerParam(ProData);
            pro.InitDataByAbAction(*this);
        }
        if (IfTriggeredByPro()) pro.InheritOwnerFromTriggeredPro(cause);
    }
    pro.SetIgnoredAva(m_IgnoredAva.Get());
}

void AbActLaunchProjectile::BeUpdatedProDataByProInspector(int dmg, float spd, float lifeTime,
                                                           float critChance, float hitForce,
                                                           float hitTime) {
    // Same limits and rates as for ProData, applied to the numbers passed in.
    UpdateProDataByOwnerParam({dmg, spd, lifeTime, critChance, hitForce, hitTime});
}

void AbActLaunchProjectile::UpdateProDataByOwnerParam(const AbProData& base) {
    m_current = base;
    if (!MyAvaOwner) return;

    // What a shot leaves behind grows with that shot, not with the owner.
    const BasicAvatar& owner = *MyAvaOwner;
    const AbstractProjectile* cause = Event().ProWhichHitTarget.Get();
    // Affects the damage rate alone; the other values, and the limits on the damage, still come
    // from the owner.
    const bool takesAfterShot =
        cause && IfTriggeredByPro() && RelativePAb->TriggerArea == AreaOfTrigger::LocalTrigger;
    const float damageRate = takesAfterShot ? cause->CurPropRate_Dmg() : owner.GlobalDamageRate;

    m_current.ProDmg = WithinLimits(engine::RoundToInt(damageRate * float(base.ProDmg)),
                                    owner.DamageValueLowerLim, owner.DamageValueUpperLim);
    m_current.ProSpd = WithinLimits(base.ProSpd * owner.GlobalProSpdRate, owner.ProSpdLowerLim,
                                    owner.ProSpdUpperLim);
    m_current.ProCritChance = WithinLimits(base.ProCritChance + owner.GlobalCritChanceDeltaValue,
                                           owner.CritChanceLowerLim, owner.CritChanceUpperLim);
    m_current.ProHitForceV = WithinLimits(base.ProHitForceV * owner.GlobalHitForceRate,
                                          owner.HitForceLowerLim, owner.HitForceUpperLim);
    m_current.ProHitTime = WithinLimits(base.ProHitTime * owner.GlobalHitTimeRate,
                                        owner.HitTimeLowerLim, owner.HitTimeUpperLim);
}

// ---- Afterwards

void AbActLaunchProjectile::AfterAllProLaunched() {
    // An earlier routine would otherwise go on beside the new one, and the two would switch the
    // same shots out of step.
    m_holding.Stop();
    if (m_borrowedPulse) m_holding = Start(HoldBorrowedShot(*m_borrowedPulse));
    PlaySound(LaunchProSoundEffectPre, LaunchPos);
    if (ShakeCamWhenSpawn) DoCamShake();
    SpawnRadarToSearchTrackObj(*this);
    if (m_LaunchVFX) ShowLaunchEffect();
}

void AbActLaunchProjectile::DoCamShake() const {
    CameraController& camera = MainLevelScene::Instance()->MainCamControl();
    const engine::Vec3 everyWay{1, 1, 1}, source = Object().Position();
    // The comparison is exact: 0.6 uses the camera's own decay, while 0.61 is passed on as it is.
    if (ShakeDecay == k_usualShakeDecay)
        camera.DoCameraShake(everyWay, ShakeSpeed, ShakeRange, ShakeTime, source);
    else
        camera.DoCameraShake(everyWay, ShakeSpeed, ShakeRange, ShakeTime, ShakeDecay, source);
}

void AbActLaunchProjectile::ShowLaunchEffect() const {
    const engine::Vec3 place = m_LaunchVFXSpawnPos ? m_LaunchVFXSpawnPos->Position() : LaunchPos;
    EffectAnimObj& effect = EffectPool().Spawn(*m_LaunchVFX, place, AngleOf(LaunchTowardVec));
    // The effect shows without an owner too; sorting and following need one.
    if (!MyAvaOwner) return;

    if (m_SyncRenderWithLauncher) effect.SyncRenderSortWithAnObj(*MyAvaOwner);
    if (m_FollowLauncher) effect.StarttoFollowTrans(MyAvaOwner->Object());
}
