/*
 * Moves the player between the born place and the dungeon behind the generation curtain.
 * LaunchRocketToStartLevel opens a round, awaits MoveToNextSubLevel and then marks the part
 * InDungeon; BackToBornPlace tears the run down and leaves the arrival to a routine that gives
 * back control and lifts the curtain. The steps share the game state, which is Generating while
 * things are rebuilt, and m_transport, the carrying under way, which is stopped in both
 * directions.
 */
#include "actors/player/player.h"
#include "dungeon/dungeon_room.h"
#include "enemies/enemy.h"
#include "engine/pool.h"
#include "engine/ui/event_system.h"
#include "foundation/flow/async_util.h"
#include "foundation/persistence/archive.h"
#include "game/audio/audio_manager.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/level_dungeon.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/level/round_recorder.h"
#include "game/hall/born_place_manager.h"
#include "game/stage/camera_controller.h"
#include "ui/framework/window.h"
#include "ui/hud/battle/battle_info_show_mng.h"
#include "ui/manager/ui_manager.h"
#include "ui/map/little_map_manager.h"
#include "world/transport/carrying.h"
#include "world/transport/transport_machine.h"

// How the player gets into a run, through it and home again.
namespace ZoDirovu::Scene {

using engine::Seconds;
using engine::Vec3;

// ---- Into the dungeon

engine::Task<> MainLevelScene::LaunchRocketToStartLevel() {
    static constexpr float k_untilEntered = 2.2f;

    // A refused call returns before anything is changed, above all before BeginRound, which would
    // start a record for a run that never happens.
    if (!PlayerSc() || GamePart() != PartOfGame::AtBornPlace || !IsOngoing()) co_return;
    Player& player = *PlayerSc();
    player.TogglePlayerActionPermit(false, Object());
    BeginRound();
    EnsureRelativePoolsExists();
    player.ToggleWeaponRotHUD(false);
    BornPlaceManager::BornPlaceMIns()->DeactiveOriginPlace();
    MainCamControl().LeanTowards({}, {});
    player.MoveOutRenderSort();
    player.UninstallAllEquipments();
    player.AssignAvaToward(CharacterToward::Right);

    // The scene can go away while the level is built, so members may be touched after the co_await
    // only once self has been tested. MoveToNextSubLevel returns normally in that case too, hence
    // the second test here.
    const engine::Ref self = this;
    co_await MoveToNextSubLevel();
    if (!self) co_return; // another scene has taken over meanwhile

    PlayerSc()->ReactiveAllSpeicalInitAction();
    // Who listens only from now on missed this one.
    auto entered = std::make_shared<engine::Signal<>>(OnEnteredDungeon.Copy());
    // The lambda holds the copied signal through a shared_ptr and does not capture this, so the
    // delayed call does not need the scene to be there still.
    Kelvane::AsyncUtil::Invoke(k_untilEntered, [entered] { entered->Raise(); }, true);
    Kelvane::Widget::SetBaseUsage(m_dungeonWidgetUsage);
    OnEnterDungeon.Raise();
    AudioManager::Instance()->StopAllCurrentSEDirectly();
    StageOnStartingRoom(); // once more, now that everybody has prepared for the run
    SetGamePart(PartOfGame::InDungeon);
}

void MainLevelScene::BeginRound() {
    const auto* last = CurrentRoundInformation();
    // A paused round goes on in its own recorder. With any other status, or before the first
    // round, a new recorder is appended and so becomes the current one.
    if (!last || last->Status() != InformationRecorderStatus::Pause)
        m_roundRecorders.push_back(std::make_unique<GameRoundInfomationRecorder>());
    CurrentRoundInformation()->StartRecord();
}

engine::Task<> MainLevelScene::MoveToNextSubLevel() {
    // Nothing is awaited between this test and PrepareGenerating, which sets Generating, so a call
    // made while Create is awaited finds the state already set.
    if (GameState() == GameTotalState::Generating) co_return;
    m_transport.Stop();
    // Nobody could end a pause behind the curtain, which waits for time to pass.
    if (Kelvane::Window::Current()) Kelvane::Window::Current()->Leave();
    // Raised before PrepareGenerating empties the pools: LootManager hands back its boxes on this
    // signal while they still exist.
    OnEnterSubLevel.Raise();
    ToggleGenerationCurtain(true);
    PrepareGenerating();
    const engine::Ref self = this;
    // A failed Create brings the player home and is then thrown on, so LaunchRocketToStartLevel
    // ends at its co_await and does not mark the part InDungeon over the born place just set.
    try {
        co_await LevelDungeon::Current()->Create();
    } catch (...) {
        if (self) BackToBornPlace(LeaveDungeonReason::Manually); // the curtain would never open
        throw;
    }
    if (!self) co_return;
    StageOnStartingRoom();
    SetGameState(GameTotalState::Ongoing);
}

void MainLevelScene::PrepareGenerating() {
    PlayerSc()->ToggleWeaponRotHUD(false);
    SetGameState(GameTotalState::Generating);
    // Emptied ahead of the pools, so that the list names no object that is about to be despawned.
    OnlyPlayerIsSorted();
    InteractObjPool().DespawnAll();
    EnemyPool().DespawnAll();

    LittleMapManager::CleanLMPool();
    LittleMapManager::CreateLMPool();
    LittleMapManager::CleanLMapShowLimit();
    LittleMapManager::CloseMapAndBanShow(Object());
}

void MainLevelScene::StageOnStartingRoom() {
    PlayerSc()->MoveInRenderSort();
    LittleMapManager::CleanLMapShowLimit();
    SetGameActionMode(ActionModeOfGame::FightMode);
    LevelDungeon::Current()->StageOnStartingRoom();
}

// ---- Home

void MainLevelScene::BackToBornPlace(LeaveDungeonReason reason) {
    if (!PlayerSc()) return;
    // Raised first, while the level has not been reset and the room and its enemies have not been
    // cleared.
    OnLeaveDungeon.Raise(reason);
    ToggleGenerationCurtain(true);
    // Makes MoveToNextSubLevel return at once until the teardown is over and Ongoing is set below.
    SetGameState(GameTotalState::Generating);
    ToggleCameraFollowPlayer(false, Object());
    LevelDungeon::Current()->Reset();
    engine::World::Current().Get<engine::EventSystem>().Select(nullptr);
    m_showDoorTip = true;

    Player& player = *PlayerSc();
    // The room hears of the end before CleanRelativeObjAndDataThisGame clears it.
    if (DungeonRoom* room = player.RelativeDungRoom()) room->OnPlayFailedInTheRoom();
    m_transport.Stop();
    player.ActionBeforeRespawn();
    CleanRelativeObjAndDataThisGame();
    LittleMapManager::CleanLMapShowLimit();
    LittleMapManager::CloseMapAndBanShow(Object());
    EnsureRelativePoolsExists();

    // LootManager forgets on this signal what has dropped, so the next run can draw those pieces
    // again.
    OnEnterBornPlace.Raise();
    StageOnBornRoom();
    player.UninstallAllEquipments();
    player.AssignAvaToward(CharacterToward::Right);
    Kelvane::Widget::SetBaseUsage(m_bornPlaceWidgetUsage);
    SetGameState(GameTotalState::Ongoing);
    SetGamePart(PartOfGame::AtBornPlace);
    // State and part are already those of the born place, but ArriveAtBornPlace is still waiting,
    // so the player has not appeared there yet.
    OnEnteredBornPlace.Raise();
}

void MainLevelScene::CleanRelativeObjAndDataThisGame() {
    if (DungeonRoom* room = PlayerSc()->RelativeDungRoom()) room->ClearThisRoom();
    for (Enemy& enemy : m_activedEnemies) RemoveEnemy(enemy);
    OnlyPlayerIsSorted();
    CleanRelativePools();
    BattleInfoShowMng::Instance()->DespawnAllBattleInfoUI();
    InteractObjPool().DespawnAll();
}

void MainLevelScene::StageOnBornRoom() {
    static constexpr engine::Vec2 k_leaning{0.42f, 0.35f};

    // Taken away under the same Object() with which ArriveAtBornPlace gives it back.
    TogglePlayerActionPermit(false, Object());
    MainCamControl().LeanTowards({}, k_leaning);
    MainCamControl().ResetCamPos(BornPlaceManager::BornPlaceMIns()->BornPosition());
    AudioManager::Instance()->PlayAssignedBGM(AudioManager::TypeOfBGM::BornPlace,
                                              AudioManager::TypeOfBGMLinkUp::Immediately);
    Start(ArriveAtBornPlace());
    LittleMapManager::ToggleLMapShowPermission(true, Object());
    SetGameActionMode(ActionModeOfGame::PeaceMode);
}

engine::Routine MainLevelScene::ArriveAtBornPlace() {
    const Vec3 place = BornPlaceManager::BornPlaceMIns()->BornPosition();
    co_await engine::RealSeconds(k_waitPlayerTransport);
    SpawnPlayerTransportEffect(place);
    co_await engine::RealSeconds(k_playerTransportEffectLength);

    Player& player = *PlayerSc();
    player.AssignNewPosition(place);
    AudioManager::Instance()->PlayTransportArriveSE(place);
    player.MoveInRenderSort();
    BornPlaceManager::BornPlaceMIns()->ActiveOriginPlace();
    player.OnStageComplete(PartOfGame::AtBornPlace, true);
    TogglePlayerActionPermit(true, Object());
    MainCamControl().ResetCamPos(place);
    ToggleCameraFollowPlayer(true, Object());
    ToggleGenerationCurtain(false);
    // Ends once no window is open a frame after the last one closed. If one closes in frame 10 and
    // the next opens in frame 11, the condition sees it and the wait starts over, so the reward
    // panel does not come between them.
    do { // the end of the shift, and the abilities to keep, which follow it a frame later
        co_await engine::Until([] { return !Kelvane::Window::Current(); });
        co_await engine::NextFrame();
    } while (Kelvane::Window::Current());
    OfferDailyReward();
}

void MainLevelScene::SpawnPlayerTransportEffect(Vec3 position) {
    static constexpr int k_aboveTheCurtain = 10;
    // The curtain is still closed when the effect plays, so it has to be sorted above the
    // curtain's top to be seen.
    engine::SceneObject& effect = EffectPool().Spawn(*PlayerTransportEffect, position);
    effect.Find<EffectAnimObj>()->AssignSpriteRenderSort(MainCamControl().EnviCurtainTopRenderSort +
                                                         k_aboveTheCurtain);
}

// ---- The reward of the day

static int64_t DayOf(int64_t localTime) { return localTime / (24 * 60 * 60); }

void MainLevelScene::OfferDailyReward() {
    // Compares whole local days, not 24 hours: a reward taken at 23:59 is offered again at 00:01.
    // A clock set back to an earlier day gives nothing.
    if (DayOf(engine::LocalTime()) <= DayOf(m_lastProvideFreeRedCoinDateTime)) return;
    // The text names the 300 that k_emblems grants, so the two have to change together. The day is
    // marked by the grant alone: a panel left unconfirmed comes back at the next arrival.
    UIManager::Instance()->OpenCommonConfirmPanel(
        "每日登录奖励300哈蒙德徽章", [this] { GrantDailyReward(); }, "获取", {}, "", false);
}

void MainLevelScene::GrantDailyReward() {
    static constexpr int k_emblems = 300;
    CurrencyManager::AddCurrency(CurrencyType::DizedevEmblem, k_emblems);
    AudioManager::Instance()->PlayGetCurrencySE(CurrencyType::DizedevEmblem,
                                                PlayerSc()->Position());
    // Set before the write starts, so the emblems and the day they were granted are both in place
    // by then.
    m_lastProvideFreeRedCoinDateTime = engine::LocalTime();
    WriteAllAsync();
}

// ---- The end of a run

GameRoundInfomationRecorder* MainLevelScene::CurrentRoundInformation() const {
    // Null until the first round begins. The recorders are held by unique_ptr, so a pointer handed
    // out here stays good when the list grows.
    return m_roundRecorders.empty() ? nullptr : m_roundRecorders.back().get();
}

void MainLevelScene::EndRound(LeaveDungeonReason reason) {
    if (auto* round = CurrentRoundInformation())
        round->EndRecord(reason == LeaveDungeonReason::DefeatedFinalBoss);
}

void MainLevelScene::HandleOnFinalBossDefeated() {
    EndRound(LeaveDungeonReason::DefeatedFinalBoss);
    // Missions and modules hear of it after this scene, and are to be kept as they are then.
    Kelvane::AsyncUtil::InvokeNextFrame([this] { WriteAllAsync(); }, this);
}

// ---- Within a sub-level

void MainLevelScene::StartTranspotToTPM(TransportMachine& machine) {
    // Tested here as well as in TransportPlayerToARoomPos, because a second request on the way
    // would overwrite the recorded place with one in mid-carry.
    if (Carrying::IsUnderWay()) return;
    machine.RecordLastPosAndRoom(PlayerSc()->Position(), PlayerSc()->RelativeDungRoom());
    TransportPlayerToARoomPos(machine.RelativeDungRoom(), machine.TransportTrans->Position(), true);
}

void MainLevelScene::TransportPlayerToARoomPos(DungeonRoom* room, Vec3 position, bool enterRoom) {
    if (!PlayerSc() || Carrying::IsUnderWay()) return;
    // Kept so that MoveToNextSubLevel and BackToBornPlace can stop it. A null room tells Beam that
    // no room is to be entered.
    m_transport = Start(Carrying::Beam(&Object(), position, enterRoom ? room : nullptr));
}

// ---- Shared steps

void MainLevelScene::OnlyPlayerIsSorted() {
    OrderRenderSortObjList.Clear();
    AddToRenderSortList(*PlayerSc());
}

} // namespace ZoDirovu::Scene
