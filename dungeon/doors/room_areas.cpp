/*
 * Gathers the pieces on each side of a room and carries the player through its doorways. The exit
 * trigger starts the transport of its area: the curtain falls, the player is put down and entered
 * into the linked room in the dark, and the curtain rises. InitNewArea has to run first, as it
 * ties area, room, door and trigger together.
 */
#include "dungeon/doors/room_areas.h"

#include "actors/player/player.h"
#include "dungeon/doors/door.h"
#include "dungeon/dungeon_room.h"
#include "dungeon/parts_on_children.h"
#include "engine/fields.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "ui/framework/window.h"
#include "world/basic_gizmos.h"
#include "world/interactive/interactive_obj.h"
#include "world/transport/carrying.h"

void ChangableRoomArea::Describe(engine::Fields<ChangableRoomArea>& fields) {
    using A = ChangableRoomArea;
    fields.Add<&A::m_AreaDir, &A::OriSortGizParentGroup, &A::OriAnimedGizParentGroup>();
}

void ChangableRoomArea::AssignRenderSortObj() {
    const auto pieces = PartsOnChildren<BasicObj>(OriSortGizParentGroup);
    const auto gizmos = PartsOnChildren<BasicGizmos>(OriAnimedGizParentGroup);
    // Replaces the old content, so gathering twice does not double the lists.
    NeedRenderSortObjList.assign(pieces.begin(), pieces.end());
    AreaAnimedGizmosList.assign(gizmos.begin(), gizmos.end());
    // Hands on MyDungRoom, which the room must have set before this call.
    for (BasicObj* piece : pieces) piece->AssignRelativeRoom(MyDungRoom);
}

// ---- Doorways

void RoomNewArea::Describe(engine::Fields<RoomNewArea>& fields) {
    fields.Base<ChangableRoomArea>();
    fields.Add<&RoomNewArea::ExitTriggerArea, &RoomNewArea::PosForEnterRoom>();
}

void RoomNewArea::InitNewArea(DungeonRoom& room) {
    RelativeRoom = &room;
    // Side() casts the area's direction, so AREA_DIRECTION and DirOfDoor must keep the same order.
    RelativeDoor = room.Doors[Side()];
    RelativeDoor->SetRelativeDungRoom(&room);
    if (ExitTriggerArea) ExitTriggerArea->InitExitTriggerArea(*this);
}

engine::Routine RoomNewArea::TransportIntoLinkedRoom(Player& player) {
    using enum SceneCurtainCtrl::TypeForUse;
    static constexpr double k_inTheDark = 0.2;
    static constexpr double k_untilItMayAct = 0.1;

    // Touching the trigger again during a passage does nothing, nor does a doorway that leads
    // nowhere.
    if (Carrying::IsUnderWay() || !LinkedRoom) co_return;
    // A dash goes on behind the workshop, and so would the next battle.
    if (Kelvane::Window::Current()) Kelvane::Window::Current()->Leave();

    MainLevelScene& level = *MainLevelScene::Instance();
    player.StopMovingSE();
    player.OnPlayerLeaveCurRoom();
    player.SuspendAllBehaviour();
    // A local of the routine, so it lives through both waits and ends with the routine.
    const Carrying carrying(Object(), {.weaponMarker = true});
    PlayBGMForLinkedRoom();
    level.FadeCurtainCover(PassRoomDoor);
    // Waits out the whole fade and a little more: a fade of 0.5 s gives 0.7 s, so the move is not
    // seen.
    co_await engine::Seconds(double(level.SceneCurtainController().FadeTimeWhenPassDoor) +
                             k_inTheDark);

    // Comes before the camera's reset, which reads the player's new position.
    carrying.PutDown(LinkedPos->Position());
    carrying.Enter(LinkedRoom.Get());
    level.MainCamControl().ResetCamPos(player.Position()); // while it is still dark
    level.FadeCurtainRemove(PassRoomDoor);
    co_await engine::Seconds(k_untilItMayAct);
}

void RoomNewArea::PlayBGMForLinkedRoom() const {
    using enum DungeonRoom::ClassOfRoom;
    using enum AudioManager::TypeOfBGMLinkUp;
    using Music = AudioManager::TypeOfBGM;
    AudioManager& audio = *AudioManager::Instance();

    if (LinkedRoom->RoomClass == Origin) audio.PlayAssignedBGM(Music::BornPlace, Immediately);
    // Rooms of other classes leave the music to others. Among normal rooms, coming from the origin
    // changes it at once, an uncleared one waits for the loop to end, and a cleared one keeps what
    // is playing.
    if (LinkedRoom->RoomClass != Normal) return;
    if (RelativeRoom->RoomClass == Origin)
        audio.PlayAssignedBGM(Music::Combat_Normal, Immediately);
    else if (!LinkedRoom->IsCleared())
        audio.PlayAssignedBGM(Music::Combat_Normal, WaitForLoopEnd);
}

void RoomExitTriggerArea::OnTriggerEnter(engine::Collider& other) {
    // Without an area, before InitExitTriggerArea, the trigger stays dead; anything but the
    // player's feet is ignored.
    if (MyRoomArea && InteractiveObj::IsPlayersFeet(other))
        Start(MyRoomArea->TransportIntoLinkedRoom(*Player::Current()));
}
