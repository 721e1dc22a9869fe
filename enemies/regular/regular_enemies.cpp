/*
 * Keeps one state for each of these enemies and changes it when a shield breaks or returns, when
 * enough damage lands, or when a state number is handed in. The overrides run the base version
 * first, so the state is set on top of what Enemy has already done. A change that calls for new
 * behaviour ends with RestartMyBT. The state also picks the rigidity and death animations where an
 * enemy has two bodies or two ways to fight.
 */
#include "enemies/regular/regular_enemies.h"

#include "actions/combat/health_actions.h"
#include "engine/fields.h"

// States count from 1; a number beyond the last one is ignored.
template <class State> static void SetByIndex(State& state, int index, State last) {
    // Zero and negative numbers are ignored too, so the state can't leave its enum. With a last
    // state of 2, the numbers 1 and 2 are taken, while 0 and 3 change nothing.
    if (index >= 1 && index <= int(last)) state = State(index);
}

// ---- IronBall

void IronBall::InitEnemyData() {
    Enemy::InitEnemyData();
    m_LoopPer = State::Normal;
}

void IronBall::ChangeCurSpecStateByIndex(int index) {
    SetByIndex(m_LoopPer, index, State::ShieldBroken);
}

void IronBall::OnShieldTotallyBroken() {
    Enemy::OnShieldTotallyBroken();
    // The state has to be set before the restart, so that the tree already finds ShieldBroken when
    // it chooses again.
    m_LoopPer = State::ShieldBroken;
    RestartMyBT();
}

void IronBall::OnGetShieldVFromZero() {
    Enemy::OnGetShieldVFromZero();
    m_LoopPer = State::Normal;
    RestartMyBT();
}

// ---- MedicalRob01

void MedicalRob01::OnSpawned(engine::Pool& pool) {
    Enemy::OnSpawned(pool);
    // A pooled robot may have gone out of use while OutOfPower, so each spawn makes it Ready
    // again.
    MedicalPowerState = State::Ready;
}

// ---- TheLittleOne

void TheLittleOne::Describe(engine::Fields<TheLittleOne>& fields) {
    using E = TheLittleOne;
    fields.Base<Enemy>();
    fields.Add<&E::BigGuyRigiAnimName, &E::LittleGuyRigiAnimName, &E::BigGuyDeathAnimName,
               &E::LittleGuyDeathAnimName, &E::SelfArmsHealAct, &E::HealOriRate,
               &E::HealRateReduceValue, &E::MinHealRate, &E::MaxFallCount>();
}

void TheLittleOne::InitEnemyData() {
    Enemy::InitEnemyData();
    TLOState = State::BigGuy;
    CurArmsSelfCount = 0;
    SetHealRate(HealOriRate);
    ChangeBodyIdleAnimSName("Idle_Big");
}

void TheLittleOne::ChangeCurSpecStateByIndex(int index) {
    SetByIndex(TLOState, index, State::LittleGuy);
}

void TheLittleOne::OnShieldTotallyBroken() {
    Enemy::OnShieldTotallyBroken();
    // This is only the passage between the two bodies. LittleGuy is reached later through
    // ChangeCurSpecStateByIndex(3).
    TLOState = State::DuringBigToLittle;
    RestartMyBT();
}

void TheLittleOne::ReduceHealRateAfterArms() {
    if (CurArmsSelfCount >= MaxFallCount) return;

    CurArmsSelfCount++;
    // With the default values the first call gives 0.8 - 0.3 = 0.5. The second would give 0.2 and
    // is raised to MinHealRate, 0.25.
    SetHealRate(std::max(HealOriRate - HealRateReduceValue * float(CurArmsSelfCount), MinHealRate));
}

void TheLittleOne::SetHealRate(float rate) {
    // The rate lives in the action itself, so InitEnemyData has to write HealOriRate back to undo
    // earlier cuts.
    if (SelfArmsHealAct) SelfArmsHealAct->ShieldHealRate = rate;
}

void TheLittleOne::PlayRigidityAnim() {
    // DuringBigToLittle already counts as the little one. The name must be chosen before the base
    // plays it.
    RigidityAnimStateName = TLOState == State::BigGuy ? BigGuyRigiAnimName : LittleGuyRigiAnimName;
    Enemy::PlayRigidityAnim();
}

void TheLittleOne::PlayDeathAnim() {
    PlayBodyTargetAnimState(TLOState == State::BigGuy ? BigGuyDeathAnimName
                                                      : LittleGuyDeathAnimName);
}

// ---- FireDog

void FireDog::Describe(engine::Fields<FireDog>& fields) {
    fields.Base<Enemy>();
    fields.Add<&FireDog::IntoSuicideHPRate, &FireDog::m_AnimName_NoramlRig,
               &FireDog::m_AnimName_SuicideRig>();
}

void FireDog::InitEnemyData() {
    Enemy::InitEnemyData();
    m_DogState = State::RANGE_TYPE;
    RecoverBodyIdleSNameToOrigin();
}

void FireDog::ChangeCurSpecStateByIndex(int index) {
    SetByIndex(m_DogState, index, State::IN_CHANGINIG);
}

void FireDog::Hurt(const SourceRef& source, const HitInfo& hit) {
    Enemy::Hurt(source, hit);
    // The base has taken the damage by now. The state check lets the change happen once, and later
    // hits don't restart it.
    if (IsDead() || m_DogState != State::RANGE_TYPE) return;

    // Shield and structure count together. Of 20 + 40 points, 31 left give 0.517 and change
    // nothing, while 30 left give exactly 0.5 and start the change.
    const float left =
        float(ShieldValue() + StructValue()) / float(MaxShieldValue + MaxStructValue);
    if (left > IntoSuicideHPRate) return;

    m_DogState = State::IN_CHANGINIG;
    RestartMyBT();
}

void FireDog::PlayRigidityAnim() {
    RigidityAnimStateName =
        m_DogState == State::RANGE_TYPE ? m_AnimName_NoramlRig : m_AnimName_SuicideRig;
    Enemy::PlayRigidityAnim();
}
