/*
 * Moves the player between places while actions and camera following are banned. The constructor
 * counts the carrying and sets the bans; End, called by hand or by the destructor, undoes both.
 * Between them the routine hides the player, moves the camera, puts the player down and enters the
 * room.
 */
#include "world/transport/carrying.h"

#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "dungeon/generator/dungeon_generator.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/map/little_map_manager.h"

engine::Routine Carrying::Beam(engine::Ref<engine::SceneObject> carrier, engine::Vec3 place,
                               engine::Ref<DungeonRoom> entered) {
    if (entered) entered->ToggleRoomMask(false); // the camera is there first

    // A local of the routine, so its destructor lifts the bans however the routine ends.
    Carrying carrying(*carrier, {.map = true});
    carrying.Vanish();
    co_await carrying.LookAhead(place, entered);
    carrying.Appear(place);
    carrying.Enter(entered.Get());
    // With the second in LookAhead, the player is hidden and banned for about 1.25 seconds; it
    // shows again when the routine ends.
    co_await engine::Seconds(0.25);
    if (auto* generator = QzDungeonGenerator::Find())
        generator->ToggleAllTransferActionPermit(true);
}

Carrying::Carrying(engine::SceneObject& carrier, AlsoBans bans)
    : m_carrier(&carrier), m_bans(bans) {
    s_underWay++;
    if (bans.map) LittleMapManager::ToggleMap(false);
    TogglePermits(false);
}

void Carrying::End() {
    // The destructor calls this again after an early End, and a second pass would count down
    // twice.
    if (std::exchange(m_hasEnded, true)) return;
    s_underWay--;

    // The count is already lowered here, so a scene that ends midway doesn't block the next
    // carrying. The bans can't be lifted without these objects.
    const bool sceneIsEnding = !m_carrier || !Player::Current() || !MainLevelScene::Instance() ||
                               !CameraManager::Find() || !BattleInfoShowMng::Find();
    if (sceneIsEnding) return;
    Show();
    TogglePermits(true);
}

void Carrying::TogglePermits(bool allow) const {
    MainLevelScene& level = *MainLevelScene::Instance();
    level.ToggleCameraFollowPlayer(allow, *m_carrier);
    level.TogglePlayerActionPermit(allow, *m_carrier);
    // Lifts only what was banned, as both calls read the same m_bans.
    if (m_bans.map) LittleMapManager::ToggleLMapShowPermission(allow, *m_carrier);
    if (m_bans.weaponMarker)
        BattleInfoShowMng::Instance()->ToggleWeaponRotHUDByGo(allow, *m_carrier);
}

void Carrying::Hide() {
    // The flag pairs the two moves: repeated calls to Hide or Show move the player once.
    if (!std::exchange(m_hidesThePlayer, true)) Player::Current()->MoveOutRenderSort();
}

void Carrying::Show() {
    if (std::exchange(m_hidesThePlayer, false)) Player::Current()->MoveInRenderSort();
}

void Carrying::Vanish() { Vanish(Player::Current()->Position()); }

void Carrying::Vanish(engine::Vec3 beamPlace) {
    MainLevelScene::Instance()->SpawnPlayerTransportEffect(beamPlace);
    AudioManager::Instance()->PlayTransportAwaySE(Player::Current()->Position());
    Hide();
}

engine::Routine Carrying::LookAhead(engine::Vec3 place, engine::Ref<DungeonRoom> room) const {
    co_await engine::Seconds(0.5);
    // Asked after the wait, since the player may have died during it; the camera then stays.
    if (IsAboard()) {
        if (room) room->FrameView();
        MainLevelScene::Instance()->MainCamControl().ResetCamPos(place.XY());
    }
    co_await engine::Seconds(0.5);
}

// Doesn't show the player, which stays hidden until Show or End.
void Carrying::Appear(engine::Vec3 place) const {
    MainLevelScene::Instance()->SpawnPlayerTransportEffect(place.XY());
    AudioManager::Instance()->PlayTransportArriveSE(place.XY());
    PutDown(place);
}

bool Carrying::IsAboard() { return !Player::Current()->IsDead(); }

void Carrying::PutDown(engine::Vec3 place) const {
    if (IsAboard()) Player::Current()->AssignNewPosition(place.XY());
}

void Carrying::Enter(DungeonRoom* room) const {
    if (room && IsAboard()) room->OnPlayerEnterRoom();
}
