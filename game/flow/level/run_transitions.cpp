#include "actors/basic_obj.h"
#include "enemies/enemy.h"
#include "engine/pool.h"
#include "engine/ui/event_system.h"
#include "foundation/flow/async_util.h"
#include "foundation/persistence/archive.h"
#include "game/audio/audio_manager.h"
#include "game/effects/effect_anim_obj.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/born_place_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/stage/camera_controller.h"
#include "game/stage/camera_manager.h"
#include "ui/manager/ui_manager.h"

// How the player gets into a run, through it and home again.
namespace ZoDirovu::Scene {

using engine::Seconds;
using engine::Vec3;

// ---- Into the dungeon

engine::Task<> MainLevelScene::LaunchRocketToStartLevel() {
    static constexpr float k_untilEntered = 2.2f;

    LevelPlayer& player = LevelPlayer::Current();
    player.TogglePlayerActionPermit(false, Object());
    BeginRound();
    EnsureRelativePoolsExists();
    BanWeaponRotation();
    BornPlaceManager::BornPlaceMIns()->DeactiveOriginPlace();
    player.MoveOutRenderSort();
    player.UninstallAllEquipments();
    player.FaceRight();

    const engine::Ref self = this;
    co_await MoveToNextSubLevel();
    if (!self) co_return; // another scene has taken over meanwhile

    LevelPlayer::Current().ReactiveAllSpeicalInitAction();
    // Who listens only from now on missed this one.
    auto entered = std::make_shared<engine::Signal<>>(OnEnteredDungeon.Copy());
    Kelvane::AsyncUtil::Invoke(
        k_untilEntered, [entered] { entered->Raise(); }, true);
    Kelvane::Widget::SetBaseUsage(m_dungeonWidgetUsage);
    OnEnterDungeon.Raise();
    AudioManager::Instance()->StopAllCurrentSEDirectly();
    StageOnStartingRoom(); // once more, now that everybody has prepared for the run
    SetGamePart(PartOfGame::InDungeon);
}

void MainLevelScene::BeginRound() {
    RoundRecorder* last = CurrentRoundInformation();
    if (!last || last->Status() != InformationRecorderStatus::Pause) {
        auto recorder = LevelWorkshop::Current().CreateRecorder();
        if (!recorder) return;
        last = recorder.get();
        m_roundRecorders.push_back(std::move(recorder));
    }
    last->StartRecord();
}

engine::Task<> MainLevelScene::MoveToNextSubLevel() {
    OnEnterSubLevel.Raise();
    ToggleGenerationCurtain(true);
    PrepareGenerating();
    const engine::Ref self = this;
    co_await LevelDungeon::Current().Create();
    if (!self) co_return;
    StageOnStartingRoom();
    SetGameState(GameTotalState::Ongoing);
}

void MainLevelScene::PrepareGenerating() {
    BanWeaponRotation();
    SetGameState(GameTotalState::Generating);
    OnlyPlayerIsSorted();
    InteractObjPool().DespawnAll();
    LevelLoot::Current().ForgetLootBoxes();
    EnemyPool().DespawnAll();

    LevelMap::Current().RecreateElements();
    LevelMap::Current().ClearShowBans();
    HideMap();
}

void MainLevelScene::StageOnStartingRoom() {
    LevelPlayer::Current().MoveInRenderSort();
    LevelMap::Current().ClearShowBans();
    SetGameActionMode(ActionModeOfGame::FightMode);
    LevelDungeon::Current().StageOnStartingRoom(); // which lifts the curtain when it is ready
}

// ---- Home

void MainLevelScene::BackToBornPlace(LeaveDungeonReason reason) {
    OnLeaveDungeon.Raise(reason);
    ToggleGenerationCurtain(true);
    SetGameState(GameTotalState::Generating);
    ToggleCameraFollowPlayer(false, Object());
    LevelDungeon::Current().Reset();
    engine::World::Current().Get<engine::EventSystem>().Select(nullptr);
    m_showDoorTip = true;

    LevelPlayer& player = LevelPlayer::Current();
    if (LevelRoom* room = player.RelativeDungRoom()) room->OnPlayFailedInTheRoom();
    _coroTransportToTPM.Stop();
    _coroTransPlayerToARoomPos.Stop();
    player.ActionBeforeRespawn();
    CleanRelativeObjAndDataThisGame();
    LevelMap::Current().ClearShowBans();
    HideMap();
    EnsureRelativePoolsExists();

    OnEnterBornPlace.Raise();
    StageOnBornRoom();
    player.UninstallAllEquipments();
    player.FaceRight();
    Kelvane::Widget::SetBaseUsage(m_bornPlaceWidgetUsage);
    SetGameState(GameTotalState::Ongoing);
    SetGamePart(PartOfGame::AtBornPlace);
    OnEnteredBornPlace.Raise();
}

void MainLevelScene::CleanRelativeObjAndDataThisGame() {
    if (LevelRoom* room = LevelPlayer::Current().RelativeDungRoom()) room->ClearThisRoom();
    for (Enemy& enemy : m_activedEnemies) RemoveEnemy(enemy);
    OnlyPlayerIsSorted();
    CleanRelativePools();
    LevelHud::Current().DespawnAll();
    LevelLoot::Current().RecycleLootBoxes();
}

void MainLevelScene::StageOnBornRoom() {
    TogglePlayerActionPermit(false, Object());
    MainCamControl().ResetCamPos(BornPlaceManager::BornPlaceMIns()->BornPosition());
    AudioManager::Instance()->PlayAssignedBGM(AudioManager::TypeOfBGM::BornPlace,
                                              AudioManager::TypeOfBGMLinkUp::Immediately);
    Start(ArriveAtBornPlace());
    LevelMap::Current().ToggleShowPermit(true, Object());
    SetGameActionMode(ActionModeOfGame::PeaceMode);
}

engine::Routine MainLevelScene::ArriveAtBornPlace() {
    const Vec3 place = BornPlaceManager::BornPlaceMIns()->BornPosition();
    co_await engine::RealSeconds(k_waitPlayerTransport);
    SpawnPlayerTransportEffect(place);
    co_await engine::RealSeconds(k_playerTransportEffectLength);

    LevelPlayer& player = LevelPlayer::Current();
    player.AssignNewPosition(place);
    AudioManager::Instance()->PlayTransportArriveSE(place);
    player.MoveInRenderSort();
    BornPlaceManager::BornPlaceMIns()->ActiveOriginPlace();
    player.OnStageComplete(PartOfGame::AtBornPlace, true);
    TogglePlayerActionPermit(true, Object());
    CameraManager::Instance()->MainCamera().Object().SetPlace(place.XY());
    ToggleCameraFollowPlayer(true, Object());
    ToggleGenerationCurtain(false);
    OfferDailyReward();
}

void MainLevelScene::SpawnPlayerTransportEffect(Vec3 position) {
    static constexpr int k_aboveTheCurtain = 10;
    engine::SceneObject& effect = EffectPool().Spawn(*PlayerTransportEffect, position);
    effect.Find<EffectAnimObj>()->AssignSpriteRenderSort(MainCamControl().EnviCurtainTopRenderSort +
                                                         k_aboveTheCurtain);
}

// ---- The reward of the day

static int64_t DayOf(int64_t localTime) { return localTime / (24 * 60 * 60); }

void MainLevelScene::OfferDailyReward() {
    if (DayOf(engine::LocalTime()) <= DayOf(m_lastProvideFreeRedCoinDateTime)) return;
    UIManager::Instance()->OpenCommonConfirmPanel(
        "每日登录奖励300哈蒙德徽章", [this] { GrantDailyReward(); }, "获取", {}, "", false);
}

void MainLevelScene::GrantDailyReward() {
    static constexpr int k_emblems = 300;
    CurrencyManager::AddCurrency(CurrencyType::DizedevEmblem, k_emblems);
    m_lastProvideFreeRedCoinDateTime = engine::LocalTime();
    WriteAllAsync();
}

// ---- The end of a run

RoundRecorder* MainLevelScene::CurrentRoundInformation() const {
    return m_roundRecorders.empty() ? nullptr : m_roundRecorders.back().get();
}

void MainLevelScene::EndRound(LeaveDungeonReason reason) {
    if (RoundRecorder* round = CurrentRoundInformation())
        round->EndRecord(reason == LeaveDungeonReason::DefeatedFinalBoss);
}

void MainLevelScene::HandleOnFinalBossDefeated() {
    EndRound(LeaveDungeonReason::DefeatedFinalBoss);
    WriteAllAsync();
}

// ---- Within a sub-level

void MainLevelScene::StartTranspotToTPM(LevelTransportMachine& machine) {
    if (_coroTransportToTPM.IsRunning()) return;
    if (machine.Room()) machine.Room()->HideRoomMask();
    machine.RecordLastPosAndRoom(LevelPlayer::Current().Position(),
                                 LevelPlayer::Current().RelativeDungRoom());
    _coroTransportToTPM = Start(TransportPlayer(machine.Room(), machine.TransportPoint()));
}

void MainLevelScene::TransportPlayerToARoomPos(LevelRoom* room, Vec3 position, bool enterRoom) {
    if (_coroTransPlayerToARoomPos.IsRunning()) return;
    _coroTransPlayerToARoomPos = Start(TransportPlayer(enterRoom ? room : nullptr, position));
}

engine::Routine MainLevelScene::TransportPlayer(engine::Ref<LevelRoom> entered, Vec3 position) {
    LevelPlayer& player = LevelPlayer::Current();
    const Vec3 place = position.XY();
    HideMap();
    ToggleCameraFollowPlayer(false, Object());
    TogglePlayerActionPermit(false, Object());

    const Vec3 from = player.Position();
    SpawnPlayerTransportEffect(from);
    AudioManager::Instance()->PlayTransportAwaySE(from);
    player.MoveOutRenderSort();

    co_await Seconds(0.5);
    MainCamControl().ResetCamPos(place);
    co_await Seconds(0.5);

    SpawnPlayerTransportEffect(place);
    AudioManager::Instance()->PlayTransportArriveSE(place);
    player.AssignNewPosition(place);
    if (entered) entered->OnPlayerEnterRoom();

    co_await Seconds(0.25);
    player.MoveInRenderSort();
    ToggleCameraFollowPlayer(true, Object());
    TogglePlayerActionPermit(true, Object());
    LevelDungeon::Current().ToggleAllTransferActionPermit(true);
    LevelMap::Current().ToggleShowPermit(true, Object());
}

// ---- Shared steps

void MainLevelScene::BanWeaponRotation() {
    if (engine::SceneObject* player = PlayerObj()) ToggleWeaponRotHUDByGo(false, *player);
}

void MainLevelScene::HideMap() {
    LevelMap::Current().Close();
    LevelMap::Current().ToggleShowPermit(false, Object());
}

void MainLevelScene::OnlyPlayerIsSorted() {
    OrderRenderSortObjList.Clear();
    if (engine::SceneObject* player = PlayerObj()) AddToRenderSortList(*player->Find<BasicObj>());
}

} // namespace ZoDirovu::Scene
