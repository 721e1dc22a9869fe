/*
 * Draws the rooms next to the player's own as squares, with the roads that lead to them. Each
 * change of room reaches UpdateMiniMap, and ShowNeighbours then sets every side anew, so nothing
 * carries over from the room before. MiniMapShowOriginRoomAround takes the same path for the room
 * at {0, 0}, but leaves its neighbours looking unexplored.
 */
#include "ui/map/mini_map_widget.h"

#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "dungeon/generator/dungeon_generator.h"
#include "engine/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "ui/map/little_map_manager.h"

void MiniMapWidget::Describe(engine::Fields<MiniMapWidget>& fields) {
    using W = MiniMapWidget;
    fields.Add<&W::m_mapBtn, &W::MiniMapRoadList, &W::MiniMapNearbyRoomList, &W::UnexploredRoomImg,
               &W::ExploredRoomImg, &W::m_belowGround>();
}

void MiniMapWidget::OnCreate() {
    Widget::OnCreate();
    m_mapBtn->OnClicked.Connect(this, [] {
        if (Player::Current() && Player::Current()->IsFreeToAct())
            LittleMapManager::ToggleMap(true);
    });
    Player::ForEachPlayer(this, [this](Player& player) {
        player.OnRelativeDungRoomChange.Connect(this, &MiniMapWidget::UpdateMiniMap);
    });
}

void MiniMapWidget::UpdateMiniMap(DungeonRoom* room) {
    if (room) ShowNeighbours(*room, true);
}

void MiniMapWidget::MiniMapShowOriginRoomAround() {
    if (const DungeonRoom* origin = QzDungeonGenerator::Instance()->GetARoomByCoordinate({0, 0}))
        ShowNeighbours(*origin, false);
}

void MiniMapWidget::ShowNeighbours(const DungeonRoom& room, bool tellsExplored) {
    m_belowGround->SetActive(room.RoomClass == DungeonRoom::ClassOfRoom::UnderRoom);
    for (DirOfDoor side : k_allSides) {
        const DungeonRoom* neighbour = room.LinkedRoom(side);
        // The value of the side is the index into both lists, so their order in content must match
        // DirOfDoor; at() throws when one is too short.
        engine::Image& square = *MiniMapNearbyRoomList.at(size_t(side));
        MiniMapRoadList.at(size_t(side))->Object().SetActive(neighbour);
        square.Object().SetActive(neighbour);
        const bool isExplored = tellsExplored && neighbour && neighbour->HasBeenExplored;
        // A side without a neighbour gets the unexplored picture, unseen because its square is
        // hidden.
        square.SetPicture((isExplored ? ExploredRoomImg : UnexploredRoomImg).Get());
    }
}
