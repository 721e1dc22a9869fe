/*
 * Gives rewards that each have their own cooldown, and keeps the dates on which they were last
 * given in the persistent save. The manager fills its book first, then registers with the storage
 * and takes over the stored dates, if there are any.
 */
#include "game/ads/ad_rewards.h"

#include "engine/fields.h"
#include "foundation/persistence/archive.h"
#include "game/flow/currency/currency_manager.h"

namespace ZoDirovu::AdReward {

using std::chrono::seconds;
using StoredDates = std::map<uint32_t, int64_t>; // local time, by the id of the reward

static AdReward::Date LocalNow() { return AdReward::Date(seconds(engine::LocalTime())); }

AdReward::AdReward(uint32_t id, std::string comment, std::function<void()> provideAction,
                   seconds provideCooldown)
    : id(id), comment(std::move(comment)), provideAction(std::move(provideAction)),
      provideCooldown(provideCooldown) {}

// Not now minus the last date, which overflows while that is Date::min().
bool AdReward::IsCooldown() const { return LocalNow() - provideCooldown < m_lastProvideDate; }

bool AdReward::operator==(const AdReward& other) const {
    return id == other.id && comment == other.comment && provideCooldown == other.provideCooldown &&
           m_lastProvideDate == other.m_lastProvideDate;
}

// The date is set after the action, so an action that throws starts no cooldown. With a cooldown
// of one day, the reward can be had again exactly 24 hours later.
void AdReward::Provide() {
    if (IsCooldown()) return;
    provideAction();
    m_lastProvideDate = LocalNow();
}

AdRewardManager::AdRewardManager(engine::World& world) {
    const auto addDaily = [this](uint32_t id, const char* comment, Price gift) {
        const auto give = [gift] { CurrencyManager::AddCurrency(gift); };
        m_idToReward.try_emplace(id, id, comment, give, std::chrono::days(1));
    };
    // The ids are the keys of the stored dates, so a reward with a changed id loses its cooldown
    // or takes over another's.
    addDaily(0, "提供10红币", {CurrencyType::DizedevEmblem, 10});
    addDaily(1, "提供10钻石", {CurrencyType::DIAMOND, 10});

    // Has to follow the rewards above, because Restore() skips ids that are not in the book.
    auto& storage = world.Get<SaveManager>().PersistentSave();
    storage.RegisterService(*this);
    if (storage.HasEntry(Key())) storage.Dispatch(*this);
}

Kelvane::PersistentData AdRewardManager::Persist() const {
    StoredDates dates;
    // A reward not yet given is stored with Date::min() and comes back just as available.
    for (const auto& [id, reward] : m_idToReward)
        dates[id] = reward.LastProvideDate().time_since_epoch().count();
    return Kelvane::PersistentData(dates);
}

void AdRewardManager::Restore(const Kelvane::PersistentData& data) {
    for (const auto& [id, date] : data.Unbox<StoredDates>())
        if (m_idToReward.contains(id)) Reward(id).SetLastProvideDate(AdReward::Date(seconds(date)));
}

} // namespace ZoDirovu::AdReward
