/*
 * Wakes a room when the player comes in and lets it sleep when the player goes. OnPlayerEnterRoom
 * first sends the previous room to sleep through its OnExitRoom, then takes the player over,
 * starts what moves in the room, and goes by m_isCleared to either open doors or a fight behind
 * closed ones. Music and camera are set on the way. OnExitRoom takes back sorting, animation,
 * traps, tips and NPCs, but leaves the room's object active under its mask.
 */
#include "actors/player/player.h"
#include "dungeon/doors/door.h"
#include "dungeon/doors/room_areas.h"
#include "dungeon/dungeon_room.h"
#include "dungeon/generator/dungeon_generator.h"
#include "enemies/enemy.h"
#include "engine/drawing/camera.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "npc/basic_npc.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/map/little_map_manager.h"
#include "world/basic_gizmos.h"
#include "world/transport/boss_room_door_portal.h"
#include "world/transport/transport_machine.h"
#include "world/transport/under_room_portal.h"
#include "world/traps/basic_trap.h"

#include <algorithm>
#include <ranges>

// A room is awake for as long as the player is in it.

DungeonRoom* DungeonRoom::OfThePlayer() {
    return Player::Current() ? Player::Current()->RelativeDungRoom() : nullptr;
}

void DungeonRoom::OnPlayerEnterRoom() {
    Player& player = *Player::Current();
    Object().SetActive(true);
    ToggleRoomMask(false);
    // Must precede AssignRelativeRoom, after which the player no longer knows the room left
    // behind. Entering the same room again does not put it to sleep.
    if (DungeonRoom* left = player.RelativeDungRoom(); left && left != this) left->OnExitRoom();
    FrameView();
    player.AssignRelativeRoom(this);
    CurIfPlayerInRoom = true;
    player.AmActionOnOwnerEnterNewRoom();
    ToggleRoomObjRenderSort(true);
    ToggleRoomGizmosAnimator(true);
    AllTrapEnterWork();

    const bool isBackInBattle = IsBattleOpen();
    // The exchange lets the discovery happen on the first visit only. It is not reached when the
    // player returns to an open battle, so HasBeenExplored then stays as it was.
    if (!isBackInBattle && !std::exchange(HasBeenExplored, true)) {
        if (auto* generator = QzDungeonGenerator::Find()) generator->HandleOnDiscoveredRoom(*this);
        player.TriggerOnEnterUnexpRoomPAb();
    }
    if (m_isCleared) {
        ToggleMyRoomTPM(true);
        if (IfAutoOpenDoorOnCleared) OpenRoomAllDoors();
        if (LeadsDown()) ShowWayDown();
    } else if (RoomClass != ClassOfRoom::UnderRoom && !isBackInBattle) {
        if (RoomClass == ClassOfRoom::BossRoom)
            player.StopHurrying(); // the fight begins when the boss has made its entrance
        else
            BeginCombat();
        CloseRoomAllDoors();
        HideMapWidget();
    }
    LittleMapManager::ResetLittleMapPos();
    PlayMusicOfEntry();
    if (URPortal) URPortal->ToggleRenderSort(true);
    for (const auto& npc : RelativeNPCList) npc->ActiveNPC();
}

void DungeonRoom::PlayMusicOfEntry() const {
    using enum ClassOfRoom;
    using Music = AudioManager::TypeOfBGM;
    AudioManager& audio = *AudioManager::Instance();

    // Started only if another track is playing, so the music runs on from one normal room to the
    // next. It comes before the settings below, which act on the current track.
    if (RoomClass == Normal && audio.CurBGMType() != Music::Combat_Normal)
        audio.PlayAssignedBGM(Music::Combat_Normal, AudioManager::TypeOfBGMLinkUp::Immediately);

    // The first branch takes uncleared normal and boss rooms, so the later ones meet these two
    // only when cleared: a normal room then gets the after-battle sound and a boss room the
    // peaceful one. A class that no branch names changes nothing.
    if ((RoomClass == Normal || RoomClass == BossRoom) && !m_isCleared)
        audio.RecoverCurBGMToOrigin();
    else if (RoomClass == Normal)
        audio.SetCurBGMLFPass_AfterBattle();
    else if (RoomClass == Origin || RoomClass == UnderRoom || RoomClass == BossRoom)
        audio.SetCurBGMLFPass_TotalPeace();
    else if (RoomClass == SafeRoom)
        audio.StopCurBGM(MusicObj::TypeOfMusicStop::FadeGradually);
}

void DungeonRoom::OnExitRoom() {
    CurIfPlayerInRoom = false;
    ToggleRoomObjRenderSort(false);
    ToggleVDoorRenderSort(false);
    ToggleRoomGizmosAnimator(false);
    AllTrapQuitWork();
    ToggleRoomMask(true);
    if (Player* player = Player::Current()) player->StopMovingSE();
    CloseTips();
    if (URPortal) URPortal->ToggleRenderSort(false);
    for (const auto& npc : RelativeNPCList) npc->InactiveNPC();
}

