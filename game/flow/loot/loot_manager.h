#pragma once

#include "foundation/objects/interfaces.h"
#include "foundation/objects/singletons.h"
#include "world/interactive/loot_data.h"

#include <optional>

class CurrencyLootBox;
class DungeonRoom;
class RandomLootBox;
class RoomLootBox;

// Decides what the dungeon's boxes hold, makes them and takes them back. No piece of equipment
// drops twice in a run.
class LootManager final : public Kelvane::SingletonMonoClass<LootManager> {
public:
    using LootType = ZoDirovu::LootType;

    static void Describe(engine::Fields<LootManager>& fields);
    static LootManager& LootMngIns() { return *Instance(); }

    static engine::Vec3 SearchLootDropPosition(const DungeonRoom& room); // near the player

    // ---- Boxes. Each one puts its icon on the map.

    float CurDropRate() const; // grows with each room that dropped nothing
    RoomLootBox* TryCreateGearLootBox(DungeonRoom& room, engine::Vec3 position);
    // With a little money instead when no such piece is left.
    RoomLootBox& CreateGearLootBox(DungeonRoom& room, engine::Vec3 position,
                                   std::optional<ZoDirovu::EquipmentType> type = {});
    // One for each piece that the rule lets drop; false when there is none.
    bool CreateGearLootBox(DungeonRoom& room, const std::function<engine::Vec3()>& nextPosition,
                           Kelvane::IDroppingRule<uint32_t>& rule);
    CurrencyLootBox& CreateCurrencyLootBox(DungeonRoom& room, engine::Vec3 position);
    CurrencyLootBox& CreateCurrencyLootBox(DungeonRoom& room, engine::Vec3 position,
                                           CurrencyLootData data);
    static RandomLootBox& CreateRandomLootBox(DungeonRoom& room, engine::Vec3 position);

    std::span<const engine::SpawnRef<RoomLootBox>> Boxes() const { return CurLootBoxThisGame; }
    void RecycleLootBox(RoomLootBox& box);
    void RecycleAllLootBox();

    // ---- What they hold

    std::vector<uint32_t> // ascending
    GetDropableEquipmentIds(std::optional<ZoDirovu::EquipmentType> type = {}) const;
    // It counts as dropped, until it is returned.
    std::optional<EquipmentLootData>
    RequestGearLoot(std::optional<ZoDirovu::EquipmentType> type = {});
    void ReturnGearLoot(uint32_t id);
    CurrencyLootData RequestCurrencyLoot(const DungeonRoom& room) const;
    static int WithKillBonus(int base, int normalKills, int eliteKills);

    void OnFirstFrame() override;

private:
    RoomLootBox& SpawnLootBox(const engine::SceneObject& boxPre, DungeonRoom& room,
                              engine::Vec3 position, LootData data);
    LootData RequestRandomLoot();

    engine::Ref<engine::SceneObject> ELootBoxPre, CurrLootBoxPre, RandomLootBoxPre;

    std::vector<engine::SpawnRef<RoomLootBox>> CurLootBoxThisGame;
    std::vector<uint32_t> m_droppedEquipmentIds;
    int m_clearedNormalRoomCount = 0; // since the last drop, over all runs
};
