#pragma once

#include "dungeon/dungeon_types.h"
#include "engine/component.h"
#include "engine/routine.h"

class BasicGizmos;
class BasicObj;
class Door;
class DungeonRoom;
class Player;
class RoomExitTriggerArea;

// The middle of one side of a room. As it is, the wall that closes a side without a neighbour.
class ChangableRoomArea : public engine::Component {
public:
    enum class AREA_DIRECTION { UP, DOWN, LEFT, RIGHT };

    static void Describe(engine::Fields<ChangableRoomArea>& fields);

    AREA_DIRECTION AreaDir() const { return m_AreaDir; }
    DirOfDoor Side() const { return DirOfDoor(m_AreaDir); }

    void AssignRenderSortObj(); // gathers the two lists, which the room takes over

    engine::Ref<DungeonRoom> MyDungRoom; // which puts itself here
    std::vector<engine::Ref<BasicObj>> NeedRenderSortObjList;
    std::vector<engine::Ref<BasicGizmos>> AreaAnimedGizmosList;

private:
    AREA_DIRECTION m_AreaDir = AREA_DIRECTION::UP;
    std::vector<engine::Ref<engine::SceneObject>> OriSortGizParentGroup, OriAnimedGizParentGroup;
};

// The doorway of a side that has a neighbour. Who walks to its end is carried over.
class RoomNewArea : public ChangableRoomArea {
public:
    static void Describe(engine::Fields<RoomNewArea>& fields);

    void InitNewArea(DungeonRoom& room);
    engine::Routine TransportIntoLinkedRoom(Player& player);
    void PlayBGMForLinkedRoom() const;

    // From the template
    engine::Ref<RoomExitTriggerArea> ExitTriggerArea;
    engine::Ref<engine::SceneObject> PosForEnterRoom; // for whoever comes in here

    engine::SpawnRef<DungeonRoom> RelativeRoom;
    engine::SpawnRef<Door> RelativeDoor;
    engine::SpawnRef<DungeonRoom> LinkedRoom;
    engine::SpawnRef<engine::SceneObject> LinkedPos;
};

// The far end of a doorway.
class RoomExitTriggerArea : public engine::Component {
public:
    void InitExitTriggerArea(RoomNewArea& area) { MyRoomArea = &area; }

    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::SpawnRef<RoomNewArea> MyRoomArea;
};
