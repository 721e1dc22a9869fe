#pragma once

#include "foundation/objects/ban_list.h"
#include "ui/framework/window.h"

namespace engine {
class Rectangle;
}

class DungeonRoom;
class LittleMapRoom;

// The map of the sub-level: a cell for each room, which shows what the player knows of it, and
// sends the player to its transport machine. Where there is no map, the static operations do
// nothing.
class LittleMapManager final : public Kelvane::Window {
public:
    enum class RoomIconType {
        LootBox,
        EndRoom,
        BossRoom,
        UnderRoom,
        UnderRoom_Complete,
        OriginRoom,
        MerchantRoom
    };
    enum class ActionType { Add, Remove };

    static void Describe(engine::Fields<LittleMapManager>& fields);

    // ---- The cells

    static void CreateLMPool();
    static void CleanLMPool();
    static void GenerateLittleMap();     // from the generator's grid
    static void ResetLittleMapPos();     // the player is in another room
    void GetCurPlayerRelativePosition(); // the same, and the view stays where it is
    // One icon stands for all boxes of a room, and for those of its under-room.
    static void ChangeMapIcon(DungeonRoom& room, RoomIconType type, ActionType action);
    static void ShowWholeMap();
    static void HideUnexploredRoom();
    static LittleMapRoom* CellOf(const DungeonRoom* room);

    // ---- Opening and closing

    static bool CanShowLMap();
    static const Kelvane::BanList& Bans() { return _ins->BanShowLMapGoList; }
    static void ToggleMap(bool open); // closing works under any ban
    void ToggleWholeScroll();
    // Bans count, and can be placed and lifted only in the dungeon.
    static void ToggleLMapShowPermission(bool toggle, const engine::SceneObject& source);
    static void CloseMapAndBanShow(const engine::SceneObject& source);
    static void CleanLMapShowLimit();

    void Enter() override;

    void OnCreate() override;
    void OnFrame() override;

private:
    bool StopsTime() const override { return true; }
    void EnterImpl() override;
    void LeaveImpl() override;

    void InitMapRoomPosMatrix();
    void ZoomAndCentre();

    static inline engine::Ref<LittleMapManager> _ins;

    engine::Ref<engine::Rectangle> LittleMapGroup; // is zoomed and dragged
    engine::Ref<engine::SceneObject> RoomAnchorParent, GenerLMRoom;
    float ScaleUpperLim = 3.5f, ScaleLowerLim = 1.6f, ScaleDefaultTimes = 2.8f;
    bool AutoShowWholeMap = false;

    Kelvane::BanList BanShowLMapGoList;
    std::vector<engine::Ref<LittleMapRoom>> m_cells;
    engine::Ref<LittleMapRoom> m_LastInsideRoom;
    engine::Vec2 m_least, m_most; // of all grids so far
};
