/*
 * Carries a pooled room through one life in a sub-level and through its mid-run record. OnSpawned
 * renews the RoomLife part and gathers walls, doorways, traps and sorted pieces; once links and
 * doors have been added, InitRoomData uses them to choose between wall and doorway. OnDespawned
 * gives back what the room held for that life. RoomRecord takes the record and ResetFrom restores
 * it, after which RedoMidway repeats the effects of a victory.
 */
#include "dungeon/dungeon_room.h"

#include "actors/player/player.h"
#include "dungeon/actions/enemy_wave.h"
#include "dungeon/doors/door.h"
#include "dungeon/doors/room_areas.h"
#include "dungeon/parts_on_children.h"
#include "enemies/enemy.h"
#include "engine/fields.h"
#include "engine/pool.h"
#include "npc/basic_npc.h"
#include "world/basic_gizmos.h"
#include "world/transport/transport_machine.h"
#include "world/transport/under_room_portal.h"
#include "world/traps/basic_trap.h"

using ZoDirovu::SaveDataContainer;

void DungeonRoom::Describe(engine::Fields<DungeonRoom>& fields) {
    using R = DungeonRoom;
    fields.Add<&R::DungRoomID, &R::RoomClass, &R::RoomSizeType, &R::IfClearedAtBegin,
               &R::IfAutoOpenDoorOnCleared, &R::DoorOriAreaParent, &R::DoorNewAreaParent,
               &R::DoorTransParent, &R::OriSortObjParentGroup, &R::OriAnimedGizParentGroup,
               &R::TrapParentGroup, &R::AllInteractObjParent, &R::RoomMask, &R::m_air, &R::MyTPM,
               &R::URPortal, &R::m_UnderRoomPortalPos, &R::RelativeNPCList, &R::m_arrivalPlace>();
    fields.Add<&R::SpawnSpecWaveEActList, &R::ExternalWaveSetting, &R::SpawnPosGroup>();
}

void DungeonRoom::OnCreate() {
    m_isCleared = IfClearedAtBegin;
    if (const engine::SceneObject* ground = Object().Child("NavMeshGroup"))
        for (engine::Collider* collider : ground->FindAllBelow<engine::Collider>())
            RoomGroundCollList.emplace_back(collider);
}

void DungeonRoom::OnSpawned(engine::Pool&) {
    // Assigns the base part alone, so template fields such as URPortal keep their values. It has
    // to precede InitWhenSpawned, which fills the new lists.
    static_cast<RoomLife&>(*this) = {};
    ToggleRoomMask(true);
    InitWhenSpawned();
}

void DungeonRoom::InitWhenSpawned() {
    // InitRoomData calls MoveInto on each entry without a check, so empty ones go first.
    std::erase(RelativeNPCList, nullptr);
    GatherAreas();
    GatherPieces();
    if (MyTPM) MyTPM->AssignRelativeRoom(this);
    if (URPortal) URPortal->AssignRelativeRoom(this);
    InitRoomActions();
}

// All sides begin as walls.
void DungeonRoom::GatherAreas() {
    for (auto* wall : PartsOnChildren<ChangableRoomArea>(DoorOriAreaParent)) {
        m_OriginAreaObjs[wall->Side()] = wall;
        wall->MyDungRoom = this;
        wall->Object().SetActive(true);
    }
    for (auto* doorway : PartsOnChildren<RoomNewArea>(DoorNewAreaParent)) {
        m_NewAreaObjs[doorway->Side()] = doorway;
        doorway->MyDungRoom = this;
        doorway->Object().SetActive(false);
    }
}

void DungeonRoom::GatherPieces() {
    // Traps come first: one that stands in both groups is given the room here, and the next loop
    // then finds it in RoomTrapList and merely adds it to the sorted pieces.
    for (auto* trap : PartsOnChildren<BasicTrap>(TrapParentGroup))
        if (RoomTrapList.Add(*trap)) trap->AssignRelativeRoom(this);
    for (auto* piece : PartsOnChildren<BasicObj>(OriSortObjParentGroup)) {
        NeedSortRenderObjList.Add(*piece);
        const auto* trap = piece->As<BasicTrap>();
        if (!trap || !RoomTrapList.Contains(*trap)) piece->AssignRelativeRoom(this);
    }
    for (auto* gizmo : PartsOnChildren<BasicGizmos>(OriAnimedGizParentGroup))
        RoomAnimedGizmosList.Add(*gizmo);
}

void DungeonRoom::InitRoomActions() {
    for (const auto& wave : SpawnSpecWaveEActList) wave->InitRoomAction(*this);
}

