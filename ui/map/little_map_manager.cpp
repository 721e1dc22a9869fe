/*
 * Builds one cell per room of the generator's upper grid and keeps the cells in step with where
 * the player is, what has been explored and which icons a room has earned. Generation empties and
 * refills m_cells. After that, moves and icon changes reach a cell through CellOf, and
 * m_LastInsideRoom remembers the one marked as the player's. The static operations go through
 * _ins, so OnCreate must have run before they have an effect. Opening passes through the ban
 * check, stops time and takes away the player's permit to act; closing gives both back.
 */
#include "ui/map/little_map_manager.h"

#include "actors/player/player.h"
#include "data/tables/icon_manager.h"
#include "dungeon/generator/dungeon_generator.h"
#include "engine/fields.h"
#include "engine/input/input.h"
#include "engine/pool.h"
#include "engine/ui/event_system.h"
#include "engine/ui/rectangle.h"
#include "equipment/weapon/basic_weapon.h"
#include "game/flow/level/main_level_scene.h"
#include "ui/map/little_map_room.h"
#include "world/transport/under_room_portal.h"

using engine::Vec2;
using CellState = LittleMapRoom::StateOfRoom;
using ClassOfRoom = DungeonRoom::ClassOfRoom;

static constexpr std::string_view k_mapPoolName = "LMapElement";
// A room at grid coordinates (2, 1) gets its cell at (80, 40) inside the group.
static constexpr float k_gridStep = 40; // before the zoom

void LittleMapManager::Describe(engine::Fields<LittleMapManager>& fields) {
    using M = LittleMapManager;
    fields.Base<Window>();
    fields.Add<&M::LittleMapGroup, &M::RoomAnchorParent, &M::GenerLMRoom, &M::ScaleUpperLim,
               &M::ScaleLowerLim, &M::ScaleDefaultTimes, &M::AutoShowWholeMap>();
}

void LittleMapManager::OnCreate() {
    _ins = this;
    Window::OnCreate();
}

// ---- The cells

void LittleMapManager::CreateLMPool() {
    if (_ins) engine::Pool::Create(k_mapPoolName);
}

// Icons go back first, because they come from the interface's pool and destroying this one would
// not return them. Forgetting the last room matters as much: the next position update would
// otherwise compare with, and repaint, a cell of the old map.
void LittleMapManager::CleanLMPool() {
    if (!_ins) return;
    for (const auto& cell : std::exchange(_ins->m_cells, {})) cell->RemoveIcons();
    _ins->m_LastInsideRoom = nullptr;
    engine::Pool::Destroy(k_mapPoolName);
}

void LittleMapManager::GenerateLittleMap() {
    if (!_ins) return;
    CleanLMPool();
    _ins->InitMapRoomPosMatrix();
    if (_ins->AutoShowWholeMap) ShowWholeMap();
}

// Works only once the room's cell is in m_cells, since ChangeMapIcon looks it up there. A SafeRoom
// gets the EndRoom icon, whereas the class EndRoom gets none. UnderRoom and Null are not expected
// in the upper grid and are only logged.
static void MarkKindOfRoom(DungeonRoom& room) {
    using Icon = LittleMapManager::RoomIconType;
    const auto add = [&](Icon icon) {
        LittleMapManager::ChangeMapIcon(room, icon, LittleMapManager::ActionType::Add);
    };
    switch (room.RoomClass) {
    case ClassOfRoom::BossRoom:
        return add(Icon::BossRoom);
    case ClassOfRoom::MerchantRoom:
        return add(Icon::MerchantRoom);
    case ClassOfRoom::SafeRoom:
        return add(Icon::EndRoom);
    case ClassOfRoom::Normal:
    case ClassOfRoom::Origin:
    case ClassOfRoom::EndRoom:
    case ClassOfRoom::TutorialRoom:
        return;
    case ClassOfRoom::UnderRoom:
    case ClassOfRoom::Null:
        engine::LogError("检测到未定义房间类型 ： {}", room.Object().Name());
    }
}

void LittleMapManager::InitMapRoomPosMatrix() {
    // Added after the zoom, so it stays the same at any scale. With a default scale of 2.8, a grid
    // three steps wide gives 3 * 40 * 2.8 + 364 = 700.
    static constexpr Vec2 k_margin{364, 56};

    engine::Pool& pool = engine::Pool::Create(k_mapPoolName);
    for (DungeonRoom* room : QzDungeonGenerator::Instance()->UpperRooms()) {
        const Vec2 place{float(room->Coordinate[0]), float(room->Coordinate[1])};
        auto& cell = *pool.Spawn(*GenerLMRoom, RoomAnchorParent.Get()).Find<LittleMapRoom>();
        engine::Rectangle::Of(cell.Object()).SetAnchoredPosition(place * k_gridStep);
        // Hides the cell before its icon is spawned. The icon's parent is then inactive, so a boss
        // or merchant is not given away until the cell changes its state.
        cell.InitData(*room);
        m_cells.push_back(&cell);
        MarkKindOfRoom(*room);
        m_least = {std::min(m_least.x, place.x), std::min(m_least.y, place.y)};
        m_most = {std::max(m_most.x, place.x), std::max(m_most.y, place.y)};
    }
    LittleMapGroup->SetSize((m_most - m_least) * k_gridStep * ScaleDefaultTimes + k_margin);
}

