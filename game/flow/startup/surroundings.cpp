#include "game/flow/startup/surroundings.h"

#include "data/options/gameplay_setting.h"
#include "game/flow/currency/currency_manager.h"
#include "game/flow/level/main_level_scene.h"
#include "game/flow/startup/game_manager.h"
#include "game/flow/startup/game_settings.h"
#include "game/stage/camera_manager.h"

// ---- For the sound

GameAroundAudio::GameAroundAudio()
    : m_changedTimeScale(MainLevelScene::OnChangedTimeScale.Connect(
          [this](float scale) { OnChangedTimeScale.Raise(scale); })),
      m_leaveDungeon(MainLevelScene::OnLeaveDungeon.Connect(
          [this](LeaveDungeonReason) { OnLeaveDungeon.Raise(); })) {}

AudioSurroundings::Volumes GameAroundAudio::StoredVolumes() const {
    const auto& options = ZoDirovu::GameSettings::Get<ZoDirovu::GameplaySetting>().Value();
    return {.global = options.globalVol, .bgm = options.bgmVol, .se = options.seVol};
}

bool GameAroundAudio::IsInMainLevel() const {
    return ZoDirovu::GameManager::CurrentScene() == ZoDirovu::GameScene::MainLevel;
}

bool GameAroundAudio::IsOngoing() const {
    const auto* level = MainLevelScene::Instance();
    return level && level->IsOngoing();
}

bool GameAroundAudio::IsAtBornPlace() const {
    const auto* level = MainLevelScene::Instance();
    return level && level->GamePart() == PartOfGame::AtBornPlace;
}

ZoDirovu::DungeonLevel GameAroundAudio::CurrentLevel() const {
    return LevelDungeon::Current().CurrentLevel();
}

engine::SceneObject* GameAroundAudio::Player() const { return LevelPlayer::Current().PlayerObj(); }

engine::SceneObject* GameAroundAudio::MainCamera() const {
    return &CameraManager::Instance()->MainCamera().Object();
}

// ---- For the mechas

GameAroundMechas::GameAroundMechas()
    : m_createdNewPlayer(LevelPlayer::OnCreatedNew.Connect(
          [this](LevelPlayer& player) { OnCreatedNewPlayer.Raise(player); })) {}

ZoDirovu::Data::IMechaOwner* GameAroundMechas::Player() const { return LevelPlayer::Find(); }

bool GameAroundMechas::HasEnoughEmblems(int cost) const {
    return CurrencyManager::CheckHasEnoughCurrency(ZoDirovu::CurrencyType::DizedevEmblem, cost,
                                                   true);
}

void GameAroundMechas::AddEmblems(int count) {
    CurrencyManager::AddCurrency(ZoDirovu::CurrencyType::DizedevEmblem, count);
}
