/*
 * Joins a room to others and works the doors between them. OpenTheWay turns a wall into a doorway
 * with a door, for this room only; AssignLinkedNewArea then needs that door, and a neighbour in
 * the next cell, to say where the doorway leads. Arrays such as Doors and LinkedDungRoomArray are
 * indexed by side, and a side leaves CurCanLinkIndexList once it is opened or the cell beyond it
 * is taken. Boss portals and the way down are spawned from the same pool but bypass the doorways.
 */
#include "dungeon/doors/door.h"
#include "dungeon/doors/road_group.h"
#include "dungeon/doors/room_areas.h"
#include "dungeon/dungeon_room.h"
#include "dungeon/generator/dungeon_generator.h"
#include "dungeon/under_rooms/under_room.h"
#include "engine/pool.h"
#include "ui/map/little_map_manager.h"
#include "world/transport/boss_room_door_portal.h"
#include "world/transport/under_room_portal.h"

// The ways that lead out of a room: to its neighbours, to the boss, and down.

static engine::Pool& PoolOfRoomParts() {
    return QzDungeonGenerator::Instance()->RoomComponentPool();
}

static const engine::SceneObject& DoorFor(DirOfDoor side, const DoorTemplates& doors) {
    if (!doors[side])
        throw std::runtime_error(fmt::format("not implemented toward is {}", int(side)));
    return *doors[side];
}

// ---- Neighbours

DungeonRoom* DungeonRoom::GetRoomByLinkToward(DirOfDoor side) const {
    return QzDungeonGenerator::Instance()->GetARoomByCoordinate(CellBeside(Coordinate, side));
}

// Gives the sides that are shut for good: neither free to link nor opened, as when a neighbour
// stands there without a way through. If Up is free and Down is opened, the result is the rest of
// k_allSides.
std::vector<DirOfDoor> DungeonRoom::FindAroundUnLinkedDir() const {
    std::vector<DirOfDoor> sides;
    for (const DirOfDoor side : k_allSides)
        if (!std::ranges::count(CurCanLinkIndexList, side) &&
            !std::ranges::count(CurOpenedLinkIndex, side))
            sides.push_back(side);
    return sides;
}

void DungeonRoom::CheckCanLinkDirection() {
    for (const DirOfDoor side : k_allSides) {
        DungeonRoom* neighbour = GetRoomByLinkToward(side);
        if (!neighbour) continue;
        // An occupied cell takes the side from both rooms, so neither tries to grow a new room
        // into the other. Ways already opened are left alone.
        std::erase(CurCanLinkIndexList, side);
        std::erase(neighbour->CurCanLinkIndexList, Opposite(side));
    }
}

void DungeonRoom::OpenTheWay(DirOfDoor toward, const DoorTemplates& doors) {
    const auto& doorway = m_NewAreaObjs[toward];
    // Checked before anything changes, so a room without a doorway on that side keeps its wall and
    // its lists when this throws.
    if (!doorway)
        throw std::runtime_error(
            fmt::format("cant find : {} | {}", engine::NameOf(toward), Object().Name()));

    if (m_OriginAreaObjs[toward]) m_OriginAreaObjs[toward]->Object().SetActive(false);
    doorway->Object().SetActive(true);
    ActivedNewAreaList.push_back(doorway);
    CurOpenedLinkIndex.push_back(toward);
    std::erase(CurCanLinkIndexList, toward);
    CheckCanLinkDirection();
    PlaceDoor(toward, doors);
}

void DungeonRoom::PlaceDoor(DirOfDoor side, const DoorTemplates& doors) {
    // A child's place in the list stands for its side only if there is one child for each slot in
    // Doors. With one too few, all doors stand at their doorways instead.
    const bool hasAnchors = DoorTransParent && DoorTransParent->Children().size() == Doors.size();
    engine::SceneObject& anchor =
        hasAnchors ? *DoorTransParent->Children()[size_t(side)] : m_NewAreaObjs[side]->Object();
    Doors[side] =
        PoolOfRoomParts().Spawn(DoorFor(side, doors), anchor.Position(), 0, &anchor).Find<Door>();
    Doors[side]->DoorDirectionType = side;
}

void DungeonRoom::AssignLinkedNewArea(DirOfDoor side) {
    if (!Doors[side]) return engine::LogError("new area not exist : {}", int(side));

    DungeonRoom& neighbour = *GetRoomByLinkToward(side);
    AddLinkedRoom(neighbour, side);
    m_NewAreaObjs[side]->LinkedRoom = &neighbour;
    // Whoever leaves by one side arrives at the opposite side of the neighbour: going Up leads to
    // the entry position of its Down doorway.
    m_NewAreaObjs[side]->LinkedPos = neighbour.m_NewAreaObjs[Opposite(side)]->PosForEnterRoom.Get();
}

