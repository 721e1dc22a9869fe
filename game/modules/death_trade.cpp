/*
 * Offers abilities of a lost run for keeping and installs the kept ones when a dungeon is entered;
 * a second task bundles this trade with a currency task. Leaving the reward window leads to a
 * random offer, and the pick window gets the task itself as its data. What is kept lives in the
 * task between runs.
 */
#include "game/modules/death_trade.h"

#include "actors/player/ability_component.h"
#include "actors/player/player.h"
#include "engine/fields.h"
#include "foundation/collections/sequences.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/screens/preserve_ability_window.h"
#include "ui/screens/reward_window.h"

namespace ZoDirovu::ModuleStack {

void DeathTradeConfig::Describe(engine::Fields<DeathTradeConfig>& fields) {
    fields.Base<TaskConfig>();
    fields.Add<&DeathTradeConfig::m_preserveAbilityNum, &DeathTradeConfig::m_runCost>();
}

void DeathTradeTask::RunImpl() {
    // A restored task runs before there are any windows, so it waits for this one to show itself.
    KeepWhileRunning(Kelvane::Window::OnLeaveAnyParentWindow.Connect([this](auto& window) {
        if (dynamic_cast<RewardWindow*>(&window))
            window.OnLeave.ConnectOnce(this, [this] { SelectAbilityOnDeath(); });
    }));
    KeepWhileRunning(
        MainLevelScene::OnEnterDungeon.Connect(this, &DeathTradeTask::InstallPreservedIds));
}

void DeathTradeTask::SelectAbilityOnDeath() {
    const auto* run = MainLevelScene::Instance()->CurrentRoundInformation();
    // Without run data, or after a won run, there is no offer and the abilities kept earlier stay.
    if (!run || run->IsClearedGame()) return;
    m_offeredAbilityIds = Kelvane::EnumerableExtensions::PickRandom(
        run->AcquireAbilityIds(), Numbers().PreserveableAbilityNum());
    // This check stands before the clearing below, so a run without abilities doesn't cost the
    // player those kept earlier.
    if (m_offeredAbilityIds.empty()) return;

    // The new offer voids the old choice: unless new ids are set, the next launch installs none.
    m_preserveAbilityIds.clear();
    auto& window = Kelvane::Window::Get<PickPreserveAbilityWindow>();
    window.UpdateViewData(this);
    window.Enter();
}

void DeathTradeTask::InstallPreservedIds() {
    for (uint32_t id : m_preserveAbilityIds) Player::Current()->AbilityComponent().TryInstall(id);
}

void ImmortalizeConfig::Describe(engine::Fields<ImmortalizeConfig>& fields) {
    using C = ImmortalizeConfig;
    fields.Base<TaskConfig>();
    fields.Add<&C::m_deathTradeTaskConfig, &C::m_currencyRecycleTaskConfig>();
}

void ImmortalizeConfig::InitImpl(ModuleNode& owner) {
    m_deathTradeTaskConfig.Init(owner);
    m_currencyRecycleTaskConfig.Init(owner);
}

void ImmortalizeTask::RunImpl() {
    m_deathTradeTask.Run(Numbers().DeathTradeTaskConfig());
    m_currencyRecycleTask.Run(Numbers().CurrencyRecycleTaskConfig());
}

// INodeTask::Cancel clears only this task's own hooks, so both parts must be cancelled here or
// they would go on running.
void ImmortalizeTask::CancelImpl() {
    m_deathTradeTask.Cancel();
    m_currencyRecycleTask.Cancel();
}

} // namespace ZoDirovu::ModuleStack
