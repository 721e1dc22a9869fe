/*
 * Takes the player through a real run without playing it: to another sub-level, through the way
 * that leads on, or down to the under-room. Most of it comes down to placing the player in front
 * of a thing and using it a moment later. Requests that are refused throw before the player is
 * moved.
 */
#include "game/range/run_shortcuts.h"

#include "actors/player/player.h"
#include "dungeon/doors/room_areas.h"
#include "dungeon/generator/dungeon_data.h"
#include "dungeon/generator/dungeon_generator.h"
#include "dungeon/rooms/cabins.h"
#include "dungeon/under_rooms/under_room.h"
#include "game/flow/level/main_level_scene.h"
#include "npc/dungeon/safe_room_npcs.h"
#include "ui/framework/window.h"
#include "world/transport/boss_room_door_portal.h"
#include "world/transport/under_room_portal.h"

void SkipToSubLevel(ZoDirovu::DungeonLevel level, int subLevelIndex) {
    if (LevelDungeon::Current() != QzDungeonGenerator::Find())
        throw std::invalid_argument("this is no run through the dungeon");
    if (!DungeonData::Instance().SkipTo(level, subLevelIndex))
        throw std::invalid_argument("there is no such sub-level");
    MainLevelScene::Instance()->MoveToNextSubLevel();
}

// The wait lets the game notice where the player now stands. The thing may be gone by then, in
// which case nothing happens.
static engine::Task<> UseWhenNoticed(engine::SpawnRef<InteractiveObj> thing) {
    co_await engine::Seconds(0.1);
    if (thing) thing->OnBeInteracted();
}

void StepUpAndUse(InteractiveObj& thing) {
    static constexpr engine::Vec3 k_inFront{0, -0.6f};
    Player::Current()->AssignNewPosition(thing.Object().Position() + k_inFront);
    UseWhenNoticed(&thing);
}

static engine::Task<> FollowWithoutChoosing(Yhoundeh& guide) {
    StepUpAndUse(guide);
    // The guide is used after 0.1 seconds, so 0.15 leaves time for the offer to open.
    co_await engine::Seconds(0.15);
    if (auto* offer = Kelvane::Window::Current()) offer->Leave();
}

void WalkOn() {
    DungeonRoom& room = *Player::Current()->RelativeDungRoom();
    // Comes before the check below: the portal of an under-room is used whether or not the room is
    // cleared.
    if (room.RoomClass == DungeonRoom::ClassOfRoom::UnderRoom) return StepUpAndUse(*room.URPortal);
    if (!room.IsCleared()) throw std::invalid_argument("the room is not cleared");

    if (room.MyBossRoomPortal) return StepUpAndUse(*room.MyBossRoomPortal);
    if (auto* cabin = room.Object().FindBelow<BossRoomCabin>()) return StepUpAndUse(*cabin);
    if (auto* guide = room.Object().FindBelow<Yhoundeh>(); guide && guide->Object().Active())
        return void(FollowWithoutChoosing(*guide));
    if (room.ActivedNewAreaList.empty()) throw std::invalid_argument("no way leads on");
    // Where several ways are open, the last one of the list is taken.
    Player::Current()->AssignNewPosition(
        room.ActivedNewAreaList.back()->ExitTriggerArea->Object().Position());
}

void WalkDown() {
    const auto& underRooms = QzDungeonGenerator::Instance()->UnderRooms();
    if (underRooms.empty()) throw std::invalid_argument("this sub-level has no under-room");

    // Only the first under-room of the list is used, and the room above it need not be the one the
    // player is in.
    DungeonRoom& above = *underRooms.front()->UpperRoom();
    above.ClearRoomFunctionally();
    above.OnPlayerEnterRoom();
    StepUpAndUse(*above.URPortal);
}
