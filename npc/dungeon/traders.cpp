/*
 * Settles the deals of five event-room people, each driven by its dialogue graph. Questions about
 * money or completion go to the Answer handlers, and the deal itself runs in an On handler, which
 * pays, gives and then marks the deal as done where it can be had only once. Most payments here
 * don't check the purse again, so the graph has to ask first. Some deals also switch the room's
 * icon and portal to their completed state.
 */
#include "npc/dungeon/traders.h"

#include "dungeon/under_rooms/under_room.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/drawing/picture.h"
#include "engine/fields.h"
#include "engine/tween/tween.h"
#include "game/flow/loot/loot_manager.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dungeon/deal_steps.h"
#include "ui/screens/acquired_ability_windows.h"

// ---- NPCCannonOperator

void NPCCannonOperator::Describe(engine::Fields<NPCCannonOperator>& fields) {
    using N = NPCCannonOperator;
    fields.Base<BasicNPC>();
    fields.Add<&N::CurrencyType, &N::CannonCost, &N::MainDia, &N::NotEnouguSD, &N::Thanks4Buying,
               &N::BuyingLoop>();
}

void NPCCannonOperator::Listen() {
    On("CheckMoneyToStartCannon", [this] { CheckMoneyToStartCannon(); });
    On("AddRandomBombPAbToPlayer", [this] {
        // There is no flag here, so every event pays and gives once more.
        deal::Pay(CurrencyType, CannonCost);
        DealRoom().AddSpecPAbToPlayer();
    });
}

void NPCCannonOperator::CheckMoneyToStartCannon() {
    // With too little money only the refusal follows; the dialogue graph and the room stay as they
    // were.
    if (!UnderRoom::CheckIfHasEnoughCurrency(CurrencyType, CannonCost))
        return FollowUpWith(NotEnouguSD);

    FollowUpWith(Thanks4Buying);
    // The thanks are for this talk; later ones start from BuyingLoop.
    RelDialogueGraph = BuyingLoop;
    DealRoom().ChangeIconAndPortalToCompleteState();
}

// ---- NPCStrangeMerchant

void NPCStrangeMerchant::RewardData::Describe(engine::Fields<RewardData>& fields) {
    using R = RewardData;
    fields.Add<&R::TriggerChance, &R::MinNum, &R::MaxNum, &R::CurrencyType>();
}

void NPCStrangeMerchant::Describe(engine::Fields<NPCStrangeMerchant>& fields) {
    using N = NPCStrangeMerchant;
    fields.Base<BasicNPC>();
    fields.Add<&N::m_CostType, &N::m_Cost, &N::m_BoxSpawnPos, &N::m_RewardData,
               &N::m_CompleteRollThisTime>();
}

void NPCStrangeMerchant::Listen() {
    Answer("StrangeMerchantCheckCash", [this] {
        const bool canPay = deal::CanPay(m_CostType, m_Cost);
        engine::LogInfo("res : {0}, find equal : {0}", canPay);
        return canPay;
    });
    Answer("StrangeMerchantCheckComplete", [this] {
        engine::LogInfo("complete ? {}", m_CompleteRollThisTime);
        return m_CompleteRollThisTime;
    });
    On("Roll", [this] { Roll(); });
}

// Adds the chances up and takes the first reward whose running sum reaches the draw. With chances
// of 0.5, 0.3 and 0.1, a draw of 0.6 passes 0.5 and stops at 0.8, the second reward. A draw of
// 0.95 gets past the full sum of 0.9 and falls to the last one. The list must not be empty, or at
// throws.
auto NPCStrangeMerchant::RewardFor(float draw) const -> const RewardData& {
    float chances = 0;
    for (const RewardData& reward : m_RewardData)
        if ((chances += reward.TriggerChance) >= draw) return reward;
    return m_RewardData.at(m_RewardData.size() - 1);
}

