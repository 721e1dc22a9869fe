/*
 * Keeps whose a shot is and what it is worth during one life, and passes its hits on to passives.
 * OnSpawned and OnDespawned bracket that life and reset the state, since the object returns to a
 * pool. In between, rates alter the values in m_cur, within the limits of the owner in m_bond.
 * TellOwners carries a hit to the owner and the equipment behind the shot, while FireLocal sets
 * off the shot's own passives. References in m_bond may be empty at any time, so they are tested
 * before use.
 */
#include "projectiles/abstract_projectile.h"

#include "abilities/passive_ability.h"
#include "actions/launch/ability_launch.h"
#include "enemies/automata/automata.h"
#include "engine/fields.h"
#include "equipment/body_equipment.h"
#include "equipment/weapon/basic_weapon.h"

using namespace engine;

void AbstractProjectile::Describe(Fields<AbstractProjectile>& fields) {
    using P = AbstractProjectile;
    // Lists what a template or table row may set. The state of a single life, m_bond and m_cur,
    // stays out.
    fields.Add<&P::ProjectileType, &P::IsLaserRayPro, &P::ProjectileCamp, &P::ForceToSetUnallied,
               &P::TargetLayer, &P::CheckOwnerLayer, &P::IgnoreAvaOwner, &P::DamageType,
               &P::NeedToCorrectToward, &P::IfAcceptOwnerData>();
    fields.Add<&P::ExtraOriDmg, &P::ExtraOriProSpd, &P::ExtraOriProLifeTime,
               &P::ExtraOriHeatIncreaseV, &P::ExtraOriCritChance, &P::ExtraOriCritDmgRate,
               &P::ExtraOriAccuracy, &P::ExtraOriHitForceV, &P::ExtraOriHitTime, &P::HitBackParamMu,
               &P::HitBackParamPlus, &P::m_MaxHitForce>();
    fields.Add<&P::CanThrough, &P::CanBounce, &P::CanTrack, &P::CanBeChangedThrough,
               &P::CanBeChangedBounce, &P::CanBeChangedTrack>();
    fields.Add<&P::OnHitLocalPAbList, &P::OnHitAandOLocalPAbList, &P::OnProRecyclePAbList,
               &P::OnDmgAvaLocPAbList>();
}

void AbstractProjectile::OnSpawned(Pool&) {
    m_proSpawnState = STATE_OF_PRO_SPAWN::SPAWNED;
    // Only the values are cleared here; the bond was already reset when the last life ended.
    m_cur = {};
}

void AbstractProjectile::OnDespawned() {
    m_proSpawnState = STATE_OF_PRO_SPAWN::DESPAWNED;
    // Listeners run while the bond is still whole, so they can ask whose shot it was, though
    // IsSpawned is already false. Clearing them and the bond afterwards keeps both out of the next
    // life.
    OnDespawnRR.Raise(*this);
    OnDespawnRR.Clear();
    m_bond = {};
}

void AbstractProjectile::SetIgnoredAva(BasicAvatar* avatar) { m_bond.ignoredAva = avatar; }

void AbstractProjectile::SetTowardVec(Vec2 assignVec) { Object().SetRight(assignVec); }

void AbstractProjectile::FlipProByYAxis(int index) {
    const Vec3 scale = Object().LocalScale();
    // Sets the sign outright instead of toggling it, so a repeated call changes nothing: a y scale
    // of -2 becomes 2 for index 1 and stays -2 for index -1.
    const float side = index == -1 ? -1 : 1;
    Object().SetLocalScale({std::abs(scale.x), std::abs(scale.y) * side, scale.z});
}

// ---- Rates

static void AddRate(float& sum, AbstractProjectile::TypeOfProExtraRate type, float rate) {
    // The type alone decides the direction; a rate of zero or below is ignored. From 1, an
    // increase of 0.2 and a reduction of 0.5 leave 0.7.
    if (rate > 0) sum += type == AbstractProjectile::TypeOfProExtraRate::Reduce ? -rate : rate;
}

void AbstractProjectile::UpdateProDmgByRate(TypeOfProExtraRate extraRateType, float rate) {
    AddRate(m_bond.dmgExtraChangeRate, extraRateType, rate);
    // Collects the whole factor, free of rounding and limits: sums of 1.2 and then 1.4 make 1.68.
    // A rate of 0 leaves the sum as it is but still applies it once more.
    m_bond.propRateDmg *= m_bond.dmgExtraChangeRate;
    m_cur.damage = CheckCurDmgInLimit(RoundToInt(m_bond.dmgExtraChangeRate * float(m_cur.damage)));
}

void AbstractProjectile::UpdateProSpdByRate(TypeOfProExtraRate extraRateType, float rate) {
    AddRate(m_bond.spdExtraChangeRate, extraRateType, rate);
    m_cur.speed = CheckCurSpdInLimit(m_cur.speed * m_bond.spdExtraChangeRate);
}

int AbstractProjectile::CheckCurDmgInLimit(int damage) const {
    const BasicAvatar* owner = RelativeAvatar();
    // The limits are the owner's, so without one the damage passes unchanged.
    return owner ? WithinLimits(damage, owner->DamageValueLowerLim, owner->DamageValueUpperLim)
                 : damage;
}

