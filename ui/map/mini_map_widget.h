#pragma once

#include "ui/framework/widget.h"

namespace engine {
class Button;
class Image;
class Picture;
} // namespace engine

class DungeonRoom;

// The player's room and its neighbours, in the corner of the screen. A tap opens the whole map.
class MiniMapWidget final : public Kelvane::Widget {
public:
    static void Describe(engine::Fields<MiniMapWidget>& fields);

    void UpdateMiniMap(DungeonRoom* room);
    void MiniMapShowOriginRoomAround(); // as it is before anything has been explored

    void OnCreate() override;

private:
    void ShowNeighbours(const DungeonRoom& room, bool tellsExplored);

    engine::Ref<engine::Button> m_mapBtn;
    engine::Ref<engine::SceneObject> m_belowGround; // for an under-room, which has no neighbours
    // Up, down, left, right
    std::vector<engine::Ref<engine::Image>> MiniMapRoadList, MiniMapNearbyRoomList;
    engine::Ref<const engine::Picture> UnexploredRoomImg, ExploredRoomImg;
};
