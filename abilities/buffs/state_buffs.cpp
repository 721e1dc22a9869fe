/*
 * Implements buffs that put their target in a special state, limit what it can do, shut it down or
 * shield it. ChangeBuffProperty takes over values from the source, StartTheBuff applies the effect
 * to TargetAvatar and EndTheBuffWork takes it back, with the base version run before the effect.
 * ShutDownBuff adds only its duration rules and a trigger to BehavLimitDebuff. The shield also
 * keeps a running total of what it has taken, which ShieldTakeDmg checks on a hit.
 */
#include "abilities/buffs/state_buffs.h"

#include "actors/player/player.h"
#include "enemies/automata/automata.h"
#include "enemies/enemy.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/effects/effect_anim_obj.h"

// ---- Special states

void SpecialStateBuff::Describe(engine::Fields<SpecialStateBuff>& fields) {
    fields.Base<Buff>();
    fields.Add<&SpecialStateBuff::SpecialStateType>();
}

void SpecialStateBuff::ChangeBuffProperty(const SourceRef& source, const BuffValues& values) {
    Buff::ChangeBuffProperty(source, values);
    // Without IfGetPropertyFromOwner the buff keeps its configured state, even if the source
    // brings another.
    if (values.state && IfGetPropertyFromOwner) SpecialStateType = *values.state;
    // Zero or less cannot be used as a running time, so k_forgottenDuration replaces it. This does
    // not depend on IfGetPropertyFromOwner.
    if (values.duration && *values.duration <= 0) DurationTime = k_forgottenDuration;
}

void SpecialStateBuff::StartTheBuff() {
    Buff::StartTheBuff();
    HoldState(true);
}

void SpecialStateBuff::EndTheBuffWork(TypeOfEnding endingType) {
    Buff::EndTheBuffWork(endingType);
    HoldState(false);
}

// Start and end both pass through here, so the hold is released for the same buff that took it.
// SpecialStateType has to be the same at both calls, since the release uses its value at that
// time.
void SpecialStateBuff::HoldState(bool isHeld) {
    TargetAvatar->SetHeldBy(SpecialStateType, *this, isHeld);
    if (SpecialStateType == TypeOfSpecialState::UnStoppable)
        TargetAvatar->CheckUnstoppableVisionEffectWork();
}

// ---- Limits

void BehavLimitDebuff::Describe(engine::Fields<BehavLimitDebuff>& fields) {
    fields.Base<Buff>();
    fields.Add<&BehavLimitDebuff::BehavLimitType>();
}

void BehavLimitDebuff::ChangeBuffProperty(const SourceRef& source, const BuffValues& values) {
    Buff::ChangeBuffProperty(source, values);
    if (values.limit && IfGetPropertyFromOwner) BehavLimitType = *values.limit;
}

void BehavLimitDebuff::StartTheBuff() {
    Buff::StartTheBuff();
    // The verdict is stored because the end must undo what was done here, not ask again.
    m_isLimiting = TakesHoldOf(*TargetAvatar);
    if (m_isLimiting) LimitBehaviour();
}

void BehavLimitDebuff::EndTheBuffWork(TypeOfEnding endingType) {
    Buff::EndTheBuffWork(endingType);
    // Clearing the flag first means that a second ending recovers nothing, nor does a buff that
    // never took hold.
    if (std::exchange(m_isLimiting, false)) RecoverBehaviour();
}

// Bosses shake off all that would pass by itself, and what floats has no legs to be held by.
bool BehavLimitDebuff::TakesHoldOf(BasicAvatar& target) const {
    using enum Enemy::TotalClassOfEnemy;
    // General enemies are held by a debuff of any duration type, TaskSpecial ones by none, and the
    // remaining classes only by one that lasts Forever.
    if (const auto* enemy = target.As<Enemy>())
        return enemy->EnemyTotalClass == General ||
               (enemy->EnemyTotalClass != TaskSpecial && DurationType == TypeOfDuration::Forever);
    if (const auto* automata = target.As<Automata>())
        return automata->AmTotalClass == Automata::TotalClassOfAutomata::Entity;
    return true;
}

// Lv2 registers the buff itself with the target, other levels the game object. RecoverBehaviour
// must pass the same key for the same level.
void BehavLimitDebuff::LimitBehaviour() {
    if (BehavLimitType == TypeOfBehavLimit::Lv2)
        TargetAvatar->ShutDownByBuff(*this);
    else
        TargetAvatar->BanCanMoveByGo(Object());
}

void BehavLimitDebuff::RecoverBehaviour() {
    if (BehavLimitType == TypeOfBehavLimit::Lv2)
        TargetAvatar->RecoverShutDownByBuff(*this);
    else
        TargetAvatar->RecoverCanMoveByGo(Object());
}