// Searches the cells one by one. Null comes back for a null room, without a map, and for a room
// that has no cell, so callers have to check.
LittleMapRoom* LittleMapManager::CellOf(const DungeonRoom* room) {
    if (_ins && room)
        for (const auto& cell : _ins->m_cells)
            if (cell->RelativeDungRoom() == room) return cell.Get();
    return nullptr;
}

// An under-room is shown as the room from which one gets there.
static DungeonRoom* OnTheMap(DungeonRoom* room) {
    if (!room || room->RoomClass != ClassOfRoom::UnderRoom) return room;
    return room->URPortal ? room->URPortal->LinkedRoom() : nullptr;
}

void LittleMapManager::ResetLittleMapPos() {
    if (!_ins) return;
    _ins->GetCurPlayerRelativePosition();
    _ins->ZoomAndCentre();
}

// Does nothing while the player stays in the same room or is in one without a cell; the room last
// marked then keeps its mark.
void LittleMapManager::GetCurPlayerRelativePosition() {
    DungeonRoom* room = DungeonRoom::OfThePlayer();
    LittleMapRoom* cell = CellOf(room);
    if (!cell || m_LastInsideRoom == cell) return;

    // Has to come before the neighbours are handled. The old room is usually one of them, and only
    // the state Normal withstands being set to UnExplored.
    if (m_LastInsideRoom) m_LastInsideRoom->ChangeRoomState(CellState::Normal);
    m_LastInsideRoom = cell;
    cell->ChangeRoomState(CellState::PlayerInside);
    for (DirOfDoor side : k_allSides)
        if (LittleMapRoom* neighbour = CellOf(room->LinkedRoom(side))) {
            neighbour->ChangeRoomState(CellState::UnExplored);
            // Each cell draws its own half of a corridor. The neighbour to the right shows its
            // left half here, while the player's cell has drawn its halves on becoming
            // PlayerInside.
            neighbour->ShowSpecificLink(Opposite(side));
        }
}

void LittleMapManager::ZoomAndCentre() {
    if (!m_LastInsideRoom) return;
    const Vec2 place = engine::Rectangle::Of(m_LastInsideRoom->Object()).AnchoredPosition();
    LittleMapGroup->Object().SetLocalScale({ScaleDefaultTimes, ScaleDefaultTimes, 1});
    // The position is not scaled along with the group, hence the factor: at scale 2.8 a cell at
    // (80, 40) needs the group at (-224, -112) to cancel its offset.
    LittleMapGroup->SetAnchoredPosition(place * -ScaleDefaultTimes);
}

// ---- Icons

void LittleMapManager::ChangeMapIcon(DungeonRoom& room, RoomIconType type, ActionType action) {
    using ZoDirovu::Data::IconManager;
    using Icon = IconManager::RoomMapIcon;

    if (action == ActionType::Remove && type != RoomIconType::LootBox)
        return engine::LogInfo("default case ，尝试移除未定义类型icon");
    // Only loot boxes are passed on from an under-room to the room above. Other icons need a room
    // with a cell of its own.
    LittleMapRoom* cell = CellOf(type == RoomIconType::LootBox ? OnTheMap(&room) : &room);
    if (!cell) return;

    const auto spawn = [&](Icon icon) {
        return cell->SpawnLootIcon(IconManager::GetIconPre(icon));
    };
    switch (type) {
    case RoomIconType::LootBox: {
        int& boxes = cell->RelativeDungRoom()->LootBoxNum;
        // Counted on the room of the cell, so boxes above and below share one number. With one in
        // each it is 2; the first removal leaves 1 and the icon, the second takes both away, and a
        // further one stays at 0.
        boxes = std::max(boxes + (action == ActionType::Add ? 1 : -1), 0);
        if (boxes == 0)
            cell->Remove(cell->SpawnedLootBoxIcon);
        else if (!cell->SpawnedLootBoxIcon)
            cell->SpawnedLootBoxIcon = spawn(Icon::LootBox);
        return;
    }
    case RoomIconType::UnderRoom:
        // Repeated calls, as from ShowWholeMap, neither stack icons nor turn a completed portal
        // back into an open one.
        if (!cell->SpawnedDoorIcon) cell->SpawnedDoorIcon = spawn(Icon::UnderRoomPortal);
        return;
    case RoomIconType::UnderRoom_Complete:
        if (!cell->SpawnedDoorIcon) return;
        // The old icon goes before the reference is overwritten, as nothing else here could return
        // it to its pool.
        cell->Remove(cell->SpawnedDoorIcon);
        cell->SpawnedDoorIcon = spawn(Icon::UnderRoomPortalComplete);
        return;
    case RoomIconType::EndRoom:
        return cell->ShowTypeIcon(IconManager::GetIconPre(Icon::EndRoom));
    case RoomIconType::BossRoom:
        return cell->ShowTypeIcon(IconManager::GetIconPre(Icon::Boss));
    case RoomIconType::MerchantRoom:
        return cell->ShowTypeIcon(IconManager::GetIconPre(Icon::MerchantRoom));
    case RoomIconType::OriginRoom:
        return;
    }
}

