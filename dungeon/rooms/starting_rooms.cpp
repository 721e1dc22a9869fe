/*
 * Stages the two rooms in which a sub-level can begin. The origin room lets its cabin fall, and
 * the cabin then calls back into the room's OnPlayerEnterRoom and later hands over control. The
 * safe room does without a cabin: it places the player, enters itself and hands over control after
 * a second. The same safe room class also serves as the last room of a sub-level, and then has
 * people and a loot box.
 */
#include "dungeon/rooms/starting_rooms.h"

#include "actors/player/player.h"
#include "dungeon/doors/door.h"
#include "dungeon/generator/dungeon_generator.h"
#include "dungeon/rooms/cabins.h"
#include "engine/base/random.h"
#include "engine/drawing/particle_emitter.h"
#include "engine/fields.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/loot/loot_manager.h"
#include "game/stage/camera_controller.h"
#include "npc/dungeon/safe_room_npcs.h"

static void PutPlayerAndCameraAt(const engine::SceneObject& place) {
    Player::Current()->AssignNewPosition(place.Position());
    MainLevelScene::Instance()->MainCamControl().ResetCamPos(place.Position());
}

// An unset character is passed over, so a room may lack some of them.
static void TogglePresence(const engine::Ref<SafeRoomNPC>& npc, bool isThere) {
    if (npc) isThere ? npc->ActiveNPC() : npc->InactiveNPC();
}

// ---- OriginDungRoom

void OriginDungRoom::Describe(engine::Fields<OriginDungRoom>& fields) {
    using R = OriginDungRoom;
    fields.Base<DungeonRoom>();
    fields.Add<&R::PlayerCabin, &R::CabinFallingSEPre, &R::CabinLandSEPre>();
}

void OriginDungRoom::InitWhenSpawned() {
    RoomClass = ClassOfRoom::Origin;
    DungeonRoom::InitWhenSpawned();
    // The cabin uses this reference unchecked when it falls, so it has to be set before the show
    // starts.
    PlayerCabin->MyOriRoom = this;
    ToggleRoomMask(false);
}

engine::SceneObject& OriginDungRoom::PlayerBornPoint() const {
    return *PlayerCabin->PlayerBornTrans;
}

engine::Vec3 OriginDungRoom::RescuePlace() const { return PlayerBornPoint().Position(); }

void OriginDungRoom::StartOriRoomShow() {
    Start(DelyWithFallSE());
    ToggleRoomMask(false);
}

engine::Routine OriginDungRoom::DelyWithFallSE() {
    PlayCabinFallingSE();
    co_await engine::Seconds(1);
    ShowCabinLand();
}

// The cabin is switched on before its routine plays the body's animator. The routine is started on
// the room, and the curtain goes up without waiting for the fall, which follows 0.1 seconds later.
void OriginDungRoom::ShowCabinLand() {
    PlayerCabin->Object().SetActive(true);
    Start(PlayerCabin->StartFallCabin());
    MainLevelScene::Instance()->ToggleGenerationCurtain(false);
}

void OriginDungRoom::PlayCabinFallingSE() const {
    PlaySound(CabinFallingSEPre, PlayerCabin->Object().Position());
}

void OriginDungRoom::PlayPreHeatBGM() {
    AudioManager::Instance()->PlayAssignedBGM(AudioManager::TypeOfBGM::BornPlace,
                                              AudioManager::TypeOfBGMLinkUp::Immediately);
}

// The falling cabin calls this too, so the player is at the born point before being hidden.
void OriginDungRoom::OnPlayerEnterRoom() {
    DungeonRoom::OnPlayerEnterRoom();
    PutPlayerAndCameraAt(PlayerBornPoint()); // also who comes back through the door
}

// ---- SafeDungeonRoom

void SafeDungeonRoom::Describe(engine::Fields<SafeDungeonRoom>& fields) {
    using R = SafeDungeonRoom;
    fields.Base<DungeonRoom>();
    fields.Add<&R::m_playerBornPoint, &R::m_lootBoxSpawnPos, &R::Yhoundeh, &R::Bast, &R::Vulthoom,
               &R::m_vulthoomMark, &R::m_ParticleGroup>();
}

void SafeDungeonRoom::InitWhenSpawned() {
    RoomClass = ClassOfRoom::SafeRoom;
    DungeonRoom::InitWhenSpawned();
    if (RoomMask) RoomMask->SetActive(false); // its air waits for the player all the same
    ToggleParticles(false);
}

engine::Vec3 SafeDungeonRoom::RescuePlace() const { return m_playerBornPoint->Position(); }

// The player must stand at the born point before the room is entered. Control and the lifting of
// the curtain follow a second later, so the move itself stays behind the curtain.
void SafeDungeonRoom::StageOn() {
    PutPlayerAndCameraAt(*m_playerBornPoint);
    OnPlayerEnterRoom();
    Start(HandOverControl());
}

engine::Routine SafeDungeonRoom::HandOverControl() {
    co_await engine::Seconds(1);
    Player::Current()->OnStageComplete(PartOfGame::InDungeon, false);
    MainLevelScene::Instance()->ToggleGenerationCurtain(false);
}

// Three cases: in a room that isn't the generator's final one everybody is sent away; in the final
// one, on a first visit, they are welcomed; on a later visit they stay as they are, and no second
// loot box is made. HasBeenExplored is read ahead of the base's call, so it still has its value
// from before this entry.
void SafeDungeonRoom::OnPlayerEnterRoom() {
    if (QzDungeonGenerator::Instance()->FinalRoom() != this) {
        TogglePresence(Yhoundeh, false);
        TogglePresence(Bast, false);
        ToggleVulthoom(false);
    } else if (!HasBeenExplored)
        Welcome();

    DungeonRoom::OnPlayerEnterRoom();
    // Doors may contain empty places, hence the check.
    for (const auto& door : Doors)
        if (door) door->ForceSetOpen();
    ToggleParticles(true);
}

void SafeDungeonRoom::Welcome() {
    // With 0 Vulthoom stays away; with 0.1 Bast comes in about one welcome out of ten. Yhoundeh is
    // there without a draw.
    static constexpr float k_vulthoomAppearProbability = 0;
    static constexpr float k_BastAppearProbability = 0.1f;

    TogglePresence(Yhoundeh, true);
    ToggleVulthoom(engine::Draws().Chance(k_vulthoomAppearProbability));
    TogglePresence(Bast, engine::Draws().Chance(k_BastAppearProbability));
    LootManager::CreateRandomLootBox(*this, m_lootBoxSpawnPos->Position());
}

// The mark goes with the character, so both have to be switched through here.
void SafeDungeonRoom::ToggleVulthoom(bool isThere) {
    if (m_vulthoomMark) m_vulthoomMark->SetActive(isThere);
    TogglePresence(Vulthoom, isThere);
}

void SafeDungeonRoom::ToggleParticles(bool emit) {
    // Entries aren't checked, so the group must not contain an unset emitter.
    for (const auto& emitter : m_ParticleGroup) emitter->SetEmits(emit);
}