void NPCStrangeMerchant::Roll() {
    // Set before anything is paid, so a repeated event costs nothing and leaves no second box.
    if (std::exchange(m_CompleteRollThisTime, true)) return;

    deal::Pay(m_CostType, m_Cost);
    const RewardData& reward = RewardFor(engine::Draws().Float(0, 1));
    // The amount is drawn here, when the box is made: with MinNum 10 and MaxNum 20 it is 10 to 19.
    LootManager::LootMngIns().CreateCurrencyLootBox(
        DealRoom(), m_BoxSpawnPos->Position(),
        {engine::Draws().IntBelow(reward.MinNum, reward.MaxNum), reward.CurrencyType});
    DealRoom().ChangeIconAndPortalToCompleteState();
}

// ---- NPCEngineer

void NPCEngineer::Describe(engine::Fields<NPCEngineer>& fields) {
    using N = NPCEngineer;
    fields.Base<BasicNPC>();
    fields.Add<&N::m_OnCompleteDialog, &N::m_OnCompleteDiaIcon, &N::m_CompleteThisTurn>();
}

void NPCEngineer::Listen() {
    Answer("NPCEnignnerCheckIfComplete", [this] { return m_CompleteThisTurn; });
    On("NPCEngineerShowAdvAdjustPanel", [this] {
        auto& offer = Kelvane::Window::Get<AcquiredAbilityChoiceWindow>();
        // Connected before Enter, so that the closing is heard, and for one closing only, so that
        // offers opened later by others don't count as this NPC's.
        offer.OnLeave.ConnectOnce(engine::ListenerOwner::ForThisLife(this), [this] { OnClose(); });
        offer.Enter();
    });
}

void NPCEngineer::OnClose() {
    engine::LogInfo("选择结束");
    // OnClose isn't told what was chosen, so leaving the window completes the deal whatever the
    // player did in it.
    m_CompleteThisTurn = true;
    // Only the speech waits; the flag and the room change at once.
    engine::Tween(this).Wait(0.1f).Then(
        [this] { SpeakUp(m_OnCompleteDialog, m_OnCompleteDiaIcon.Get()); });
    DealRoom().ChangeIconAndPortalToCompleteState();
}

// ---- NPCShieldBlackSmith

void NPCShieldBlackSmith::Describe(engine::Fields<NPCShieldBlackSmith>& fields) {
    using N = NPCShieldBlackSmith;
    fields.Base<BasicNPC>();
    fields.Add<&N::m_currencyType, &N::m_cost, &N::m_maxShieldAddend, &N::m_isTraded>();
}

void NPCShieldBlackSmith::Listen() {
    Answer("NPCShieldBlackSmithCheckCash", [this] { return deal::CanPay(m_currencyType, m_cost); });
    Answer("NPCShieldBlackSmithIsTraded", [this] { return m_isTraded; });
    On("NPCShieldBlackSmithAddShield", [this] {
        deal::Pay(m_currencyType, m_cost);
        // Added to the rate, not multiplied: with the default of 0.25, a rate of 1 becomes 1.25.
        MyPlayer->GlobalMaxShieldVRate += m_maxShieldAddend;
        // Has to follow the change, so that it works with the new rate.
        MyPlayer->EffectOnMaxShieldV();
        m_isTraded = true;
    });
}

// ---- NPCMiko

void NPCMiko::Describe(engine::Fields<NPCMiko>& fields) {
    using N = NPCMiko;
    fields.Base<BasicNPC>();
    fields.Add<&N::m_CostType, &N::m_CostNum, &N::m_GainType, &N::m_GainNum,
               &N::m_CompleteThisTime>();
}

void NPCMiko::Listen() {
    Answer("NPCMikoCheckCost", [this] { return deal::CanPay(m_CostType, m_CostNum); });
    Answer("NPCMikoCheckCompleteThisTime", [this] { return m_CompleteThisTime; });
    // Neither the purse nor the flag is tested here; both questions above must be asked before
    // this event is raised.
    On("NPCMikoGainCurrency", [this] {
        deal::Pay(m_CostType, m_CostNum);
        deal::GainAndShow(m_GainType, m_GainNum);
        m_CompleteThisTime = true;
    });
}
