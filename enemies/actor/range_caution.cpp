/*
 * Spreads an enemy's alarm to those around it. TriggerNearbyEnemy starts a short pulse of the
 * trigger collider, OnTriggerEnter alerts the enemy behind each detecter that enters, and
 * OnPhysicsStep ends the pulse.
 */
#include "enemies/actor/range_caution.h"

#include "actors/avatar/self_coll_detecter.h"
#include "enemies/enemy.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"

void RangeCaution::Describe(engine::Fields<RangeCaution>& fields) {
    fields.Add<&RangeCaution::RelCollider>();
}

void RangeCaution::InitCollider(float radius, Enemy& enemy) {
    RelEnemy = &enemy;
    RelCollider->SetRadius(radius);
    SetPulse(false);
}

void RangeCaution::TriggerNearbyEnemy() {
    // A call during a pulse is dropped, so repeated alarms can't prolong it.
    if (!RelCollider->Enabled()) SetPulse(true);
}

void RangeCaution::SetPulse(bool isOn) {
    m_hasSeenStep = false;
    RelCollider->SetEnabled(isOn);
    SetEnabled(isOn);
}

// Contacts are found after this hook, so the pulse ends with its second call.
void RangeCaution::OnPhysicsStep() {
    if (std::exchange(m_hasSeenStep, true)) SetPulse(false);
}

void RangeCaution::OnTriggerEnter(engine::Collider& other) {
    const auto* detecter = other.Object().Find<AvaSelfCollDetecter>();
    Enemy* neighbour = detecter ? detecter->MyEnemy.Get() : nullptr;
    // The enemy's own detecter may lie inside the trigger as well, and it must not alert itself.
    if (neighbour && neighbour != RelEnemy.Get()) neighbour->TriggerByOutside();
}
