/*
 * Fills static lists with templates and pictures found in the catalogue by label. On its first
 * frame DataPreLoad gathers what all levels share and then loads level one; a later
 * LoadLevelResources replaces the rooms of the current level. The readiness checks look at those
 * lists, and GetDoor picks from the doors sorted by direction. PAbPreLoader does the same for
 * passive abilities, but keeps a map by name in its own instance.
 */
#include "game/legacy/preloaders.h"

#include "engine/base/log.h"
#include "engine/drawing/picture.h"
#include "engine/fields.h"
#include "foundation/flow/asset_catalog_helper.h"
#include "projectiles/table/projectile_data.h"
#include "world/transport/boss_room_door_portal.h"

namespace {

using Prefabs = DataPreLoad::Prefabs;

// All that carry each of the labels.
Prefabs PrefabsWith(auto... labels) {
    Prefabs prefabs;
    for (auto* asset : engine::Catalogue::Get().WithLabels<engine::Template>({"Prefab", labels...}))
        prefabs.push_back(&asset->Root());
    return prefabs;
}

// The pictures belong to the catalogue; the list holds plain pointers to them.
DataPreLoad::Sprites SpritesWith(std::string_view label) {
    return engine::Catalogue::Get().WithLabels<const engine::Picture>({"Sprite", label});
}

// Null for an empty list, which is how the single templates show that nothing was found.
template <class T> T* FirstOf(const std::vector<T*>& found) {
    return found.empty() ? nullptr : found.front();
}

// What has no such component is skipped.
template <class Kind>
void SortByDirection(const Prefabs& found, auto direction, DataPreLoad::Doors& doors) {
    // The direction's number is the slot, so a door facing Left goes to slot 2, and its enum must
    // count as DOOR_POSITION does. Of two doors with one direction the later wins, a slot without
    // a find keeps what it held, and a number above 3 throws.
    for (const engine::SceneObject* prefab : found)
        if (const Kind* door = prefab->Find<Kind>())
            doors.at(size_t(std::invoke(direction, door))) = prefab;
}

// Folds over the lists and stops at the first empty one.
bool AreAllFilled(const auto&... lists) { return (!lists.empty() && ...); }

} // namespace

void DataPreLoad::OnCreate() {
    InsPreData = this;
    // The object outlives a change of scene, so InsPreData stays valid across levels.
    Object().KeepOverScenes();
}

void DataPreLoad::OnFirstFrame() {
    const auto effects = Kelvane::AssetCatalogHelper::Locate<engine::SceneObject>("GenTranEffect");
    GenTransportEffect = effects.empty() ? nullptr : effects.begin()->second;

    GenIcon = FirstOf(SpritesWith("GenIcon"));
    StyleIconList = SpritesWith("StyleIcon");
    TechIconList = SpritesWith("TechIcon");

    // The pairs hold references, so the loop below assigns to the static lists themselves,
    // although it binds the pairs as const.
    const std::pair<const char*, Prefabs&> lists[] = {
        {"Equipment", EquipmentPreList},
        {"UAV", UAVPreList},
        {"Enemy", EnemyPreList},
        {"GenUnderRoom", GenUnderRoomGroup},
        {"BioSmall", DeadPieceList_BioSmall},
        {"BioLarge", DeadPieceList_BioLarge},
        {"MacSmall", DeadPieceList_MacSmall},
        {"MacLarge", DeadPieceList_MacLarge},
    };
    for (const auto& [label, list] : lists) list = PrefabsWith(label);

    SortByDirection<BossRoomDoorPortal>(PrefabsWith("BossDoor"), &BossRoomDoorPortal::Direction,
                                        BossRoomPortal);
    MerchantRoomPre = FirstOf(PrefabsWith("MerchantRoom"));
    BornPlacePre = FirstOf(PrefabsWith("BornPlace"));
    // The first level is loaded here so that its Lv1 copies exist from the start.
    LoadLevelResources(TARGET_LEVEL::LV1);
}

void DataPreLoad::LoadLevelResources(TARGET_LEVEL targetLevel) {
    // The order has to follow TARGET_LEVEL, whose number is the index: LV2 is 2 and gives "Lv2". A
    // new level needs an entry at the same place.
    static constexpr const char* k_labels[] = {"TutorialRoom", "Lv1", "Lv2", "Lv3", "Lv4"};

    engine::LogInfo("load resources: {}", engine::NameOf(targetLevel));
    const char* level =
        size_t(targetLevel) < std::size(k_labels) ? k_labels[size_t(targetLevel)] : "";
    OriginRoomPre = FirstOf(PrefabsWith("OriginRoom", level));
    NormalRoomList = PrefabsWith("NormalRoom", level);
    BossRoomList = PrefabsWith("BossRoom", level);
    LvUnderRoomList = PrefabsWith("LvUnderRoom", level);
    SortByDirection<Door>(PrefabsWith("NormalDoor", level), &Door::DoorDirectionType,
                          NormalDoorGroup);
    // Other levels stop here, so the Lv1 lists keep the first level's templates while the current
    // ones change. The copies hold pointers, not new templates.
    if (targetLevel != TARGET_LEVEL::LV1) return;

    Lv1OriginRoomPre = OriginRoomPre;
    Lv1NormalRoomList = NormalRoomList;
    Lv1BossRoomList = BossRoomList;
    Lv1LvUnderRoomList = LvUnderRoomList;
}

// A type other than NormalDoor is looked up among the boss portals. The result is null when the
// slot was never filled.
DataPreLoad::Prefab DataPreLoad::GetDoor(DOOR_POSITION doorDir, Door::TypeOfDoor doorType) {
    const Doors& doors =
        doorType == Door::TypeOfDoor::NormalDoor ? NormalDoorGroup : BossRoomPortal;
    // The cast to an unsigned number makes a negative direction very large, so this one check
    // covers both ends.
    if (size_t(doorDir) >= doors.size()) throw std::out_of_range("WRONG DOOR TYPE");
    return doors[size_t(doorDir)];
}

bool DataPreLoad::DungeonResLoadComplete() {
    // Of the four slots in each door group, the test reads the first, UP; the other three don't
    // affect the answer.
    return AreAllFilled(NormalRoomList, LvUnderRoomList, GenUnderRoomGroup, BossRoomList) &&
           OriginRoomPre && NormalDoorGroup[0] && BossRoomPortal[0];
}

bool DataPreLoad::IsDataLoadReadyToEnterDungeon() {
    return DungeonResLoadComplete() &&
           AreAllFilled(EquipmentPreList, UAVPreList, EnemyPreList, TechIconList, StyleIconList,
                        DeadPieceList_BioSmall, DeadPieceList_BioLarge, DeadPieceList_MacSmall,
                        DeadPieceList_MacLarge) &&
           GenIcon && GenTransportEffect && ProjectileData::LoadComplete();
}

void PAbPreLoader::OnFirstFrame() {
    // emplace keeps the first template of a name, so a later one with the same name is ignored.
    for (const auto* prefab : PrefabsWith("PAb")) m_PAbDic.emplace(prefab->Name(), prefab);
}

const engine::SceneObject* PAbPreLoader::GetPAbPre(const std::string& name) {
    // contains comes before the brackets, which would otherwise add an empty entry for an unknown
    // name. Before the component is created, the answer is null as well.
    return m_Ins && m_Ins->m_PAbDic.contains(name) ? m_Ins->m_PAbDic[name] : nullptr;
}

void RegisterLegacy() { engine::RegisterClasses<DataPreLoad, PAbPreLoader>(); }