void ShutDownBuff::Describe(engine::Fields<ShutDownBuff>& fields) {
    using S = ShutDownBuff;
    fields.Base<BehavLimitDebuff>();
    fields.Add<&S::DurTimeLowerLimForE, &S::DurTimeUpperLimForE, &S::DurTimeLowerLimForP,
               &S::DurTimeUpperLimForP, &S::EffectByShutdownRate>();
}

// The rate is applied before the limits, so they bound the final time. With the default limits, 5
// seconds at rate 0.5 give 2.5 on the player, while at rate 1 they are cut to 3. The base comes
// last so that it starts from the finished duration and level.
void ShutDownBuff::InitBuff(BasicAvatar& target) {
    BehavLimitType = TypeOfBehavLimit::Lv2;
    if (EffectByShutdownRate) DurationTime *= target.CurShutDownTimeRate;
    DurationTime = target.ClassType == TypeOfClass::Player
                       ? WithinLimits(DurationTime, DurTimeLowerLimForP, DurTimeUpperLimForP)
                       : WithinLimits(DurationTime, DurTimeLowerLimForE, DurTimeUpperLimForE);
    BehavLimitDebuff::InitBuff(target);
}

void ShutDownBuff::StartTheBuff() {
    BasicAvatar& target = *TargetAvatar;
    BehavLimitDebuff::StartTheBuff();
    // The trigger runs even when TakesHoldOf has refused the target.
    target.TriggerEnterShutDownPAb();
}

// ---- Extra shields

void AdditShieldBuff::Describe(engine::Fields<AdditShieldBuff>& fields) {
    using S = AdditShieldBuff;
    fields.Base<Buff>();
    fields.Add<&S::DmgCalcType, &S::MaxDmgTaken, &S::EffectByPlayerAdditShieldParam,
               &S::ShieldEffect, &S::m_shouldCostElecOnRecycleShield>();
}

// Duration and shield values are taken whenever they are supplied, without asking
// IfGetPropertyFromOwner.
void AdditShieldBuff::ChangeBuffProperty(const SourceRef& source, const BuffValues& values) {
    Buff::ChangeBuffProperty(source, values);
    DurationTime = values.duration.value_or(DurationTime);
    if (values.shield) {
        DmgCalcType = values.shield->dmgCalcType;
        MaxDmgTaken = values.shield->maxDmgTaken;
    }
    // New values renew the shield completely. The plain capacity is set first because
    // UpdatePlayerShieldData may return early and leave it as it is.
    m_TakenDmg = 0;
    m_CurMaxDmgTaken = MaxDmgTaken;
    UpdatePlayerShieldData();
}

void AdditShieldBuff::UpdatePlayerShieldData() {
    const Player* player = Player::Current();
    if (!EffectByPlayerAdditShieldParam || !player) return;
    const int capacity =
        DmgCalcType == DMG_CALC_TYPE::COUNT
            ? MaxDmgTaken + player->AdditShieldCount()
            : engine::CeilToInt((player->AdditShieldValuePercent() + 1) * float(MaxDmgTaken));
    // Say a shield for 3 hits has taken 2 when the bonus of 1 is lost: the capacity would be 2,
    // but stays 3, and the next hit breaks it. When damage is counted, 50 with a bonus of 0.25
    // gives 62.5, rounded up to 63.
    m_CurMaxDmgTaken = std::max(capacity, m_TakenDmg + 1); // it never breaks without a hit
}

// One that counts damage breaks only with the hit after the one that has used it up.
bool AdditShieldBuff::ShieldTakeDmg(int damage) {
    const bool countsHits = DmgCalcType == DMG_CALC_TYPE::COUNT;
    // With a capacity of 3 hits, the first two hold and the third does not. With 50 points, hits
    // of 30 and 30 both hold, as the total before them is 0 and 30; the next finds 60 and fails.
    const bool holds = m_TakenDmg + (countsHits ? 1 : 0) < m_CurMaxDmgTaken;
    m_TakenDmg += countsHits ? 1 : damage;
    if (!holds) RemoveSelfFromTargetAva();
    return holds;
}

void AdditShieldBuff::StartTheBuff() {
    Buff::StartTheBuff();
    // The effect is optional; without one m_SpawnedShieldEffect stays empty, which the end checks.
    if (!ShieldEffect) return;
    m_SpawnedShieldEffect = &EffectPool().Spawn(*ShieldEffect, Object().Position());
    m_SpawnedShieldEffect->StarttoFollowTrans(Object());
    m_SpawnedShieldEffect->SyncRenderSortWithAnObj(*TargetAvatar);
}

void AdditShieldBuff::EndTheBuffWork(TypeOfEnding endingType) {
    Buff::EndTheBuffWork(endingType);
    if (m_SpawnedShieldEffect) m_SpawnedShieldEffect->TriggerRecycleOutside();
    // The cost does not depend on the kind of ending, and it falls on the current player whoever
    // wore the shield.
    if (Player* player = Player::Current(); player && m_shouldCostElecOnRecycleShield)
        player->CostElectricity(1);
}