float AbstractProjectile::CheckCurSpdInLimit(float speed) const {
    const BasicAvatar* owner = RelativeAvatar();
    return owner ? WithinLimits(speed, owner->ProSpdLowerLim, owner->ProSpdUpperLim) : speed;
}

// ---- Passives

// The owner hears of a hit first, then whatever stands behind the shot.
template <class OfAvatar, class OfEquipment>
void AbstractProjectile::TellOwners(OfAvatar tellAvatar, OfEquipment tellEquipment) {
    BasicAvatar* owner = RelativeAvatar();
    // Without the avatar nobody is told, not even a weapon that is still there.
    if (!owner) return;
    tellAvatar(*owner);

    const auto tell = [&](Equipment* equipment) {
        if (equipment) tellEquipment(*equipment);
    };
    switch (OwnerType()) {
    case TypeOfOwner::Weapon:
        return tell(RelativeWeapon());
    case TypeOfOwner::BodyEquipment:
        return tell(RelativeBodyEq());
    case TypeOfOwner::PAbAct:
        // The action may be gone by now. If it is there, its weapon and its body equipment both
        // hear of the hit, as far as it has them.
        if (const AbActLaunchProjectile* action = GetRelPAbLaunchAct()) {
            tell(action->RelativeWeapon.Get());
            tell(action->RelativeBodyEq.Get());
        }
        return;
    case TypeOfOwner::Avatar:
        // For a shot of an automaton, the avatar behind it hears as well, after the automaton
        // itself.
        if (auto* automaton = owner->As<Automata>(); automaton && automaton->RelativeAvatar)
            tellAvatar(*automaton->RelativeAvatar);
        return;
    case TypeOfOwner::Trap:
        return;
    }
}

void AbstractProjectile::TriggerOwnerProHitAvaPAb(BasicAvatar& targetAva, Vec3 hitPos) {
    TellOwners([&](BasicAvatar& it) { it.TriggerOnProHitAvaPAb(targetAva, *this, hitPos); },
               [&](Equipment& it) { it.TriggerOnProHitAvaLocPAb(&targetAva, *this, hitPos); });
}

// Takes a pointer, unlike the operation above, because the target is null when an obstacle was
// hit.
void AbstractProjectile::TriggerOwnerProHitAandOPAb(BasicAvatar* targetAva, Vec3 hitPos) {
    TellOwners([&](BasicAvatar& it) { it.TriggerOnProHitAandOPAb(targetAva, *this, hitPos); },
               [&](Equipment& it) { it.TriggerOnProHitAandOLocalPAb(targetAva, *this, hitPos); });
}

void AbstractProjectile::FireLocal(const Passives& passives, BasicAvatar* target, Vec3 position) {
    for (const auto& passive : passives) {
        // Each passive gets the details of this hit before it is set to work; the other order
        // would start it without them. The target may be null.
        passive->GetParaByProHitAva(target, this, position);
        passive->PAbReadyToWork();
    }
}

void AbstractProjectile::TriggerOnHitLocalProPAb(BasicAvatar& targetAva, Vec3 hitPos) {
    FireLocal(OnHitLocalPAbList, &targetAva, hitPos);
}

void AbstractProjectile::TriggerOnHitAandOLocalPab(BasicAvatar* targetAva, Vec3 hitPos) {
    FireLocal(OnHitAandOLocalPAbList, targetAva, hitPos);
}

void AbstractProjectile::TriggerObstaclePAb(Vec3 hitPos) {
    // The owner's side comes first, then the shot's own list. Passives that need an avatar as
    // target are left alone.
    TriggerOwnerProHitAandOPAb(nullptr, hitPos);
    TriggerOnHitAandOLocalPab(nullptr, hitPos);
}

void AbstractProjectile::TriggerOnDmgAvaLocPab(BasicAvatar& hittedAva, int causedDmgV,
                                               Vec3 hitPos) {
    // Not done by FireLocal, since these passives are given the damage caused instead of the shot.
    for (const auto& passive : OnDmgAvaLocPAbList) {
        passive->GetParaByDmgOtherTrigger(hittedAva, causedDmgV, hitPos);
        passive->PAbReadyToWork();
    }
}

void AbstractProjectile::TriggerOnProRecyclePAb() {
    // There is no target at the end of a life, only the place where the shot is now.
    FireLocal(OnProRecyclePAbList, nullptr, Object().Position());
}

void AbstractProjectile::TriggerOwnerOnProRecycle() {
    // Needs the avatar as well as the weapon, and a shot owned by the weapon itself. One with
    // another type of owner is passed over even if it has a weapon.
    if (RelativeAvatar() && OwnerType() == TypeOfOwner::Weapon && RelativeWeapon())
        RelativeWeapon()->TriggerOnProRecycleLocalPAb(*this);
}

void AbstractProjectile::TellEquipmentOfEnd() {
    // Doesn't ask for the type of owner: whichever of the two is still bound is told, and both if
    // both are.
    if (BasicWeapon* weapon = RelativeWeapon()) weapon->OnMySpawnedProEndLife(*this);
    if (BodyEquipment* equipment = RelativeBodyEq()) equipment->OnMySpawnedProEndLife(*this);
}
