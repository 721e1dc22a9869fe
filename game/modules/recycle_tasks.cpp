/*
 * Hands something from a lost run on to later ones: emblems, equipment in boxes and secret data.
 * Each task connects a hook in RunImpl and does its work when a launch raises the signal, reading
 * its level at that moment. Boxes take the longest path: DropBoxes asks the configuration for a
 * rule, and the loot manager receives that rule together with a function that finds places.
 */
#include "game/modules/recycle_tasks.h"

#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "dungeon/dungeon_room.h"
#include "engine/fields.h"
#include "foundation/collections/sequences.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/level/round_recorder.h"
#include "game/flow/loot/loot_manager.h"

namespace ZoDirovu::ModuleStack {

using Kelvane::EnumerableExtensions::PickRandom;

// ---- Emblems

void ProvideDizedevEmblemWhenDiedTaskConfig::Describe(
    engine::Fields<ProvideDizedevEmblemWhenDiedTaskConfig>& fields) {
    fields.Base<TaskConfig>();
    fields.Add<&ProvideDizedevEmblemWhenDiedTaskConfig::m_provideNum>();
}

void BadgeRecycleTask::RunImpl() {
    KeepWhileRunning(MainLevelScene::OnEnteredDungeon.Connect([this] {
        // Added to the record of the run that has just begun, with the level held at that time;
        // one bought later counts from the next launch.
        MainLevelScene::Instance()->CurrentRoundInformation()->AddExtraHammonReward(
            Numbers().GetProvideNum(Level()));
    }));
}

// ---- Equipment

void DroppingEquipmentRule::Describe(engine::Fields<DroppingEquipmentRule>& fields) {
    using R = DroppingEquipmentRule;
    fields.Add<&R::m_limitedDroppingNum, &R::m_dropEquipmentTypes>();
    fields.Add<&R::m_droppableQualityToChance>();
}

EquipmentQuality DroppingEquipmentRule::DrawQuality() const {
    // Each quality gets a fresh draw, and the first to win ends the search, so order matters. With
    // two qualities at 0.5 each, the first comes in 1/2 of the cases, the second in 1/4, and
    // General in the remaining 1/4.
    for (const auto& [quality, chance] : m_droppableQualityToChance)
        if (chance > engine::Draws().Float(0, 1)) return quality;
    return EquipmentQuality::General;
}

std::vector<uint32_t> DroppingEquipmentRule::GetAllowDropped(std::span<const uint32_t> source) {
    using Data::EquipmentData;
    std::vector<uint32_t> dropped;
    // The number is a limit, not a promise. A round whose quality and type match nothing that is
    // left adds no piece and isn't repeated.
    for (int i = 0; i < m_limitedDroppingNum; i++) {
        const EquipmentQuality quality = DrawQuality();
        const EquipmentType type = PickRandom(m_dropEquipmentTypes);
        std::vector<uint32_t> candidates;
        for (uint32_t id : source)
            if (EquipmentData::GetQuality(id) == quality &&
                EquipmentData::GetEquipmentType(id) == type && !std::ranges::count(dropped, id))
                candidates.push_back(id);
        if (!candidates.empty()) dropped.push_back(PickRandom(candidates));
    }
    return dropped;
}

void DroppingEquipmentWhenDiedTaskConfig::Describe(
    engine::Fields<DroppingEquipmentWhenDiedTaskConfig>& fields) {
    fields.Base<TaskConfig>();
    fields.Add<&DroppingEquipmentWhenDiedTaskConfig::m_levelToDroppingRule>();
}

std::optional<DroppingEquipmentRule>
DroppingEquipmentWhenDiedTaskConfig::RequestDroppingRule(int level) const {
    // Without a counted death there is no rule and so no box, whatever the level.
    if (ConsecutiveDeathNum() == 0) return {};
    return m_levelToDroppingRule.At(level);
}

void DroppingEquipmentWhenDiedTask::RunImpl() {
    KeepWhileRunning(
        MainLevelScene::OnEnteredDungeon.Connect(this, &DroppingEquipmentWhenDiedTask::DropBoxes));
}

// Some steps away from the player, and clear of the boxes before it.
static engine::Vec3 PlaceForABox(const DungeonRoom& room) {
    static constexpr float k_droppingOffsetBase = 8, k_droppingOffsetRandRange = 8;
    static constexpr float k_fromObstacles = 2, k_fromBoxes = 1, k_stepAside = 3;
    static constexpr int k_tries = 50;

    // Normalizing leaves just the direction of the draw, so the search starts 8 away from the
    // player.
    const engine::Vec3 way(Normalized(engine::Draws().InUnitDisc()) * k_droppingOffsetBase);
    engine::Vec3 place = room.RandomGetRoomGroundPos(Player::Current()->Position() + way,
                                                     k_droppingOffsetRandRange, k_fromObstacles);
    // In a small room that search may give up, beyond the wall.
    if (!room.IsOnRoomGround(place)) place = LootManager::SearchLootDropPosition(room);
    // Last, because it starts from a place that is already on the ground and steps aside from
    // there.
    return room.SearchClearAreaPosition(k_tries, place, k_stepAside, k_fromBoxes);
}

void DroppingEquipmentWhenDiedTask::DropBoxes() {
    DungeonRoom* room = Player::Current()->RelativeDungRoom();
    // The player may have turned back since the launch.
    if (!room || MainLevelScene::Instance()->GamePart() != PartOfGame::InDungeon) return;
    // The place is handed over as a function, so it is worked out within the call and not once
    // beforehand for all the boxes. The function refers to the local room and mustn't be kept
    // after the call.
    if (auto rule = Numbers().RequestDroppingRule(Level()))
        LootManager::LootMngIns().CreateGearLootBox(
            *room, [&] { return PlaceForABox(*room); }, *rule);
}

// ---- Secret data

void RetainCurrencyConfig::Describe(engine::Fields<RetainCurrencyConfig>& fields) {
    fields.Base<TaskConfig>();
    fields.Add<&RetainCurrencyConfig::m_rate, &RetainCurrencyConfig::m_retainType>();
}

void RetainCurrencyProportionallyAfterDiedTask::RunImpl() {
    KeepWhileRunning(MainLevelScene::OnEnterDungeon.Connect([this] { GiveBack(); }));
}

void RetainCurrencyProportionallyAfterDiedTask::GiveBack() {
    const auto& runs = MainLevelScene::Instance()->RoundRecorders();
    // The last record belongs to the run now starting and the one before it to the run that ended,
    // so the first launch has nothing to give back.
    if (runs.size() < 2) return;
    // A record without a final number gives nothing. Otherwise the share grows with the level and
    // loses its fraction: 99 left at a rate of 0.15 and level 3 make 44.55, and 44 are given.
    if (const auto left = (*std::next(runs.rbegin()))->FinalSectDataNum())
        CurrencyManager::AddCurrency(
            Numbers().RetainType(),
            engine::TruncateToInt(float(*left) * Numbers().RetainRate() * float(Level())));
}

} // namespace ZoDirovu::ModuleStack
