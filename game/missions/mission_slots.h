#pragma once

#include "data/framework/localized.h"
#include "foundation/persistence/persistable.h"
#include "game/missions/missions.h"

namespace engine {
class Button;
class Group;
class Image;
class Label;
} // namespace engine

// A place in the mission centre that always offers the same mission, anew in each period. It renews
// it while it is looked at, but never before a reward that is due was collected.
class MissionSlot : public engine::Component, public Kelvane::IPersistable {
public:
    struct SaveData {
        static constexpr int k_noHunt = -1;

        bool isProvidedReward = false;
        MissionState state = MissionState::Idle;
        int killCount = k_noHunt;
        int64_t nextRefreshDate = 0;

        static void Describe(engine::Fields<SaveData>& fields);
    };

    static void Describe(engine::Fields<MissionSlot>& fields);

    MissionBase* Mission() const { return m_mission.Get(); } // absent before the first refresh

    virtual void Refresh();
    void TakeMission();
    void AbortMission();
    void ProvideReward();
    void RenewIfPaid(); // and its period is over

    std::string Key() const override { return "MissionSlot" + Object().Name(); }
    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override;

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

protected:
    virtual void HandleOnClickBtn();
    virtual void Reset();

    engine::Ref<engine::Button> m_btn;

private:
    MissionBase& GenerateMission(uint32_t id);
    void Renew();
    void HandleOnMissionComplete(uint32_t id);
    void ToggleMissionStatusIcon(bool isOn);
    void ResetNextRefreshDate();
    bool IsPeriodOver() const;
    void ShowCountdown();

    int64_t BeginDate = 0; // local time from which the periods count
    uint32_t m_hackMissionId = 0;
    engine::Ref<engine::Image> m_statusIcon;
    engine::Ref<engine::Group> m_rewardGroup;
    engine::Ref<engine::Label> m_rewardAmount;
    engine::Ref<engine::Label> m_remainingTime;
    int m_refreshPeriod = 0; // days; 0 is never

    engine::Ref<MissionBase> m_mission;
    int64_t m_nextRefreshDate = 0;
};

// Its mission runs without being asked for; the button only collects the reward.
class HuntMissionSlot final : public MissionSlot {
public:
    static void Describe(engine::Fields<HuntMissionSlot>& fields);

    void Refresh() override;

private:
    engine::Ref<engine::Label> m_killCount;
};

// One button accepts its mission, gives it up or collects the reward.
class ChallengeMissionSlot final : public MissionSlot {
public:
    static void Describe(engine::Fields<ChallengeMissionSlot>& fields);

    void Refresh() override;
    void OnCreate() override;

protected:
    void HandleOnClickBtn() override;

private:
    static engine::Task<> LoadVocabulary(engine::Ref<ChallengeMissionSlot> self);
    std::string_view ButtonEntry() const; // empty when there is nothing left to do

    engine::Ref<engine::Image> m_activingFrameImg;
    engine::Ref<engine::SceneObject> m_wayOut; // a plainer look of its button, for giving up
    Kelvane::Data::StringTableLoader m_stringTableLoader;
};