// Needs links and doors in place, as Doors decides which area a side uses. With a door at Up
// alone, pieces come from the doorway at Up and from the walls at Down, Left and Right.
void DungeonRoom::InitRoomData() {
    for (const auto& doorway : ActivedNewAreaList) doorway->InitNewArea(*this);
    for (const DirOfDoor side : {DirOfDoor::Up, DirOfDoor::Down})
        if (Doors[side]) NeedSortRenderObjList.Add(*Doors[side]);

    for (const DirOfDoor side : k_allSides) {
        ChangableRoomArea* area =
            Doors[side] ? m_NewAreaObjs[side].Get() : m_OriginAreaObjs[side].Get();
        if (!area) continue;
        area->AssignRenderSortObj();
        for (const auto& piece : area->NeedRenderSortObjList) NeedSortRenderObjList.Add(*piece);
        for (const auto& gizmo : area->AreaAnimedGizmosList) RoomAnimedGizmosList.Add(*gizmo);
    }
    for (const auto& npc : RelativeNPCList) npc->MoveInto(*this);
    // Both flags go back to their starting values here, which is why ResetFrom writes the saved
    // ones after this call.
    HasBeenExplored = false;
    m_isCleared = IfClearedAtBegin;
}

void DungeonRoom::OnFrame() {
    if (!CurIfPlayerInRoom) return;
    for (Enemy& enemy : CurRoomAliveEnemyList) enemy.CheckIfShowPosTip();
    for (const auto& door : Doors)
        if (door) door->CheckIfShowPosTip();
}

void DungeonRoom::OnDespawned() {
    SuspendSpawningEnemy(); // shared waves outlive it
    RestoreWidgets();
    OnExitRoom();
    // An under-room keeps its own portal. A normal room was given one for this life, and as
    // URPortal lies outside RoomLife it must be emptied, or the next spawn would assign the room
    // to a despawned portal.
    if (URPortal && RoomClass != ClassOfRoom::UnderRoom) {
        URPortal->IfSetInUse = false;
        engine::Despawn(std::exchange(URPortal, nullptr)->Object());
    }
    if (Player* player = Player::Current(); player && player->RelativeDungRoom() == this)
        player->AssignRelativeRoom(nullptr);
}

// ---- Its record in the middle of a run

void DungeonRoom::DungeonRoomSaveData::Describe(engine::Fields<DungeonRoomSaveData>& fields) {
    using D = DungeonRoomSaveData;
    fields.Add<&D::Id, &D::Coord, &D::Pos, &D::OpenDirections, &D::IsCleared, &D::IsExplored>();
}

DungeonRoom::DungeonRoomSaveData DungeonRoom::RoomRecord() const {
    const auto [x, y, z] = Object().Position();
    DungeonRoomSaveData record{.Id = DungRoomID,
                               .Coord = {Coordinate[0], Coordinate[1]},
                               .Pos = {x, y, z},
                               .IsCleared = m_isCleared,
                               .IsExplored = HasBeenExplored};
    for (const DirOfDoor side : CurOpenedLinkIndex) record.OpenDirections.push_back(int(side));
    return record;
}

// The saved OpenDirections are not applied here; the doors must stand before this call because
// InitRoomData reads them.
void DungeonRoom::ResetFrom(const DungeonRoomSaveData& record) {
    const std::vector<float>& pos = record.Pos;
    // A record without x or y makes at() throw, while one of two numbers gets z = 0: {3, 5}
    // becomes {3, 5, 0}.
    Object().SetPosition({pos.at(0), pos.at(1), pos.size() > 2 ? pos[2] : 0});
    Coordinate = {record.Coord.at(0), record.Coord.at(1)};
    DungRoomID = record.Id;
    InitRoomData();
    m_isCleared = record.IsCleared;
    HasBeenExplored = record.IsExplored;
}

SaveDataContainer DungeonRoom::ExtractMidway() { return SaveDataContainer(RoomRecord()); }

void DungeonRoom::ResetMidway(const SaveDataContainer& container) {
    ResetFrom(container.Unbox<DungeonRoomSaveData>());
}

void DungeonRoom::RedoMidway(const SaveDataContainer&) {
    // Reads the flag that ResetMidway restored, not the container, so it has to run after that.
    if (!m_isCleared) return;
    // Withdrawn before the kill, since the death of an enemy is what lets a battle move on.
    m_spawnNewEnemyPermission = false;
    KillAllAliveEnemy();
    OpenRoomAllDoors();

    if (LeadsDown())
        ShowWayDown();
    else if (URPortal)
        URPortal->ToggleRenderSort(false);
}
