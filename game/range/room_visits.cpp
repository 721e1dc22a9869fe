/*
 * Spawns any room of the catalogue beside the range and moves the player into it. VisitRoom clears
 * away the last visit, enters the region of the new room, spawns and prepares the room, and only
 * then tells it that the player has come. The rooms scene calls it again for each turn of a page.
 * A table of folders gives both the region of a room and the order of the pages.
 */
#include "game/range/room_visits.h"

#include "actors/player/player.h"
#include "dungeon/doors/door.h"
#include "dungeon/doors/room_areas.h"
#include "dungeon/generator/dungeon_data.h"
#include "dungeon/generator/dungeon_generator.h"
#include "engine/app/application.h"
#include "engine/content/catalogue.h"
#include "engine/input/input.h"
#include "engine/pool.h"
#include "game/flow/level/main_level_scene.h"
#include "game/range/range.h"
#include "game/range/range_room.h"
#include "game/stage/camera_controller.h"
#include "world/transport/carrying.h"

using ZoDirovu::DungeonLevel;

// The order counts: AllRooms lists the rooms by it, and LevelOf takes the first folder that is
// among a room's labels.
static constexpr std::pair<std::string_view, DungeonLevel> k_roomFolders[] = {
    {"Desert", DungeonLevel::Desert},
    {"Forest", DungeonLevel::Forest},
    {"Station", DungeonLevel::SpaceStation},
    {"Cyber", DungeonLevel::Cyberspace},
};

std::vector<engine::Template*> AllRooms() {
    std::vector<engine::Template*> rooms;
    for (const auto& [folder, level] : k_roomFolders)
        std::ranges::copy(engine::Catalogue::Get().WithLabels<engine::Template>({"Rooms", folder}),
                          std::back_inserter(rooms));
    return rooms;
}

static DungeonLevel LevelOf(const engine::Template& room) {
    for (const auto& [folder, level] : k_roomFolders)
        if (std::ranges::count(room.Labels(), folder)) return level;
    return DungeonLevel::Desert;
}

static void OpenAllWaysAround(DungeonRoom& room, DungeonLevel level) {
    const auto& configs = DungeonData::Instance().LevelConfigs();
    DoorTemplates doors{};
    // The level needs a record in the configs, as the search result is used directly.
    for (const auto& door :
         std::ranges::find(configs, level, &DungeonConfigRecord::level)->doorRefs)
        doors[door->Root().Find<Door>()->DoorDirectionType] = &door->Root();

    for (const DirOfDoor side : k_allSides) room.OpenTheWay(side, doors);
    for (const auto& way : room.ActivedNewAreaList) {
        way->LinkedRoom = &room;
        // The list is read by the number of a side, so it must hold one way for each side in the
        // order of those numbers. All ways are opened before this loop, because each looks up its
        // opposite.
        way->LinkedPos =
            room.ActivedNewAreaList[size_t(Opposite(way->Side()))]->PosForEnterRoom.Get();
    }
}

DungeonRoom& VisitRoom(const engine::Template& source, Visit visit) {
    static constexpr engine::Vec3 k_besideTheRange{200, 0, 0};

    if (!Range::Room()) throw std::invalid_argument("that is done on the range only");
    // The door that covers the picture is one of those that go, and could not uncover it.
    if (Carrying::IsUnderWay()) throw std::invalid_argument("the player is on the way elsewhere");
    MainLevelScene& level = *MainLevelScene::Instance();
    QzDungeonGenerator& generator = *QzDungeonGenerator::Instance();
    Range::Room()->SetTargetsUp(false);
    // Clearing has to come before the spawn below, or the new room would go with the old one.
    generator.DespawnPools();
    level.EnemyPool().DespawnAll();
    generator.EnterLevel(LevelOf(source));

    auto& room =
        *generator.DungRoomPool().Spawn(source.Root(), k_besideTheRange).Find<DungeonRoom>();
    if (room.DoorTransParent) OpenAllWaysAround(room, LevelOf(source));
    room.InitRoomData();
    // Set after the room's data is ready and before the room hears of the player, so that it
    // already counts as cleared when he enters.
    if (visit == Visit::InPeace) room.SetIsCleared(true);

    Player::Current()->AssignNewPosition(room.ArrivalPlace());
    room.FrameView();
    level.MainCamControl().ResetCamPos(room.ArrivalPlace());
    room.OnPlayerEnterRoom();
    return room;
}

static engine::Task<> TurnThroughTheRooms() {
    const auto& input = engine::World::Current().Get<engine::Input>();
    const auto turned = [&] {
        return int(input.IsPressed("PageDown")) - int(input.IsPressed("PageUp"));
    };
    const auto rooms = AllRooms();

    // VisitRoom throws without a range, so the first visit waits for the player to arrive there.
    co_await engine::Until([] { return Range::Room() && Range::Room()->CurIfPlayerInRoom; });
    // Adding the size lets the page wrap both ways: with 10 rooms, Page Up on page 0 gives (0 + 10
    // - 1) % 10 = 9.
    for (size_t page = 0; Range::Room();
         page = (page + rooms.size() + size_t(turned())) % rooms.size()) {
        VisitRoom(*rooms[page], Visit::InPeace);
        engine::World::Current().Get<engine::Application>().ShowMessage(rooms[page]->Key());
        // Without this frame the same key press would still count and turn another page.
        co_await engine::NextFrame();
        co_await engine::Until(turned);
    }
}

engine::SceneSource RoomsScene() {
    return {"Rooms", [] {
                RangeScene().create();
                TurnThroughTheRooms();
            }};
}
