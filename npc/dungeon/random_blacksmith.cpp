/*
 * Runs a deal in two parts, in which dialogue events start animation clips and the clips call back
 * to do the work. IntoWork checks price and stock, remembers the kind and plays the first clip,
 * whose moments take the price, raise the smoke, drop the box and let the player interact again.
 * FinalBuild plays the last clip, and StartFinalWork then takes hit points and retires him.
 * m_CurSelectedIndex carries the chosen kind from one part to the other.
 */
#include "npc/dungeon/random_blacksmith.h"

#include "dungeon/under_rooms/under_room.h"
#include "engine/animation/animator.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "equipment/basic_armor.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/loot/loot_manager.h"
#include "npc/dialogue/dialogue_graph.h"
#include "npc/dungeon/deal_steps.h"

static constexpr int k_offer = 0, k_afterForging = 1; // in his DialogGroup

void RandomBlackSmith::Describe(engine::Fields<RandomBlackSmith>& fields) {
    using S = RandomBlackSmith;
    fields.Base<BasicNPC>();
    fields.Add<&S::CostType, &S::Cost, &S::HPCostRate, &S::NormalWorkName, &S::FinalWorkName,
               &S::SmokeEffect, &S::EffectPos, &S::DropPos, &S::MainPartDia, &S::NotEnoughCash,
               &S::m_noneLeft, &S::ReAsk, &S::m_CurSelectedIndex, &S::m_SpawnThisTime,
               &S::m_OnFinalBuild>();
}

void RandomBlackSmith::ActiveNPC() {
    BasicNPC::ActiveNPC();
    // Once an order is taken, the graph set by SpawnSmoke has to stay; going on would put the
    // first offer back.
    if (m_SpawnThisTime) return;
    RelDialogueGraph = MainPartDia;
    m_StartDialogID = k_offer;
}

void RandomBlackSmith::ResetMidway(const ZoDirovu::SaveDataContainer& container) {
    BasicNPC::ResetMidway(container);
    // Derives the flag from the start number, so that a later ActiveNPC keeps the state after
    // forging and does not return to k_offer.
    if (m_StartDialogID == k_afterForging) m_SpawnThisTime = true;
}

// ---- Orders

static std::optional<ZoDirovu::EquipmentType> TypeOf(int kind) {
    using enum ZoDirovu::EquipmentType;
    static constexpr std::array k_kinds{Armor, Core, Engine};
    // The cast makes a negative kind huge, so -1 gives no type, just as 3 does.
    if (size_t(kind) < k_kinds.size()) return k_kinds[size_t(kind)];
    return {};
}

static bool HasAnyLeft(int kind) {
    return !LootManager::LootMngIns().GetDropableEquipmentIds(TypeOf(kind)).empty();
}

void RandomBlackSmith::Listen() {
    OnValues("IntoWork",
             [this](const GraphSpace::EventValues& values) { IntoWork(values.at(0).intValue); });
    AnswerWithOutput("AddTalkCount", [] { return 0; });
    On("FinalBuild", [this] {
        // Asks again about the kind chosen in IntoWork, since its stock may have run out in the
        // meantime.
        if (!HasAnyLeft(m_CurSelectedIndex)) return FollowUpWith(m_noneLeft);
        DealRoom().ChangeIconAndPortalToCompleteState();
        MyAnimator->Play(FinalWorkName);
    });
}

void RandomBlackSmith::IntoWork(int kind) {
    using enum ZoDirovu::CurrencyType;
    // Nothing is taken yet: StartNormalWork does the paying when the clip calls it.
    if ((CostType == DizedevEmblem || CostType == SecrectData) && !deal::CanPay(CostType, Cost))
        return FollowUpWith(NotEnoughCash);
    if (!HasAnyLeft(kind)) return FollowUpWith(m_noneLeft);

    // Set after both refusals, so a refused order leaves him ready to make his offer again.
    m_CurSelectedIndex = kind;
    m_SpawnThisTime = true;
    MyAnimator->Play(NormalWorkName);
    DealRoom().ChangeIconAndPortalToCompleteState();
}

// ---- Work

void RandomBlackSmith::StartNormalWork() {
    deal::Pay(CostType, Cost);
    ToggleInteractPermit(false, Object());
    ToggleOutLine(false);
}

void RandomBlackSmith::NormalWorkComplete() {
    ToggleInteractPermit(true, Object());
    MeetThePlayerAnew();
}

void RandomBlackSmith::SpawnSmoke() {
    static constexpr int k_aboveEverybody = 480;
    EffectPool()
        .Spawn(*SmokeEffect, EffectPos->Position())
        .AssignSpriteRenderSort(k_aboveEverybody);
    // From here on he opens with the follow-up graph, and ResetMidway can tell from the number
    // that the forging was done.
    RelDialogueGraph = ReAsk;
    m_StartDialogID = k_afterForging;
}

void RandomBlackSmith::SpawnLoot() {
    // Uses the kind kept by IntoWork, as the clip passes no value of its own.
    LootManager::LootMngIns().CreateGearLootBox(DealRoom(), DropPos->Position(),
                                                TypeOf(m_CurSelectedIndex));
}

void RandomBlackSmith::StartFinalWork() {
    // Reads the old flag and sets it in one step, so a repeated call cannot hurt the player twice.
    if (std::exchange(m_OnFinalBuild, true)) return;

    const BasicArmor& armor = *MyPlayer->ArmorMode();
    // The fraction is cut off: a rate of 0.5 with maxima of 100 and 25 takes 62.
    MyPlayer->DirectHurt(int(HPCostRate * float(armor.CurMaxStructV() + armor.CurMaxShieldV())));
    Retire();
}

// ---- His relay

void RandomBlackSmithAnimEvent::Describe(engine::Fields<RandomBlackSmithAnimEvent>& fields) {
    using E = RandomBlackSmithAnimEvent;
    fields.Base<GenEventRoomNPCAnimEvent>();
    fields.Add<&E::RelBlackSmith>();
    // These are handed on through Tell, which does nothing while RelBlackSmith is not set.
    fields.Event<&E::StartNormalWork, &E::SpawnSmoke, &E::SpawnLoot, &E::NormalWorkComplete,
                 &E::StartFinalWork, &E::SpawnFinalSmoke, &E::FinalWorkComplete>();
}
