/*
 * Shots whose end goes straight to recycling, and among them a zone that strikes on one beat
 * shared by all inside. Touches put avatars on its target list, exits and a check before each beat
 * take them off, and the frame update turns the time counted into hits.
 */
#include "projectiles/kinds/melee_ranges.h"

#include "actors/avatar/basic_avatar.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"

using namespace engine;

void NonSpritePro::EnterTheEndOfPro(TypeOfProEndLife endLifeType) {
    if (!HasEnterTheEndOfPro()) OnRecycle(endLifeType);
}

void FixedMeleeRange::Describe(Fields<FixedMeleeRange>& fields) {
    fields.Base<BasicProjectile>();
    fields.Add<&FixedMeleeRange::DamageBreak>();
}

void FixedMeleeRange::OnSpawned(Pool& pool) {
    NonSpritePro::OnSpawned(pool);
    m_breakTimer = 0;
    m_targetList.clear();
}

void FixedMeleeRange::Hide() {
    m_targetList.clear();
    Object().SetActive(false);
}

// Who has left stays in its memory, and is not taken in again until that is cleaned.
void FixedMeleeRange::Touch(Collider& other) {
    if (BasicAvatar* avatar = WhoIsTouched(other).avatar) {
        // Remember comes last, so an avatar that is ignored or may not be hit leaves no trace in
        // the memory.
        const bool isNew = !Ignores(other) && MayHit(*avatar) && Remember(*avatar);
        if (isNew && !std::count(m_targetList.begin(), m_targetList.end(), avatar))
            m_targetList.emplace_back(avatar);
    } else if (BasicProjectile* bullet = HostileBulletBehind(other))
        bullet->BeEliminated();
}

void FixedMeleeRange::OnTriggerExit(Collider& other) {
    std::erase(m_targetList, WhoIsTouched(other).avatar);
}

void FixedMeleeRange::OnFrame() {
    NonSpritePro::OnFrame();
    // The timer stands still while the list is empty but keeps its value: with 0.3 s counted and a
    // DamageBreak of 0.5, the next to enter is hit after 0.2 s.
    if (m_targetList.empty()) return;
    m_breakTimer += FrameTime();
    // Pulses close it for a moment, in which it would find nobody there.
    const Collider* collider = MyNormalCollider();
    if (m_breakTimer < DamageBreak || (collider && !collider->Enabled())) return;

    m_breakTimer = 0;
    std::erase_if(m_targetList, [this](auto& avatar) { return !avatar || !StillTouches(*avatar); });
    const Busy busy(*this);
    // Walks by index and asks IsWorking before each target, so that a hit which ends the shot also
    // ends the round.
    for (size_t i = 0; i < m_targetList.size() && IsWorking(); i++)
        if (BasicAvatar* avatar = m_targetList[i].Get()) HitOnSide({avatar}, avatar->Position());
}

void RobGorillaMeleePro::Describe(Fields<RobGorillaMeleePro>& fields) {
    fields.Base<BasicProjectile>();
    fields.Add<&RobGorillaMeleePro::GorillaMeleeType>();
}
