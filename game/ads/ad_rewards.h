#pragma once

#include "engine/world.h"
#include "foundation/persistence/persistable.h"

#include <chrono>

namespace ZoDirovu::AdReward {

// Something to get for watching a video, and not again until some time has passed.
class AdReward {
public:
    using Date = std::chrono::local_seconds;

    AdReward(uint32_t id, std::string comment, std::function<void()> provideAction,
             std::chrono::seconds provideCooldown);

    Date LastProvideDate() const { return m_lastProvideDate; }
    bool IsCooldown() const;
    bool operator==(const AdReward& other) const; // in all but the action, which can't be compared

    void Provide(); // nothing during the cooldown
    void SetLastProvideDate(Date date) { m_lastProvideDate = date; }

    uint32_t id;
    std::string comment;
    std::function<void()> provideAction;
    std::chrono::seconds provideCooldown;

private:
    Date m_lastProvideDate = Date::min();
};

// The book of those rewards, whose dates are kept in the archive. It is made when it is first asked
// for, and the game never asks.
class AdRewardManager final : public engine::System,
                              public engine::Identified,
                              public Kelvane::IPersistable {
public:
    explicit AdRewardManager(engine::World& world);
    static AdRewardManager& Instance() { return engine::World::Current().Get<AdRewardManager>(); }

    const std::map<uint32_t, AdReward>& Rewards() const { return m_idToReward; }
    AdReward& Reward(uint32_t id) { return m_idToReward.at(id); }

    std::string Key() const override { return "AdRewardManager"; }
    Kelvane::PersistentData Persist() const override;
    void Restore(const Kelvane::PersistentData& data) override;

private:
    std::map<uint32_t, AdReward> m_idToReward;
};

} // namespace ZoDirovu::AdReward
