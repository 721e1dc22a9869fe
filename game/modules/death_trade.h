#pragma once

#include "game/modules/recycle_tasks.h"

namespace ZoDirovu::ModuleStack {

class DeathTradeConfig final : public TaskConfig {
public:
    static void Describe(engine::Fields<DeathTradeConfig>& fields);

    int PreserveableAbilityNum() const { return m_preserveAbilityNum; }
    Price RunCost() const { return m_runCost; } // negative; once, for any number of abilities

private:
    int m_preserveAbilityNum = 1;
    Price m_runCost{CurrencyType::DizedevEmblem, 0};
};

// After a lost run it offers some of the abilities that were found in it. Those that the player
// pays for are installed at every launch, until the next offer.
class DeathTradeTask final : public NodeTask<DeathTradeConfig> {
public:
    const std::vector<uint32_t>& OfferedAbilityIds() const { return m_offeredAbilityIds; }
    const std::vector<uint32_t>& PreserveAbilityIds() const { return m_preserveAbilityIds; }
    void SetPreserveAbilityIds(std::vector<uint32_t> ids) { m_preserveAbilityIds = std::move(ids); }

private:
    void RunImpl() override;
    void SelectAbilityOnDeath();
    void InstallPreservedIds();

    std::vector<uint32_t> m_offeredAbilityIds, m_preserveAbilityIds;
};

// Its two parts stay at their initial levels, whatever its own is.
class ImmortalizeConfig final : public TaskConfig {
public:
    static void Describe(engine::Fields<ImmortalizeConfig>& fields);

    DeathTradeConfig& DeathTradeTaskConfig() { return m_deathTradeTaskConfig; }
    RetainCurrencyConfig& CurrencyRecycleTaskConfig() { return m_currencyRecycleTaskConfig; }

private:
    void InitImpl(ModuleNode& owner) override;

    DeathTradeConfig m_deathTradeTaskConfig;
    RetainCurrencyConfig m_currencyRecycleTaskConfig;
};

// A death trade and a share of secret data in one node.
class ImmortalizeTask final : public NodeTask<ImmortalizeConfig> {
    void RunImpl() override;
    void CancelImpl() override;

    DeathTradeTask m_deathTradeTask;
    RetainCurrencyProportionallyAfterDiedTask m_currencyRecycleTask;
};

} // namespace ZoDirovu::ModuleStack
