#pragma once

#include "game/missions/mission_data.h"

class Enemy;
namespace ZoDirovu::Data {
class ILevelEnhancement;
}

namespace ZoDirovu::Mission {

enum class MissionState { Idle, Active, Abort, Complete };

// A small goal with a reward. It does whatever it is told: what may follow what is for its slot to
// mind. One that was paid stays Complete.
class MissionBase : public engine::Component {
public:
    engine::Signal<uint32_t> OnComplete; // with its id

    std::string MissionName, MissionDesc;
    uint32_t MissionID = 0;
    MissionType Type{};
    int RewardAmount = 0;
    CurrencyType RewardType{};
    bool IsProvidedReward = false;

    MissionState CurrentState() const { return m_state; }
    bool OwesReward() const { return m_state == MissionState::Complete && !IsProvidedReward; }

    virtual void Initialize(const Mission& data);
    void Active();
    void Complete();
    void Abort();
    void ProvideReward();
    void Destroy();

    void OnSpawned(engine::Pool& pool) override;

protected:
    virtual void HandleOnActiveAsync() {}
    virtual void HandleOnComplete() { OnComplete.Raise(MissionID); }
    void HandleOnAbort() { ElimateEffects(); }
    virtual void ElimateEffects() = 0; // does no harm a second time

private:
    MissionState m_state = MissionState::Idle;
};

} // namespace ZoDirovu::Mission

using ZoDirovu::Mission::MissionBase;
using ZoDirovu::Mission::MissionState;

// Kill so many enemies of one kind.
class HuntMission final : public MissionBase {
public:
    int TargetID() const { return m_targetID; }
    int TargetNumber() const { return m_targetNumber; }
    int KillCount() const { return m_killCount; }
    std::string Tally() const; // "0 / 1"

    void Initialize(const ZoDirovu::Mission::Mission& data) override;
    void SetKillCount(int count) { m_killCount = count; }

protected:
    void HandleOnActiveAsync() override;
    void HandleOnComplete() override;
    void ElimateEffects() override { m_counting = {}; }

private:
    void HandleOnEnemyBeKilled(Enemy& enemy);

    int m_targetID = 0;
    int m_targetNumber = 0;
    int m_killCount = 0;
    engine::ScopedConnection m_counting;
};

// Defeat the last boss, while an enhancement makes the enemies stronger until the reward is paid.
class EnhancedLevelMission final : public MissionBase {
public:
    void Initialize(const ZoDirovu::Mission::Mission& data) override;

protected:
    void HandleOnActiveAsync() override;
    void ElimateEffects() override;

private:
    static engine::Task<> ApplyEnhancement(engine::Ref<EnhancedLevelMission> self);

    uint32_t m_levelEnhancementID = 0;
    engine::Ref<ZoDirovu::Data::ILevelEnhancement> m_levelEnhancement;
    engine::ScopedConnection m_waitingForVictory; // for as long as the mission is in force
};