void DungeonRoom::CloseTips() {
    if (auto* display = BattleInfoShowMng::Find()) display->DespawnAllEnemyPosTip();
    for (const auto& door : Doors)
        if (door) door->CloseDoorPosTip();
    if (MyBossRoomPortal) MyBossRoomPortal->CloseTip();
    if (URPortal) URPortal->ClosePosTip();
}

engine::Vec3 DungeonRoom::ArrivalPlace() const {
    // The marked place comes first, then the transport machine, then the room's own position.
    if (m_arrivalPlace) return m_arrivalPlace->Position();
    return (MyTPM ? MyTPM->Object() : Object()).Position();
}

// By a door that the player knows from the other side.
engine::Vec3 DungeonRoom::RescuePlace() const {
    // OpenTheWay appends, so going backwards tries the newest doorway first. If Up was opened
    // before Down and both lead to explored rooms, the player is put at Down.
    for (const auto& doorway : ActivedNewAreaList | std::views::reverse)
        if (doorway->LinkedRoom && doorway->LinkedRoom->HasBeenExplored)
            return doorway->PosForEnterRoom->Position();
    return ArrivalPlace();
}

// At a wall the mecha stands that far out of the picture's middle, so that the room fills the
// screen and not the dark around it. Any further, and it would come below the thumbs' buttons.
// Where nobody fights that does no harm, and a small room stands still in the picture.
void DungeonRoom::FrameView() const {
    static constexpr engine::Vec2 k_furthest{0.375f, 0.5f}; // of the way to the picture's edge
    static constexpr float k_furthestInPeace = 0.6f;
    static constexpr engine::Vec2 k_upperWall{0, 1};

    if (RoomGroundCollList.empty()) return;
    // Starts from a real floor and grows; empty bounds at zero would draw the origin into the
    // picture.
    engine::Bounds ground = RoomGroundCollList.front()->Bounds();
    for (const auto& floor : RoomGroundCollList) {
        const auto [least, most] = floor->Bounds();
        ground.least = {std::min(ground.least.x, least.x), std::min(ground.least.y, least.y)};
        ground.most = {std::max(ground.most.x, most.x), std::max(ground.most.y, most.y)};
    }
    CameraController& camera = MainLevelScene::Instance()->MainCamControl();
    const engine::Vec2 half = ground.Size().XY() * 0.5f, reach = camera.MainCam().Reach();
    // With a reach of 8 across and a ground 8 wide, half is 4. The usual share is 0.375 * 8 / 4 =
    // 0.75, but in a room cleared from the beginning 4 is less than 0.6 * 8 = 4.8, so it becomes
    // 1. At half 12 the share is 0.25, and at half 2 it would be 1.5, which the cap brings down to
    // 1.
    const bool standsStill = IfClearedAtBegin && half.x < k_furthestInPeace * reach.x;
    camera.LeanTowards(ground.Center().XY() + k_upperWall,
                       {standsStill ? 1 : std::min(k_furthest.x * reach.x / half.x, 1.0f),
                        std::min(k_furthest.y * reach.y / half.y, 1.0f)});
}

// ---- What wakes up and falls asleep

void DungeonRoom::ToggleRoomMask(bool isShown) {
    if (RoomMask) RoomMask->SetActive(isShown);
    // The reverse of the mask: these nodes show only while the room is uncovered.
    for (const Node& node : m_air) node->SetActive(!isShown);
}

void DungeonRoom::ToggleMyRoomTPM(bool toggle) {
    if (toggle && MyTPM) MyTPM->ActiveTPMachine();
}

void DungeonRoom::UpdateNeedRenderSortObjList(BasicObj& obj, bool isSorted) {
    // Told even when the object is being taken off the list, so it knows its room either way.
    // Those on the list follow the room's later waking and sleeping; the toggle at the end covers
    // the present moment.
    obj.SetRelativeDungRoom(this);
    if (isSorted)
        NeedSortRenderObjList.Add(obj);
    else
        NeedSortRenderObjList.Remove(obj);
    obj.ToggleRenderSort(isSorted);
}

void DungeonRoom::ToggleRoomObjRenderSort(bool toggle) {
    // Enemies are reached through their own list and need no entry in NeedSortRenderObjList.
    for (Enemy& enemy : CurRoomAliveEnemyList) enemy.ToggleRenderSort(toggle);
    for (BasicObj& piece : NeedSortRenderObjList) piece.ToggleRenderSort(toggle);
}

void DungeonRoom::ToggleVDoorRenderSort(bool toggle) {
    for (const DirOfDoor side : {DirOfDoor::Up, DirOfDoor::Down})
        if (Doors[side]) Doors[side]->ToggleRenderSort(toggle);
}

void DungeonRoom::ToggleRoomGizmosAnimator(bool toggle) {
    for (BasicGizmos& gizmo : RoomAnimedGizmosList) gizmo.ToggleMyAnimator(toggle);
}

void DungeonRoom::AllTrapEnterWork() {
    // Traps without the flag are not started by the player's arrival. On leaving, all are stopped,
    // whatever set them going.
    for (BasicTrap& trap : RoomTrapList)
        if (trap.IfEnterWorkOnRoomActive) trap.EnterWork();
}

void DungeonRoom::AllTrapQuitWork() {
    for (BasicTrap& trap : RoomTrapList) trap.QuitWork();
}
