/*
 * Works out a weapon's current numbers from its base numbers and the player's rates and limits.
 * m_table keeps what the data row gave, m_ori is the base in force, which BeUpdatedByPro replaces
 * with a projectile's values, and m_cur is the result that shots read. Because each update starts
 * from the base and not from the last result, it can be repeated without rates piling up. InitData
 * has to come first, and the updates need an owner.
 */
#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "engine/animation/animator.h"
#include "engine/base/random.h"
#include "equipment/weapon/basic_weapon.h"
#include "projectiles/abstract_projectile.h"

void BasicWeapon::InitData(uint32_t eid) {
    static constexpr int k_damageBeforeFirstShot = 10;
    static constexpr float k_rotateSpeedWhenFixed = 12;

    Equipment::InitData(eid);
    // The row is used without a check, so the id must be that of a weapon.
    const auto& row = *ZoDirovu::Data::EquipmentData::GetWeaponDetailInfo(eid);
    m_weaponType = row.weaponType;
    m_fireActionType = row.fireActionType;
    // Fields not named here keep their defaults until a projectile brings its values through
    // BeUpdatedByPro.
    m_cur = m_ori = m_table = {
        .damage = k_damageBeforeFirstShot, .heat = row.heatIncr, .critChance = row.critChance};
    m_curAtkSpeed = OriginAtkSpeed = row.atkSpd;
    m_curOverHeatTime = OriOverHeatTime = row.heatTime;
    m_curHeatRecoveringTime = m_oriHeatRecoveringTIme = row.heatRecoveringTime;
    m_oriRotateSpeed = m_canRotateNaturally ? row.rotateSpd : k_rotateSpeedWhenFixed;

    // The clips of all other kinds are as long as their rows say.
    m_WeaponAtkSpdParam = 1;
    // The attack speed is the seconds one shot takes, and the clip is fitted to it: a clip of 0.5
    // seconds with a speed of 0.25 gives 2, so it plays twice as fast. If several clips have
    // "Fire" in their name, the last one counts.
    if (m_fireActionType == FIRE_ACTION_TYPE::SEMI)
        for (const engine::AnimationClip* clip : EquipmentAnim()->Controller()->Clips())
            if (clip->Name().find("Fire") != std::string::npos)
                m_WeaponAtkSpdParam = clip->Length() / OriginAtkSpeed;
}

// Once for each projectile: it leaves the animator alone.
void BasicWeapon::BeUpdatedByPro(int dmg, float spd, float lifeTime, float heatIncreaseV,
                                 float critChance, float accuracy, float hitForce, float hitTime) {
    // The values go in by position, so their order must stay that of the struct's fields. m_table
    // is left alone, which lets GetDataFromOriTable go back to it.
    m_ori = {dmg, spd, lifeTime, heatIncreaseV, critChance, accuracy, hitForce, hitTime};
    UpdateShotValues();
}

void BasicWeapon::GetDataFromOriTable() {
    m_ori = m_table;
    UpdateWeaponAllProperty();
}

void BasicWeapon::UpdateWeaponAllProperty() {
    UpdateShotValues();
    UpdateAtkSpeed();
    UpdateChargeTime();
}

void BasicWeapon::UpdateShotValues() {
    UpdatePerHitDamage();
    UpdateProSpeed();
    UpdateCritChance();
    UpdateAccuracy();
    UpdateHitForce();
    UpdateHitTime();
    UpdateHeatIncrease();
    UpdateOverHeatTime();
    UpdateRecoveringTime();
}

// ---- One by one: the owner's rate, then its limits

void BasicWeapon::UpdatePerHitDamage() {
    const Player& p = *RelativePlayer();
    // Rounding comes before the limits: 10 at rates of 1.25 and 1.5 is 18.75, so 19, and only then
    // is it held within the bounds.
    m_cur.damage = WithinLimits(
        engine::RoundToInt(p.GlobalDamageRate * float(m_ori.damage) * p.GlobalWDmgRate),
        p.DamageValueLowerLim, p.DamageValueUpperLim);
}

void BasicWeapon::UpdateProSpeed() {
    const Player& p = *RelativePlayer();
    m_cur.speed =
        WithinLimits(m_ori.speed * p.GlobalProSpdRate, p.ProSpdLowerLim, p.ProSpdUpperLim);
}

void BasicWeapon::UpdateCritChance() {
    Player& p = *RelativePlayer();
    // The player's change is added, not multiplied: 0.1 and 0.15 make 0.25. The result is also
    // written to the player, who thus holds the chance of whichever weapon was updated last.
    p.CurCritChance = m_cur.critChance =
        WithinLimits(m_ori.critChance + p.GlobalCritChanceDeltaValue, p.CritChanceLowerLim,
                     p.CritChanceUpperLim);
}

