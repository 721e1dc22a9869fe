/*
 * Chooses loot for a room and puts it into a pooled box. The Request functions settle the content,
 * and the Create functions end in SpawnLootBox, which notes the box in CurLootBoxThisGame until it
 * is recycled. A piece of equipment enters m_droppedEquipmentIds as soon as it is chosen, and
 * GetDropableEquipmentIds leaves it out until it is returned or the player is back at the born
 * place. Boxes go at each new sub-level, while the count behind the drop chance carries on.
 */
#include "game/flow/loot/loot_manager.h"

#include "actors/player/player.h"
#include "data/tables/equipment_data.h"
#include "dungeon/dungeon_room.h"
#include "dungeon/generator/dungeon_generator.h"
#include "engine/base/random.h"
#include "engine/collision/collider.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/map/little_map_manager.h"
#include "world/interactive/loot_boxes.h"

using engine::Draws;
using engine::Vec3;
using ZoDirovu::CurrencyType;
using ZoDirovu::Data::EquipmentData;

static constexpr float k_basicDropRate = 0.25f;
static constexpr float k_additDropRateWhenClearANormalRoom = 0.18f;
static constexpr int k_noDropableGearReward = 2;
static constexpr int k_finalBossEmblems = 20;

static constexpr float normalEnemykillSDBonus = 1;
static constexpr float EliteEnemyKillSDBonus = 3;
static constexpr float KillBonusSDUpLimRate = 0.3f;

// No upper end is ever drawn.
static constexpr int k_minSD = 80, k_maxSD = 151; // in a random box
static constexpr int k_minHE = 10, k_maxHE = 15;
static constexpr std::pair<int, int> SDDropNumberBase[] = {{15, 30}}; // of a room, by its tier
static constexpr int k_lastRoomOfTier[] = {3, 6, 10};

void LootManager::Describe(engine::Fields<LootManager>& fields) {
    using M = LootManager;
    fields.Add<&M::ELootBoxPre, &M::CurrLootBoxPre, &M::RandomLootBoxPre>();
}

void LootManager::OnFirstFrame() {
    MainLevelScene::OnEnterSubLevel.Connect(this, &LootManager::RecycleAllLootBox);
    // However the run has ended: the mecha brings nothing home of what it has found. If only a
    // death counted, those who win one run after another would soon find nothing more.
    MainLevelScene::OnEnterBornPlace.Connect(this, [this] { m_droppedEquipmentIds.clear(); });
}

Vec3 LootManager::SearchLootDropPosition(const DungeonRoom& room) {
    static constexpr int k_tries = 50;
    // Needs a current player: the search starts on walkable ground around it and takes its
    // collider's radius and 0.1 more.
    const Player& player = *Player::Current();
    return room.SearchClearAreaPosition(k_tries, player.SearchWalkableGroundAround(k_tries, 3), 5,
                                        player.RigiCollider->Radius() + 0.1f);
}

// ---- Boxes

RoomLootBox& LootManager::SpawnLootBox(const engine::SceneObject& boxPre, DungeonRoom& room,
                                       Vec3 position, LootData data) {
    // The prefab must carry a RoomLootBox. Objects come from a pool, so InitLootBox has to give
    // each one its room and content anew.
    auto& box =
        *MainLevelScene::Instance()->InteractObjPool().Spawn(boxPre, position).Find<RoomLootBox>();
    CurLootBoxThisGame.push_back(&box);
    box.InitLootBox(room, data);
    LittleMapManager::ChangeMapIcon(room, LittleMapManager::RoomIconType::LootBox,
                                    LittleMapManager::ActionType::Add);
    return box;
}

float LootManager::CurDropRate() const {
    // The chance is 0.25, then 0.43, 0.61, 0.79, 0.97 and 1.15 as rooms stay empty, so after five
    // of them the sixth is certain to drop.
    return k_basicDropRate + k_additDropRateWhenClearANormalRoom * float(m_clearedNormalRoomCount);
}

RoomLootBox* LootManager::TryCreateGearLootBox(DungeonRoom& room, Vec3 position) {
    const bool drops = Draws().Float(0, 1) <= CurDropRate();
    // Drawn against the old count first, then counted. A drop resets the count even if
    // CreateGearLootBox finds no piece left and gives money instead.
    m_clearedNormalRoomCount = drops ? 0 : m_clearedNormalRoomCount + 1;
    return drops ? &CreateGearLootBox(room, position) : nullptr;
}

RoomLootBox& LootManager::CreateGearLootBox(DungeonRoom& room, Vec3 position,
                                            std::optional<ZoDirovu::EquipmentType> type) {
    if (const auto loot = RequestGearLoot(type))
        return SpawnLootBox(*ELootBoxPre, room, position, *loot);
    return CreateCurrencyLootBox(room, position,
                                 {k_noDropableGearReward, CurrencyType::SecrectData});
}

bool LootManager::CreateGearLootBox(DungeonRoom& room, const std::function<Vec3()>& nextPosition,
                                    Kelvane::IDroppingRule<uint32_t>& rule) {
    const std::vector<uint32_t> allowed = rule.GetAllowDropped(GetDropableEquipmentIds());
    // The set removes ids that the rule names twice, so each piece gets one box. These ids don't
    // pass through RequestGearLoot and are marked as dropped here; nextPosition is asked once for
    // each box.
    for (uint32_t id : std::set(allowed.begin(), allowed.end())) {
        m_droppedEquipmentIds.push_back(id);
        SpawnLootBox(*ELootBoxPre, room, nextPosition(), EquipmentLootData{id});
    }
    return !allowed.empty();
}

