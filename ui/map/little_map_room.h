#pragma once

#include "dungeon/dungeon_types.h"
#include "engine/ui/pointer.h"

class DungeonRoom;
class TransportMachine;

// The button on a cell that sends the player to the room's transport machine.
class LMTransfer : public engine::Component,
                   public engine::ClickHandler,
                   public engine::HoverHandler {
public:
    static void Describe(engine::Fields<LMTransfer>& fields);

    engine::SpawnRef<TransportMachine> MyTPM;

    void Button_OnClick();

    void OnEnable() override;
    void OnPointerClick(engine::Pointer&) override { Button_OnClick(); }
    void OnPointerEnter(engine::Pointer&) override;
    void OnPointerExit(engine::Pointer&) override;

private:
    bool IsMachineReady() const;

    engine::Ref<engine::SceneObject> OutlineImage; // while a finger is on it
    engine::Ref<engine::SceneObject> m_machineIcon;
};

// Marks a piece of a corridor on the map.
class LittleMapRoad : public engine::Component {};

// One room on the map, with its halves of the corridors.
class LittleMapRoom : public engine::Component {
public:
    enum class StateOfRoom { UnExplored, Normal, PlayerInside, HideAll };

    static void Describe(engine::Fields<LittleMapRoom>& fields);

    DungeonRoom* RelativeDungRoom() const { return m_relativeDungRoom.Get(); }
    StateOfRoom RoomState() const { return m_roomState; }
    bool ShowsLink(DirOfDoor side) const;

    void InitData(DungeonRoom& room);         // it begins hidden
    void ChangeRoomState(StateOfRoom target); // a visited one is never unexplored again
    void ToggleShowSelf(bool isShown);        // the look of a visited one, whatever its state
    void ShowLink();                          // all that are open
    void HideLink();
    void ShowSpecificLink(DirOfDoor side);

    // ---- Icons, from the pool of the interface

    engine::SpawnRef<engine::SceneObject> SpawnedLootBoxIcon, SpawnedDoorIcon, SpawnedTypeIcon;

    engine::SceneObject* SpawnLootIcon(const engine::SceneObject* iconPre) const;
    void ShowTypeIcon(const engine::SceneObject* iconPre); // the others move below it
    static void Remove(const engine::SpawnRef<engine::SceneObject>& icon);
    void RemoveIcons();

private:
    using Node = engine::Ref<engine::SceneObject>;

    engine::SceneObject& Link(DirOfDoor side) const;
    void ToggleIcons(bool areShown);

    Node NormalImg, UnExploredImg, UnExploredIcon4NromalRoom, PlayerInsideImg;
    Node LinkObjParent; // of up, down, left, right
    Node RoomTypeIconRootParent, RoomLootIconRootParent;
    engine::Ref<LMTransfer> MyLMTransfer;

    engine::SpawnRef<DungeonRoom> m_relativeDungRoom;
    StateOfRoom m_roomState = StateOfRoom::HideAll;
};