void DungeonRoom::AddLinkedRoom(DungeonRoom& room, DirOfDoor side) {
    LinkedDungRoomArray[side] = &room;
}
void DungeonRoom::AddAllLinkedRoad(RoadGroup& road, DirOfDoor side) {
    AllLinkedRoadArray[side] = &road;
}
void DungeonRoom::AddExpandRoad(RoadGroup& road, DirOfDoor side) {
    ExpandedRoadArray[side] = &road;
}

// The wall stays, and the gate stands at its foot.
void DungeonRoom::PlaceBossRoomPortal(DungeonRoom& bossRoom, DirOfDoor toward,
                                      const DoorTemplates& doors) {
    // Both rooms are linked here, so there is no second call for the boss room. Doors and
    // ActivedNewAreaList stay untouched, which is why OpenRoomAllDoors opens this portal
    // separately and RescuePlace does not consider it.
    std::erase(CurCanLinkIndexList, toward);
    const engine::Vec3 place = m_OriginAreaObjs[toward]->Object().Position();
    MyBossRoomPortal = PoolOfRoomParts()
                           .Spawn(DoorFor(toward, doors), place, 0, AllInteractObjParent.Get())
                           .Find<BossRoomDoorPortal>();
    MyBossRoomPortal->InitBossRoomDoorPortal(*this, toward);

    AddLinkedRoom(bossRoom, toward);
    CurOpenedLinkIndex.push_back(toward);
    bossRoom.AddLinkedRoom(*this, Opposite(toward));
    bossRoom.CurOpenedLinkIndex.push_back(Opposite(toward));
}

// ---- Doors

void DungeonRoom::CloseRoomAllDoors() {
    // Reaches the Up and Down doors only. Opening does not take it back; that happens in
    // OnExitRoom.
    ToggleVDoorRenderSort(true);
    for (const auto& door : Doors)
        if (door) door->CloseDoor();
}

void DungeonRoom::OpenRoomAllDoors() {
    for (const auto& door : Doors)
        if (door) door->OpenDoor();
    if (MyBossRoomPortal) MyBossRoomPortal->OpenPortal();
}

void DungeonRoom::CloseRoomDirectionDoor(DirOfDoor side) {
    ToggleVDoorRenderSort(true);
    if (Doors[side]) Doors[side]->CloseDoor();
}

void DungeonRoom::OpenRoomDirectionDoor(DirOfDoor side) {
    if (Doors[side]) Doors[side]->OpenDoor();
}

// ---- The way down

void DungeonRoom::AssignMyURPortal(UnderRoom& theUR, const engine::SceneObject& portalTemplate) {
    if (RoomClass != ClassOfRoom::Normal) return;

    // Without a marked place the portal stands at the room's own position.
    const engine::SceneObject& place = m_UnderRoomPortalPos ? *m_UnderRoomPortalPos : Object();
    URPortal = PoolOfRoomParts().Spawn(portalTemplate, place.Position()).Find<UnderRoomPortal>();
    URPortal->AssignRelativeRoom(this); // which hides it until the room is cleared
    URPortal->BuildLinkWithRelativeRoom(theUR);
}

void DungeonRoom::OpenMyURPortal() {
    if (RoomClass != ClassOfRoom::Normal || !URPortal) return;
    URPortal->OpenThePortal();
    URPortal->ToggleRenderSort(true);
}

// Also guarantees that URPortal is set, which ShowWayDown and DelySEEventPortalShow rely on
// without asking again.
bool DungeonRoom::LeadsDown() const {
    return URPortal && URPortal->PortalOwnerType == UnderRoomPortal::OwnerOfPortal::NormalRoom &&
           URPortal->IfSetInUse;
}

void DungeonRoom::ShowWayDown() {
    using Icon = LittleMapManager::RoomIconType;
    const auto* below = dynamic_cast<UnderRoom*>(URPortal->LinkedRoom());
    // False as well when the portal has no linked room or one that is no UnderRoom, since the cast
    // then gives null. The use of below after isDone depends on this.
    const bool isDone = below && below->IsCleared() && below->IconChanged();
    OpenMyURPortal();
    // The portal asks for more than the map does. An under-room that is cleared with its icon
    // changed, but whose quest is not Completed, gets the incomplete portal and still the complete
    // icon.
    if (isDone && below->QuestState == UnderRoom::StateOfQuest::Completed)
        URPortal->ChangeToCompletePortal();
    else
        URPortal->ChangeToIncompletePortal();
    LittleMapManager::ChangeMapIcon(*this, isDone ? Icon::UnderRoom_Complete : Icon::UnderRoom,
                                    LittleMapManager::ActionType::Add);
}