CurrencyLootBox& LootManager::CreateCurrencyLootBox(DungeonRoom& room, Vec3 position) {
    return CreateCurrencyLootBox(room, position, RequestCurrencyLoot(room));
}

CurrencyLootBox& LootManager::CreateCurrencyLootBox(DungeonRoom& room, Vec3 position,
                                                    CurrencyLootData data) {
    return *SpawnLootBox(*CurrLootBoxPre, room, position, data).As<CurrencyLootBox>();
}

RandomLootBox& LootManager::CreateRandomLootBox(DungeonRoom& room, Vec3 position) {
    LootManager& loot = LootMngIns();
    return *loot.SpawnLootBox(*loot.RandomLootBoxPre, room, position, loot.RequestRandomLoot())
                .As<RandomLootBox>();
}

void LootManager::RecycleLootBox(RoomLootBox& box) {
    // Taken off the list before the despawn, so the list doesn't keep a box that went back to the
    // pool.
    std::erase(CurLootBoxThisGame, &box);
    engine::Despawn(box.Object());
}

void LootManager::RecycleAllLootBox() {
    // The list is emptied before the first despawn, so a call back into RecycleLootBox can't alter
    // what is being looped over. Going home empties InteractObjPool without touching this list, so
    // a reference may no longer hold a box.
    for (const auto& box : std::exchange(CurLootBoxThisGame, {}))
        if (box) engine::Despawn(box->Object());
}

// ---- Equipment

std::vector<uint32_t>
LootManager::GetDropableEquipmentIds(std::optional<ZoDirovu::EquipmentType> type) const {
    const std::set<uint32_t> owned = Player::Current()->InventoryEquipmentIds();
    std::vector<uint32_t> ids;
    for (const auto& [id, record] : EquipmentData::Instance().Fixed())
        if (!record->isInitial && !record->needUnlock && !owned.contains(id) &&
            !std::ranges::count(m_droppedEquipmentIds, id) &&
            (!type || EquipmentData::GetEquipmentType(id) == type))
            ids.push_back(id);
    // Sorted so that the same draw picks the same piece, in whatever order the table is walked.
    std::ranges::sort(ids);
    return ids;
}

std::optional<EquipmentLootData>
LootManager::RequestGearLoot(std::optional<ZoDirovu::EquipmentType> type) {
    const std::vector<uint32_t> ids = GetDropableEquipmentIds(type);
    if (ids.empty()) return {};

    // The upper end is not drawn, so the index stays within the list; an empty list has already
    // returned above.
    const uint32_t id = ids[size_t(Draws().IntBelow(0, int(ids.size())))];
    m_droppedEquipmentIds.push_back(id);
    return EquipmentLootData{id};
}

void LootManager::ReturnGearLoot(uint32_t id) {
    // An id that is not marked as dropped is ignored.
    if (const auto found = std::ranges::find(m_droppedEquipmentIds, id);
        found != m_droppedEquipmentIds.end())
        m_droppedEquipmentIds.erase(found);
}

// ---- Money

CurrencyLootData LootManager::RequestCurrencyLoot(const DungeonRoom& room) const {
    const QzDungeonGenerator& dungeon = *QzDungeonGenerator::Instance();
    // The boss room of Cyberspace pays a fixed 20 emblems, without a draw or kill bonus.
    if (room.RoomClass == DungeonRoom::ClassOfRoom::BossRoom &&
        dungeon.CurrentLevel() == ZoDirovu::DungeonLevel::Cyberspace)
        return {k_finalBossEmblems, CurrencyType::DizedevEmblem};

    // The tier is the number of limits passed: 5 cleared rooms exceed 3 but not 6, which gives
    // tier 1. The min then holds the index at the last row of SDDropNumberBase; with its one row
    // each tier draws 15 to 29.
    const auto tier = size_t(std::ranges::count_if(
        k_lastRoomOfTier, [&](int last) { return dungeon.ClearedRoomNum() > last; }));
    const auto [least, end] = SDDropNumberBase[std::min(tier, std::size(SDDropNumberBase) - 1)];
    return {WithKillBonus(Draws().IntBelow(least, end), room.TotalKilledNorEnemyNum,
                          room.TotalKilledEliEnemyNum),
            CurrencyType::SecrectData};
}

int LootManager::WithKillBonus(int base, int normalKills, int eliteKills) {
    // An elite counts 3 and a normal enemy 1, up to three tenths of the base. With a base of 20,
    // one elite and two normal kills add 5; two elites and one normal would add 7 but are cut to
    // 6.
    const float bonus =
        EliteEnemyKillSDBonus * float(eliteKills) + normalEnemykillSDBonus * float(normalKills);
    return base + engine::RoundToInt(std::min(bonus, KillBonusSDUpLimRate * float(base)));
}

LootData LootManager::RequestRandomLoot() {
    const float draw = Draws().Float(0, 1);
    bool isData = draw < 0.7f;
    // Up to 0.3 is equipment, from there to 0.7 data, the rest emblems. When no piece is left, a
    // second draw shares out the first part, which makes it 0.4 + 0.3 * 0.8 = 0.64 data and 0.36
    // emblems.
    if (draw <= 0.3f) {
        if (const auto gear = RequestGearLoot()) return *gear;
        isData = Draws().Float(0, 1) <= 0.8f;
    }
    if (isData)
        return CurrencyLootData{Draws().IntBelow(k_minSD, k_maxSD), CurrencyType::SecrectData};
    return CurrencyLootData{Draws().IntBelow(k_minHE, k_maxHE), CurrencyType::DizedevEmblem};
}
