/*
 * Carries out the missions themselves. The base class sets the state first and then calls the hook
 * for the kind of mission: a hunt counts kills through a signal, while the challenge puts an
 * enhancement on and waits for the last boss. Completion goes out as a signal to the slot.
 * Payment, abort and destruction all call ElimateEffects, which drops the connection and, for the
 * challenge, the enhancement.
 */
#include "game/missions/missions.h"

#include "actors/player/player.h"
#include "data/tables/level_enhancement_data.h"
#include "enemies/enemy.h"
#include "engine/base/log.h"
#include "game/audio/audio_manager.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"

using ZoDirovu::Data::LevelEnhancementData;

void MissionBase::Initialize(const Mission& data) {
    MissionID = data.MissionID;
    Type = data.MissionType;
    RewardAmount = data.RewardAmount;
    RewardType = data.RewardType;
    IsProvidedReward = false;
    m_state = MissionState::Idle;
    Object().SetName(fmt::format("{0}_{1}", MissionID, MissionName));
}

void MissionBase::Active() {
    m_state = MissionState::Active;
    HandleOnActiveAsync();
}

void MissionBase::Complete() {
    // Set before the signal goes out, since the slot refreshes in answer and reads from the state
    // whether a reward is due.
    m_state = MissionState::Complete;
    HandleOnComplete();
}

void MissionBase::Abort() {
    m_state = MissionState::Abort;
    HandleOnAbort();
}

void MissionBase::ProvideReward() {
    // Pays on every call, so the caller has to check IsProvidedReward first. It also needs a
    // current player, whose position goes to the sound.
    IsProvidedReward = true;
    CurrencyManager::AddCurrency(RewardType, RewardAmount);
    AudioManager::Instance()->PlayGetCurrencySE(RewardType, Player::Current()->Position());
    ElimateEffects();
}

void MissionBase::Destroy() {
    ElimateEffects();
    Object().Destroy();
}

void MissionBase::OnSpawned(engine::Pool&) {
    engine::LogInfo("{}::OnSpawned -- Spawned new mission", Object().Name());
}

// ---- Hunts

void HuntMission::Initialize(const ZoDirovu::Mission::Mission& data) {
    MissionBase::Initialize(data);
    m_targetID = data.TargetID;
    m_targetNumber = data.TargetNumber;
    m_killCount = 0;
}

std::string HuntMission::Tally() const {
    return fmt::format("{0} / {1}", m_killCount, m_targetNumber);
}

void HuntMission::HandleOnActiveAsync() {
    m_counting = Enemy::OnBeKilled.Connect(this, &HuntMission::HandleOnEnemyBeKilled);
}

void HuntMission::HandleOnEnemyBeKilled(Enemy& enemy) {
    // The count is not touched for other enemies, as the second half is not evaluated for them.
    // With a target of 1, the first kill takes it from 0 to 1 and completes the hunt.
    if (enemy.EnemyId == uint32_t(m_targetID) && ++m_killCount == m_targetNumber) Complete();
}

// The counting also ends when the archive restores it as complete.
void HuntMission::HandleOnComplete() {
    m_counting = {};
    MissionBase::HandleOnComplete();
}

// ---- The challenge

void EnhancedLevelMission::Initialize(const ZoDirovu::Mission::Mission& data) {
    MissionBase::Initialize(data);
    m_levelEnhancementID = data.LevelEnhancementID;
}

void EnhancedLevelMission::HandleOnActiveAsync() {
    // Connected before the enhancement is asked for, because ApplyEnhancement reads this
    // connection as the sign that the mission is still in force.
    m_waitingForVictory = MainLevelScene::OnFinalBossDefeated.Connect(this, [this] { Complete(); });
    ApplyEnhancement(this);
}

engine::Task<> EnhancedLevelMission::ApplyEnhancement(engine::Ref<EnhancedLevelMission> self) {
    auto* enhancement = co_await LevelEnhancementData::Instance().Apply(self->m_levelEnhancementID);
    // During the wait the mission may have been destroyed, ended or given an enhancement by
    // another call; in each case the one that has just come is taken off again.
    const bool isStillWanted =
        self && self->m_waitingForVictory.IsConnected() && !self->m_levelEnhancement;
    if (isStillWanted)
        self->m_levelEnhancement = enhancement;
    else
        LevelEnhancementData::Instance().Unapply(*enhancement);
}

void EnhancedLevelMission::ElimateEffects() {
    m_waitingForVictory = {};
    // Emptying the reference keeps a second call, as when Destroy follows Abort, from taking the
    // enhancement off twice.
    if (const auto enhancement = std::exchange(m_levelEnhancement, nullptr))
        LevelEnhancementData::Instance().Unapply(*enhancement);
}