// ---- All of it

void LittleMapManager::ShowWholeMap() {
    if (!_ins) return;
    for (const auto& cell : _ins->m_cells) {
        DungeonRoom* room = cell->RelativeDungRoom();
        if (!room) continue; // the run is over
        // Visited rooms in state Normal ignore this, but the player's own cell does not. That is
        // why it is marked again after the loop.
        cell->ChangeRoomState(CellState::UnExplored);
        cell->ShowLink();
        if (room->URPortal && room->URPortal->LinkedRoom())
            ChangeMapIcon(*room, RoomIconType::UnderRoom, ActionType::Add);
    }
    if (LittleMapRoom* cell = CellOf(OnTheMap(DungeonRoom::OfThePlayer())))
        cell->ChangeRoomState(CellState::PlayerInside);
}

// Takes back what ShowWholeMap revealed. Hiding a cell completely clears its corridors and icons;
// it then reappears only if it borders an explored room, with just the halves that lead to such
// rooms. In a row of rooms where the first two are explored, the third stays as unexplored and the
// fourth vanishes.
void LittleMapManager::HideUnexploredRoom() {
    if (!_ins) return;
    for (const auto& cell : _ins->m_cells) {
        const DungeonRoom* room = cell->RelativeDungRoom();
        if (!room || room->HasBeenExplored) continue;

        cell->Remove(cell->SpawnedDoorIcon);
        cell->ChangeRoomState(CellState::HideAll);
        for (DirOfDoor side : k_allSides)
            if (const DungeonRoom* next = room->LinkedRoom(side); next && next->HasBeenExplored) {
                cell->ChangeRoomState(CellState::UnExplored);
                cell->ShowSpecificLink(side);
            }
    }
}

// ---- Opening and closing

void LittleMapManager::ToggleMap(bool open) {
    if (_ins) open ? _ins->Enter() : _ins->Leave();
}

void LittleMapManager::ToggleWholeScroll() {
    const Player* player = Player::Current();
    if (!player || player->IsDead() ||
        MainLevelScene::Instance()->GamePart() != PartOfGame::InDungeon)
        return;
    // With another window open neither branch applies, so the map does not push it aside.
    if (Current() == this) {
        engine::LogInfo("Leave by toggle ?");
        Leave();
    } else if (!Current())
        Enter();
}

// The ban check sits in the override, so ToggleMap and ToggleWholeScroll both meet it without
// asking themselves.
void LittleMapManager::Enter() {
    if (CanShowLMap()) Window::Enter();
}

// Needs a current player. The permit is withdrawn in the name of this object, and LeaveImpl must
// return it under the same one.
void LittleMapManager::EnterImpl() {
    Player& player = *Player::Current();
    ResetLittleMapPos();
    player.TogglePlayerActionPermitByMap(false, Object());
    if (player.CurrentWeapon()) player.CurrentWeapon()->InterruptFire();
    MainLevelScene::ChangeTimeScale(0);
}

void LittleMapManager::LeaveImpl() {
    Player::Current()->TogglePlayerActionPermitByMap(true, Object());
    MainLevelScene::ChangeTimeScale(1);
    engine::World::Current().Get<engine::EventSystem>().Select(nullptr);
}

// Only the direction of the wheel counts, one fixed step a frame, so it works with time stopped.
// The limit is tested before the step, which lets the zoom end up to one step beyond: at a limit
// of 3.5, a zoom of 3.5 still becomes 3.55.
void LittleMapManager::OnFrame() {
    static constexpr float k_zoomStep = 0.05f;

    const float wheel = engine::World::Current().Get<engine::Input>().Axis("Mouse ScrollWheel");
    float zoom = LittleMapGroup->Object().LocalScale().x;
    if (wheel < 0 && zoom >= ScaleLowerLim)
        zoom -= k_zoomStep;
    else if (wheel > 0 && zoom <= ScaleUpperLim)
        zoom += k_zoomStep;
    else
        return;
    LittleMapGroup->Object().SetLocalScale({zoom, zoom, 1});
}

// ---- Bans

bool LittleMapManager::CanShowLMap() { return _ins && _ins->BanShowLMapGoList.IsEmpty(); }

// False places a ban for the source and true lifts it. The map may open again once no source has
// one left.
void LittleMapManager::ToggleLMapShowPermission(bool toggle, const engine::SceneObject& source) {
    if (_ins && MainLevelScene::Instance()->GamePart() == PartOfGame::InDungeon)
        _ins->BanShowLMapGoList.Toggle(toggle, source);
}

void LittleMapManager::CloseMapAndBanShow(const engine::SceneObject& source) {
    ToggleMap(false);
    ToggleLMapShowPermission(false, source);
}

// Drops the bans of all sources at once and, unlike lifting them singly, in any part of the game.
void LittleMapManager::CleanLMapShowLimit() {
    if (_ins) _ins->BanShowLMapGoList.Clear();
}
