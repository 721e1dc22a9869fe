/*
 * Answers yes-or-no questions about the event that fired a passive: who was hit or killed, how
 * much damage was done and what the shot was like. CheckCondition picks its subject from Event(),
 * partly through the two helpers below, and compares it with fields that Describe makes known to
 * the engine. A missing subject gives false before any flag is compared, so a negative question
 * does not pass by accident. The checks only read the event and the actors.
 */
#include "abilities/conditions/event_conditions.h"

#include "abilities/conditions/comparison.h"
#include "abilities/passive_ability.h"
#include "actors/player/player.h"
#include "engine/fields.h"
#include "projectiles/abstract_projectile.h"

namespace AbActCondt {

// The avatar that was hit takes precedence over the killed enemy. The result is null when the
// event has neither.
static BasicAvatar* HitOrKilled(const TriggerEvent& event) {
    return event.AvaOwnerAtked ? event.AvaOwnerAtked.Get() : event.EnemyWhoPlayerKilled.Get();
}

// There is no fallback to a killed enemy here, and a hit avatar that is not an Enemy also gives
// null.
static const Enemy* HitEnemy(const TriggerEvent& event) {
    return event.AvaOwnerAtked ? event.AvaOwnerAtked->As<Enemy>() : nullptr;
}

void AbActCondEnemyType::Describe(engine::Fields<AbActCondEnemyType>& fields) {
    using C = AbActCondEnemyType;
    fields.Add<&C::m_TargetEnemyType, &C::m_SameAsTargetType>();
}

bool AbActCondEnemyType::CheckCondition() {
    // An attacker settles whom the question is about: if it is no Enemy the answer is no, even
    // when the event also names a hit enemy.
    BasicAvatar* other =
        Event().AvaWhoAtkOwner ? Event().AvaWhoAtkOwner.Get() : HitOrKilled(Event());
    const Enemy* enemy = other ? other->As<Enemy>() : nullptr;
    // Comparing the match with the flag covers both forms: a Boss asked about as General gives
    // false, which equals m_SameAsTargetType when that is false, and passes.
    return enemy && (enemy->EnemyTotalClass == m_TargetEnemyType) == m_SameAsTargetType;
}

void CheckHitTargetID::Describe(engine::Fields<CheckHitTargetID>& fields) {
    fields.Add<&CheckHitTargetID::TargetID>();
}

bool CheckHitTargetID::CheckCondition() {
    const Enemy* enemy = HitEnemy(Event());
    return enemy && int(enemy->EnemyId) == TargetID;
}

void CheckKilledTargetID::Describe(engine::Fields<CheckKilledTargetID>& fields) {
    fields.Add<&CheckKilledTargetID::TargetID>();
}

// Only a kill counts; an enemy that was merely hit gives no.
bool CheckKilledTargetID::CheckCondition() {
    const Enemy* enemy = Event().EnemyWhoPlayerKilled.Get();
    return enemy && int(enemy->EnemyId) == TargetID;
}

bool CheckHittedAvaIsInDot::CheckCondition() {
    const Enemy* enemy = HitEnemy(Event());
    return enemy && enemy->FlameDotBuff;
}

void AbActCondTargetInColdSlow::Describe(engine::Fields<AbActCondTargetInColdSlow>& fields) {
    fields.Add<&AbActCondTargetInColdSlow::NeedTargetInColdSlow>();
}

bool AbActCondTargetInColdSlow::CheckCondition() {
    const BasicAvatar* target = HitOrKilled(Event());
    // Being empty must differ from the flag. A filled list gives false and passes when
    // NeedTargetInColdSlow is true; an empty one gives true and passes when it is false.
    return target && target->ColdSlowBuffList.IsEmpty() != NeedTargetInColdSlow;
}

void AbActCondTargetInFreeze::Describe(engine::Fields<AbActCondTargetInFreeze>& fields) {
    fields.Add<&AbActCondTargetInFreeze::NeedTargetInFreeze>();
}

bool AbActCondTargetInFreeze::CheckCondition() {
    const BasicAvatar* target = HitOrKilled(Event());
    return target && target->FreezeBuffList.IsEmpty() != NeedTargetInFreeze;
}

void AbActCondTargetInSpecialBuffState::Describe(
    engine::Fields<AbActCondTargetInSpecialBuffState>& fields) {
    using C = AbActCondTargetInSpecialBuffState;
    fields.Add<&C::m_TargetState, &C::m_Reversed>();
}

bool AbActCondTargetInSpecialBuffState::CheckCondition() {
    const BasicAvatar* target = HitOrKilled(Event());
    if (!target) return false;

    // The last branch takes whatever is left as cold slow, so a new TARGET_STATE needs a branch of
    // its own before it.
    const bool isInState = m_TargetState == TARGET_STATE::SHUT_DONW ? target->IsShutDown()
                           : m_TargetState == TARGET_STATE::FREEZE
                               ? !target->FreezeBuffList.IsEmpty()
                               : !target->ColdSlowBuffList.IsEmpty();
    return isInState != m_Reversed;
}

void AbActCompareHurtDmgWithProperty::Describe(
    engine::Fields<AbActCompareHurtDmgWithProperty>& fields) {
    using C = AbActCompareHurtDmgWithProperty;
    fields.Add<&C::m_TargetProperty, &C::m_CompareType>();
}

bool AbActCompareHurtDmgWithProperty::CheckCondition() {
    const Player* player = Player::Current();
    // Holds uses m_CompareType as an index, so the order of COMPARE_TYPE must not change. Damage
    // is on the left: 20 against 25 power is SMALLER. The cast gives both sides the one type that
    // the template needs.
    return player && Holds(float(Event().DmgValueTaken), m_CompareType, player->ElectricityValue());
}

void CheckHurtDmgValue::Describe(engine::Fields<CheckHurtDmgValue>& fields) {
    using C = CheckHurtDmgValue;
    fields.Add<&C::CheckTarget, &C::CheckType, &C::CompareRate>();
}

bool CheckHurtDmgValue::CheckCondition() {
    if (!MyPAb || !MyPAb->MyAvaOwner) return false;

    using enum TypeOfTriggerAction;
    const TypeOfTriggerAction trigger = MyPAb->TriggerActionType;
    const bool asksOwner = CheckTarget == TargetOfCheck::Owner;
    // A damage figure is used only under a trigger that fits it: damage taken when the owner was
    // hit or hurt, damage dealt when the owner damaged somebody. The second case also requires the
    // hit avatar, which is dereferenced below.
    const bool isKnown = asksOwner ? trigger == OnBeHitted || trigger == OnOwnerHurt
                                   : trigger == OnOwnerDmgAva && Event().AvaOwnerAtked;
    if (!isKnown) return false;

    const BasicAvatar& owner = *MyPAb->MyAvaOwner;
    // The measure is the owner's maximum structure and shield, also when the damage was dealt to
    // another. With 200 points in total and a rate of 0.1 the limit is 20.
    const float limit = CompareRate * float(owner.MaxStructValue + owner.MaxShieldValue);
    const auto damage =
        float(asksOwner ? Event().DmgValueTaken : Event().AvaOwnerAtked->FinalHurtVThisTime);
    return CheckType == TypeOfCheck::Higher ? damage >= limit : damage <= limit;
}

bool OverheatProHit::CheckCondition() {
    const auto& shot = Event().ProWhichHitTarget;
    return MyPlayer() && shot && shot->IfSpawnWithOverHeatOrSuperHeat();
}

// Not the exact opposite of OverheatProHit: without a shot or a player both answer no.
bool NotOverheatProHit::CheckCondition() {
    const auto& shot = Event().ProWhichHitTarget;
    return MyPlayer() && shot && !shot->IfSpawnWithOverHeatOrSuperHeat();
}

void AbActCondProFlameout::Describe(engine::Fields<AbActCondProFlameout>& fields) {
    fields.Add<&AbActCondProFlameout::NeedFlameout>();
}

bool AbActCondProFlameout::CheckCondition() {
    const auto& shot = Event().ProWhichHitTarget;
    // With NeedFlameout false this asks for a shot fired outside super cool, and a missing shot
    // still fails.
    return shot && shot->SpawnWithSuperCool() == NeedFlameout;
}

void ProIsCharged::Describe(engine::Fields<ProIsCharged>& fields) {
    fields.Add<&ProIsCharged::NeedChargedPro>();
}

bool ProIsCharged::CheckCondition() {
    const auto& shot = Event().ProWhichHitTarget;
    // The flag chooses between charged and uncharged shots; the null test comes first, so neither
    // choice accepts an event without a shot.
    return shot && shot->IsChargePro() == NeedChargedPro;
}

} // namespace AbActCondt
