/*
 * Runs the practice range in place of a dungeon, and holds the ways that lead into range or
 * dungeon without title and hall. Create sets up the room, the desk's button and the test panel;
 * StageOnStartingRoom brings the player there; Reset takes it all down and restores the light of
 * home. m_room tells whether the range is in use, and Room and CurrentLevel go by it. The
 * shortcuts load the main level, wait for the player, launch, and obey the orders of the command
 * line once the player is in a room.
 */
#include "game/range/range.h"

#include "actors/player/player.h"
#include "engine/app/application.h"
#include "engine/content/catalogue.h"
#include "engine/drawing/grading.h"
#include "engine/fields.h"
#include "engine/templates.h"
#include "game/audio/audio_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/range/range_orders.h"
#include "game/range/range_room.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "game/tutorial/in_game_tutorial.h"

void Range::Describe(engine::Fields<Range>& fields) {
    fields.Add<&Range::m_roomTemplate, &Range::m_testPanelTemplate, &Range::m_desk>();
}

RangeRoom* Range::Room() {
    // Null if another dungeon is the current one, or none is.
    const auto* range = dynamic_cast<Range*>(Current());
    return range ? range->m_room.Get() : nullptr;
}

ZoDirovu::DungeonLevel Range::CurrentLevel() const {
    return m_room ? ZoDirovu::DungeonLevel::Desert : ZoDirovu::DungeonLevel::Null;
}

engine::Task<> Range::Create() {
    // An earlier room goes first. This also brings the light of home back before it is noted
    // below; otherwise the light of the old room could be taken for it.
    Reset();
    m_room = &engine::Instantiate(*m_roomTemplate);
    m_lightAtHome = CameraManager::Instance()->MainCamera().Grading();
    m_room->ShowRegionOfNextWave();
    m_room->FrameView();
    m_desk->SetActive(true);
    m_testPanel = &engine::Instantiate(*m_testPanelTemplate, m_desk->Parent());
    return engine::Task<>::Done();
}

void Range::Reset() {
    // Without a room nothing was set up, so a second call does nothing.
    if (!m_room) return;
    // The arrival uses m_room and must not wake up after it is gone.
    m_arrival.Stop();
    m_room->SetIsCleared(true); // or the enemies who leave with it would count as beaten
    // m_room is emptied before the room is destroyed, so whoever asks in the meantime already
    // finds none.
    std::exchange(m_room, nullptr)->Object().Destroy();
    CameraManager::Instance()->MainCamera().SetGrading(m_lightAtHome.Get());
    MainLevelScene::Instance()->MainCamControl().LeanTowards({}, {});
    m_desk->SetActive(false);
    m_testPanel->Destroy();
}

// A launch asks for it twice.
void Range::StageOnStartingRoom() {
    // The arrival under way is given up for the new one, so the player arrives once.
    m_arrival.Stop();
    m_arrival = Start(Arrive());
}

engine::Routine Range::Arrive() {
    co_await engine::NextFrame();
    MainLevelScene& level = *MainLevelScene::Instance();
    Player& player = *Player::Current();
    const engine::Vec3 place = m_room->ArrivalPlace();

    player.AssignNewPosition(place);
    player.OnStageComplete(PartOfGame::InDungeon, true);
    level.MainCamControl().ResetCamPos(place);
    level.ToggleGenerationCurtain(false);
    level.SpawnPlayerTransportEffect(place);
    AudioManager::Instance()->PlayTransportArriveSE(place);
    AudioManager::Instance()->PlayAssignedBGM(AudioManager::TypeOfBGM::Combat_Normal,
                                              AudioManager::TypeOfBGMLinkUp::Immediately);
    // Last, when player and camera are already in place.
    m_room->OnPlayerEnterRoom();
}

// ---- Ways past title and hall

static engine::Task<> LaunchAtOnce(bool ontoTheRange) {
    co_await engine::Until(Player::Current);
    // Player::Current gives something as soon as the player exists, which is earlier than the
    // archive is read.
    co_await engine::NextFrame();               // the archive is restored
    MainLevelScene::Instance()->StopRoutines(); // its arrival at home
    // Must precede the launch, which leads to whichever dungeon is current.
    if (ontoTheRange) engine::World::Current().FindFirst<Range>()->ReplaceTheDungeon();
    co_await MainLevelScene::Instance()->LaunchRocketToStartLevel();
    // Orders may concern the room, so they wait until the player belongs to one.
    co_await engine::Until([] { return Player::Current()->RelativeDungRoom(); });
    ObeyOrders(engine::World::Current().Get<engine::Application>().Orders());
}

static void LoadMainLevelAndLaunch(bool ontoTheRange) {
    static constexpr int k_loadingScene = 1; // which leads to the main level
    engine::InstantiateScene(engine::Catalogue::Get().LoadTemplate("Scenes/Companions"));
    InGameTutorial::LeaveOut();
    engine::World::Current().LoadScene(k_loadingScene);
    // Not awaited: it waits over many frames for what the loading scene brings, long after this
    // function has returned.
    LaunchAtOnce(ontoTheRange);
}

engine::SceneSource RangeScene() {
    return {"Range", [] { LoadMainLevelAndLaunch(true); }};
}

engine::SceneSource DungeonScene() {
    return {"Dungeon", [] { LoadMainLevelAndLaunch(false); }};
}