void BasicWeapon::UpdateAccuracy() {
    const Player& p = *RelativePlayer();
    // This is the widest angle a shot may stray, so a rate of 0.5 halves the scatter and a higher
    // one widens it.
    m_cur.accuracy =
        WithinLimits(m_ori.accuracy * p.GlobalAccuracyRate, p.AccuracyLowerLim, p.AccuracyUpperLim);
}

void BasicWeapon::UpdateHitForce() {
    const Player& p = *RelativePlayer();
    m_cur.hitForce =
        WithinLimits(m_ori.hitForce * p.GlobalHitForceRate, p.HitForceLowerLim, p.HitForceUpperLim);
}

void BasicWeapon::UpdateHitTime() {
    const Player& p = *RelativePlayer();
    m_cur.hitTime =
        WithinLimits(m_ori.hitTime * p.GlobalHitTimeRate, p.HitTimeLowerLim, p.HitTimeUpperLim);
}

void BasicWeapon::UpdateHeatIncrease() {
    const Player& p = *RelativePlayer();
    m_cur.heat = WithinLimits(m_ori.heat * p.GlobalHeatIncreaseRate, p.HeatIncreaseLowerLim,
                              p.HeatIncreaseUpperLim);
}

void BasicWeapon::UpdateOverHeatTime() {
    const Player& p = *RelativePlayer();
    // An overheat already running keeps its end, which was fixed on entering; a new duration
    // counts from the next one.
    m_curOverHeatTime = WithinLimits(OriOverHeatTime * p.GlobalOverHeatTimeRate,
                                     p.OverHeatTimeTakeLowerLim, p.OverHeatTimeTakeUpperLim);
}

void BasicWeapon::UpdateRecoveringTime() {
    const Player& p = *RelativePlayer();
    m_curHeatRecoveringTime =
        WithinLimits(m_oriHeatRecoveringTIme * p.GlobalHeatRecoveringTimeRate,
                     p.heatRecoveringTimeLowerLim, p.heatRecoveringTimeUpperLim);
}

void BasicWeapon::UpdateAtkSpeed() {
    const float rate = RelativePlayer()->GlobalAttackSpeedRate;
    // The rate divides here and so must not be zero. From 0.5 seconds a rate of 2 makes 0.25,
    // while the animator's speed is multiplied by the same rate, which keeps clip and shots
    // together.
    m_curAtkSpeed = OriginAtkSpeed / rate;
    m_actualAtkSpeedRate = rate * m_WeaponAtkSpdParam;
    EquipmentAnim()->SetFloat("FireStateSpeed", m_actualAtkSpeedRate);
}

void BasicWeapon::UpdateChargeTime() {
    const Player& p = *RelativePlayer();
    EquipmentAnim()->SetFloat("ChargeSpeed", WithinLimits<float>(p.GlobalWeaponChargeSpdRate,
                                                                 p.ChargeSpdRateLowerLim,
                                                                 p.ChargeSpdRateUpperLim));
}

// ---- For one shot

int BasicWeapon::BulletDamageCalc() const {
    // Each call draws anew, so two calls for one shot may disagree. A critical hit multiplies
    // damage that is already limited, 20 at 1.5 giving 30, and can therefore exceed the upper
    // limit.
    if (!engine::Draws().Chance(m_cur.critChance)) return m_cur.damage;
    return engine::RoundToInt(RelativePlayer()->CurCritDmg * float(m_cur.damage));
}

void BasicWeapon::CorrectProToward(engine::SceneObject& trans) const {
    // Turns by the difference between where it points and the aim: from 30 degrees to an aim at 50
    // it adds 20. It would undo any scatter, so it belongs before CheckProTowardByAccuracy.
    trans.SetAngle(trans.Angle() + SignedAngle(trans.Right(), RelativePlayer()->WeaponAimDir));
}

void BasicWeapon::CheckProTowardByAccuracy(AbstractProjectile& pro) const {
    static constexpr float k_deadOn = 0.001f;
    // A shot this exact draws no random number. With an accuracy of 5, a shot at 50 degrees ends
    // between 45 and 55.
    if (m_cur.accuracy <= k_deadOn) return;
    engine::SceneObject& shot = pro.Object();
    shot.SetAngle(shot.Angle() + engine::Draws().Float(-m_cur.accuracy, m_cur.accuracy));
}
