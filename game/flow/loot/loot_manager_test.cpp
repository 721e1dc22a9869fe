/*
 * Checks the loot rules through LootManager's own calls: the kill bonus as plain arithmetic, then,
 * with a mecha and a room, the drop chance, the stock of equipment, the places of boxes and the
 * mix in random boxes. Tests that depend on draws repeat them many times and allow a margin around
 * the expected number. Boxes are recycled within the loops so that they don't pile up.
 */
#include "game/flow/loot/loot_manager.h"

#include "data/tables/equipment_data.h"
#include "world/interactive/loot_boxes.h"
#include "world/testing/usable_test.h"

#include <gmock/gmock.h>

namespace {

using ZoDirovu::CurrencyType;
using ZoDirovu::EquipmentType;
using ZoDirovu::Data::EquipmentData;

// Covers the cap and its rounding: a base of 15 allows 4.5, which must become 4, while 25 allows
// 7.5, which must become 8. For 29, nine elites would add 27 but are held to 8.7, rounded to 9.
TEST(LootMoney, KillsAddAtMostThreeTenths) {
    const struct {
        int base, normal, elite, amount;
    } cases[] = {{20, 0, 0, 20},  {20, 2, 1, 25},  {20, 1, 2, 26},
                 {15, 40, 0, 19}, {25, 40, 0, 33}, {29, 0, 9, 38}};
    for (auto [base, normal, elite, amount] : cases)
        EXPECT_EQ(LootManager::WithKillBonus(base, normal, elite), amount) << base;
}

struct Loot : UsableTest {
    LootManager& loot = LootManager::LootMngIns();
};

TEST_F(Loot, TheChanceGrowsWithEachRoomThatDroppedNothing) {
    const float chances[] = {0.25f, 0.43f, 0.61f, 0.79f, 0.97f, 1.15f};
    size_t dry = 0;
    int atOnce = 0, drops = 0;
    while (drops < 400) {
        // Mirrors the manager's count of empty rooms. At 1.15 a drop is certain, so dry can't go
        // past the last entry.
        ASSERT_LT(dry, std::size(chances));
        ASSERT_NEAR(loot.CurDropRate(), chances[dry], 1e-5);
        const bool hasDropped = loot.TryCreateGearLootBox(Room(), {});
        drops += hasDropped;
        atOnce += hasDropped && dry == 0;
        dry = hasDropped ? 0 : dry + 1;
        loot.RecycleAllLootBox();
    }
    // Each of the 400 drops ends a streak that began at a chance of 0.25, so about 100 should come
    // in the first room.
    EXPECT_NEAR(atOnce, 100, 30);
}

TEST_F(Loot, NoPieceDropsTwiceInARunUnlessItIsReturned) {
    const uint32_t owned = loot.GetDropableEquipmentIds().front();
    // Puts the piece into the inventory, which must keep it out of the draws just as a drop would.
    mecha.PickEquipment(owned);
    const auto engine = loot.RequestGearLoot(EquipmentType::Engine);
    ASSERT_TRUE(engine);
    EXPECT_EQ(EquipmentData::GetEquipmentType(engine->GearId), EquipmentType::Engine);

    std::set dropped{owned, engine->GearId};
    // Runs until the stock is empty, so the gear box created next has to fall back to 2
    // SecrectData.
    while (const auto piece = loot.RequestGearLoot()) {
        ASSERT_TRUE(dropped.insert(piece->GearId).second);
        EXPECT_FALSE(EquipmentData::IsInitialEquipment(piece->GearId));
        EXPECT_FALSE(EquipmentData::Instance().Fixed().At(piece->GearId)->needUnlock);
    }
    EXPECT_EQ(loot.CreateGearLootBox(Room(), {}).LootData(),
              LootData(CurrencyLootData{2, CurrencyType::SecrectData}));

    loot.ReturnGearLoot(engine->GearId);
    EXPECT_THAT(loot.GetDropableEquipmentIds(), testing::ElementsAre(engine->GearId));
    MainLevelScene::OnEnterBornPlace.Raise();
    // The way home clears the dropped ids but not the inventory, so the owned piece is the one
    // still missing.
    EXPECT_EQ(loot.GetDropableEquipmentIds().size(), dropped.size() - 1);
}

TEST_F(Loot, BoxesLandClearOfWhatIsUsedAndOfEachOther) {
    const auto liesWithin = [](engine::Vec3 offset, engine::Vec2 half) {
        return std::abs(offset.x) < half.x && std::abs(offset.y) < half.y;
    };
    const engine::Vec3 place = mecha.Position();
    const std::pair<const char*, engine::Vec2> used[] = {{"TransportMachine", {2.8f, 2.1f}},
                                                         {"UnderRoomPortal", {1.6f, 1.3f}}};
    for (const auto& [key, half] : used) {
        auto& thing = Put<InteractiveObj>(key, place);
        thing.MainTrigger->SetEnabled(false); // as long as the room is fought for
        for (int i = 0; i < 200; i++) {
            const engine::Vec3 first = LootManager::SearchLootDropPosition(Room());
            loot.CreateCurrencyLootBox(Room(), first);
            const engine::Vec3 second = LootManager::SearchLootDropPosition(Room());
            ASSERT_FALSE(liesWithin(first - place, half)) << "the feet would touch both " << key;
            ASSERT_FALSE(liesWithin(second - first, {1.6f, 1.3f})) << "one would hide the other";
            loot.RecycleAllLootBox();
        }
        // Switched off so that the next thing is tried alone at the same place.
        thing.Object().SetActive(false);
    }
}

TEST_F(Loot, RandomBoxesHoldEquipmentDataAndEmblemsAsThreeToFourToThree) {
    int gear = 0, data = 0, emblems = 0;
    for (int i = 0; i < 600; i++) {
        const LootData held = LootManager::CreateRandomLootBox(Room(), {}).LootData();
        loot.RecycleAllLootBox();
        if (const auto* piece = std::get_if<EquipmentLootData>(&held)) {
            gear++;
            // Put back so that the stock doesn't run out over 600 boxes and shift the shares
            // towards money.
            loot.ReturnGearLoot(piece->GearId);
        } else if (const auto [number, type] = std::get<CurrencyLootData>(held);
                   type == CurrencyType::SecrectData)
            data += number >= 80 && number <= 150;
        else
            emblems += number >= 10 && number <= 14;
    }
    // An amount outside its range is counted nowhere, so it would make this sum fall short.
    EXPECT_EQ(gear + data + emblems, 600);
    // 600 boxes at 0.3 and 0.4 give 180 and 240; the emblems are then settled by the sum above.
    EXPECT_NEAR(gear, 180, 35);
    EXPECT_NEAR(data, 240, 35);
}

} // namespace
