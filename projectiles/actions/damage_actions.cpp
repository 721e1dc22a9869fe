/*
 * Turns a shot's contact with an avatar into passives, knock-back, damage, effects and, for a shot
 * that doesn't pierce, its end. ProActOnHit fixes that sequence; its subclasses replace the damage
 * figure, the sequence or add a step before it. ProActBreakDmg deals no damage itself: it opens
 * and closes the shot's collision, by time or by calls from outside, so that the hit actions get
 * new contacts.
 */
#include "projectiles/actions/damage_actions.h"

#include "actors/player/player.h"
#include "enemies/enemy.h"
#include "engine/collision/collider.h"
#include "engine/drawing/sprite_renderer.h"
#include "engine/fields.h"
#include "equipment/weapon/basic_weapon.h"
#include "projectiles/kinds/orbital_attack_area.h"

using namespace engine;

void ProActOnHit::Describe(Fields<ProActOnHit>& fields) {
    using A = ProActOnHit;
    fields.Add<&A::WillDoDmg, &A::DmgRateToEnemyAsUnalliedPro, &A::DoShakeWhenHit,
               &A::m_OnlyForRoomEnemy, &A::m_OnlyForBoss>();
}

void ProActOnHit::HitAvatarFunction(BasicAvatar& targetAva, Vec3 hitPos) {
    BasicProjectile& shot = Shot();
    // A spared target costs the shot nothing: no passives fire, and even a shot that doesn't
    // pierce flies on.
    if (Spares(targetAva)) return;

    TriggerRelativeProOnHitPAb(targetAva, hitPos);
    if (WillDoDmg) {
        Hurt(targetAva, hitPos);
        if (DoShakeWhenHit) shot.DoProShake();
        shot.SpawnEffectOnHitTarget(shot.Pierces() ? hitPos : shot.Object().Position(),
                                    targetAva.BaseSprite()->Order());
        shot.SpawnHitTargetSE(targetAva.Position());
    }
    // This stands outside the damage block, so a shot with WillDoDmg off also ends at its hit
    // unless it pierces.
    if (!shot.Pierces()) shot.EnterTheEndOfPro(BasicProjectile::TypeOfProEndLife::Naturally);
}

bool ProActOnHit::Spares(BasicAvatar& target) const {
    if (target.IsDead()) return true;
    const Enemy* enemy = target.As<Enemy>();
    if (!enemy) return false;
    const bool isBoss = enemy->EnemyTotalClass == Enemy::TotalClassOfEnemy::Boss;
    // Targets that aren't enemies have passed already. With both flags set, bosses and other
    // enemies are all spared, but a player can still be hit.
    return isBoss ? m_OnlyForRoomEnemy : m_OnlyForBoss;
}

int ProActOnHit::Damage() const { return Shot().CurProDmg(); }

void ProActOnHit::Hurt(BasicAvatar& target, Vec3 hitPos) const {
    using enum TypeOfDmgOrHeal;
    // Indexed by the number of the shot's damage type, so the order must follow that enum, whose
    // values may run from 0 to 2.
    static constexpr TypeOfDmgOrHeal k_byDamageType[] = {Normal, OnlyStruct, OnlyShield};
    BasicProjectile& shot = Shot();
    shot.ExecuteOnceForceMove(target);

    int damage = Damage();
    // The rate applies after Damage(), so it scales an override's result too. At the default rate
    // of 2, a damage of 5 becomes 10 against an enemy and stays 5 against others.
    if (shot.GetProCamp() == BasicProjectile::CampOfProjectile::Unallied &&
        target.ClassType == TypeOfClass::Enemy)
        damage = RoundToInt(DmgRateToEnemyAsUnalliedPro * float(damage));
    target.GetHittedJudgement(shot, {k_byDamageType[int(shot.GetDmgType())], damage, hitPos});
}

void ProActOnHitWithPercentDmg::Describe(Fields<ProActOnHitWithPercentDmg>& fields) {
    fields.Base<ProActOnHit>();
    fields.Add<&ProActOnHitWithPercentDmg::m_DmgRate>();
}

int ProActOnHitWithPercentDmg::Damage() const {
    const Player* player = Player::Current();
    const BasicWeapon* weapon = player ? player->CurrentWeapon() : nullptr;
    // Read at the moment of the hit, so a weapon changed during the flight counts. A rate of 0.5
    // on a damage of 7 gives 3.5, rounded up to 4.
    return weapon ? CeilToInt(m_DmgRate * float(weapon->CurDamage())) : 0;
}

void ProActRayGunRay::HitAvatarFunction(BasicAvatar& targetAva, Vec3 hitPos) {
    if (WillDoDmg) Hurt(targetAva, hitPos);
    TriggerRelativeProOnHitPAb(targetAva, hitPos);
}

void ProActOrbitalAttackArea::HitAvatarFunction(BasicAvatar& targetAva, Vec3 hitPos) {
    // Comes before the base hit, which may end the shot. A target that Spares() turns away is
    // therefore listed too.
    if (auto* area = Shot().As<OrbitalAttackArea>()) area->AddTarget(targetAva);
    ProActOnHit::HitAvatarFunction(targetAva, hitPos);
}

// ---- Pulses

void ProActBreakDmg::Describe(Fields<ProActBreakDmg>& fields) {
    using A = ProActBreakDmg;
    fields.Add<&A::BreakTriggerType, &A::IfBreakStateOnSpawned, &A::IfAbleDmgOnSpanw,
               &A::CloseContiTime, &A::OpenContiTime, &A::ColliderList>();
    fields.Event<&A::OnBreakDmgOpen, &A::OnBreakDmgClose>();
}

void ProActBreakDmg::InitProAction(BasicProjectile& relativePro) {
    BasicProAction::InitProAction(relativePro);
    m_isPulsing = IfBreakStateOnSpawned;
    // Also zeroes the timer, so a shot used again starts a full window.
    ToggleBreakDmgJudgement(IfAbleDmgOnSpanw);
}

void ProActBreakDmg::OnUpdateBegin() {
    if (!m_isPulsing || BreakTriggerType != TypeOfBreakTrigger::ByFixTime) return;
    m_passedTime += FrameTime();
    // With the default values it is open for 0.3 seconds, then closed for 0.2. Time beyond the
    // limit is dropped, as each toggle restarts from zero.
    if (m_passedTime >= (m_isOpen ? OpenContiTime : CloseContiTime))
        ToggleBreakDmgJudgement(!m_isOpen);
}

void ProActBreakDmg::ToggleBreakDmgJudgement(bool toggle) {
    BasicProjectile& shot = Shot();
    m_isOpen = toggle;
    m_passedTime = 0;
    shot.ToggleProCollision(toggle);
    // A ray shot has no collider to switch off, so its hits are held back by a reject in this
    // action's name.
    if (toggle)
        shot.RemoveRayHitReject(*this);
    else
        shot.AddRayHitReject(*this);
    OnToggleJudgeEvent.Raise(toggle);
    for (const auto& collider : ColliderList) collider->SetEnabled(toggle);
}
