/*
 * Implements shots that act as areas, in two ways. RangeEffectPro hits from Touch, at the moment
 * of contact, while DelyDmgProjectile only notes a guest there and leaves the hitting to Step,
 * which runs a timer for each guest. Clouded wraps either kind of base and turns its particle
 * emission on at spawning and off at the end.
 */
#include "projectiles/kinds/areas.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/fields.h"

using namespace engine;

void RangeEffectPro::OnSpawned(Pool& pool) {
    ProjectileType = TypeOfProjectile::MeleeRange;
    BasicProjectile::OnSpawned(pool);
}

void RangeEffectPro::Touch(Collider& other) {
    BasicAvatar* target = TargetBehind(other);
    // CountContact comes before MayHit, so it is called even for a target that is then refused.
    if (target && !Ignores(other) && CountContact(*target) && MayHit(*target))
        TriggerActionByHitTargetLayer(*target, target->Position());
}

// ---- Clouds

template <class Area> void Clouded<Area>::OnSpawned(Pool& pool) {
    static constexpr float k_particlesInASecond = 6;
    Area::OnSpawned(pool);
    if (ParticleSystemObj) ParticleSystemObj->SetRate(k_particlesInASecond);
}

template <class Area>
void Clouded<Area>::EnterTheEndOfPro(BasicProjectile::TypeOfProEndLife endLifeType) {
    if (ParticleSystemObj) ParticleSystemObj->SetRate(0);
    Area::EnterTheEndOfPro(endLifeType);
}

// The template's bodies are in this file, so a cloud around another base needs its own
// instantiation here, or linking fails.
template class Clouded<RangeEffectPro>;
template class Clouded<BasicProjectile>;

void TctTypeFEffectArea::Describe(Fields<TctTypeFEffectArea>& fields) {
    fields.Base<BasicProjectile>();
    fields.Add<&TctTypeFEffectArea::ParticleSystemObj>();
}

void FlameEffectArea::Describe(Fields<FlameEffectArea>& fields) {
    fields.Base<BasicProjectile>();
    fields.Add<&FlameEffectArea::ParticleSystemObj>();
}

// ---- Again and again

void DelyDmgProjectile::Describe(Fields<DelyDmgProjectile>& fields) {
    fields.Base<BasicProjectile>();
    fields.Add<&DelyDmgProjectile::ContactLastTime>();
}

void DelyDmgProjectile::OnSpawned(Pool& pool) {
    BasicProjectile::OnSpawned(pool);
    m_guests.clear();
}

void DelyDmgProjectile::Touch(Collider& other) {
    const Touched touched = WhoIsTouched(other);
    if (touched && MayHit(*touched.avatar))
        m_guests.push_back({touched.avatar, touched.isOnOwnersSide, ContactLastTime});
}

void DelyDmgProjectile::OnTriggerExit(Collider& other) {
    const BasicAvatar* avatar = WhoIsTouched(other).avatar;
    // Removes a single entry: an avatar with two colliders inside has two, and stays a guest when
    // one of them leaves.
    const auto guest =
        std::ranges::find_if(m_guests, [&](auto& it) { return it.avatar == avatar; });
    if (guest != m_guests.end()) m_guests.erase(guest);
}

// Hits may kill and despawn, but the list itself changes only here and with contacts.
void DelyDmgProjectile::Step() {
    BasicProjectile::Step();
    std::erase_if(m_guests, [this](auto& it) { return !it.avatar || !StillTouches(*it.avatar); });
    for (Guest& guest : m_guests) {
        guest.untilNextHit -= k_stepLength;
        // Half a step of tolerance absorbs rounding: with steps of 0.02 s and a period of 0.5 s,
        // the hit falls on the 25th step even if a tiny remainder is left. IsWorking is asked
        // again for each guest, as an earlier hit in this loop may have ended the area.
        if (guest.untilNextHit > k_stepLength / 2 || !guest.avatar || !IsWorking()) continue;
        guest.untilNextHit = ContactLastTime;
        HitOnSide({guest.avatar.Get(), guest.isOnOwnersSide}, guest.avatar->Position());
    }
}
