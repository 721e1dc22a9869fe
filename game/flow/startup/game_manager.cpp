#include "game/flow/startup/game_manager.h"

#include "data/definitions/asset_keys.h"
#include "data/framework/data_base.h"
#include "data/options/gameplay_setting.h"
#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/localization/localization.h"
#include "foundation/persistence/archive.h"
#include "game/flow/startup/game_settings.h"

namespace ZoDirovu {

// Answers as soon as there is a network.
static constexpr const char* k_reachabilityPage = "https://www.example.com/";

static std::optional<GameScene> SceneNamed(const std::string& name) {
    if (name == "GameTitle") return GameScene::Title;
    if (name == "LoadingScene") return GameScene::Loading;
    if (name == "MainLevel") return GameScene::MainLevel;
    return std::nullopt;
}

void GameManager::PreInitialize() {
    engine::Log::SetInfoOn(false);
    m_curScene = GameScene::Title;
    m_language.reset();
    GameSettings::Initialize();
}

void GameManager::Initialize() {
    for (auto* table : engine::Catalogue::Get().WithLabels<Kelvane::IInitialize<>>(
             {ResourceKey::GlobalValueGroup}))
        table->Init();

    auto& world = engine::World::Current();
    world.Get<engine::Application>().network->Check(k_reachabilityPage, 200);

    const auto& setting = GameSettings::Get<GameplaySetting>();
    SetIsScreenShake(setting.Value().isShakeScreen);
    ToggleBatterySaveMode(setting.Value().isBatterySaveMode);
    world.Get<engine::Localization>().SetStartupChoice(QzLocaleSelector(setting));
    MakeLanguageController();

    world.OnSceneChanged.Connect([](const std::string& name) { m_curScene = SceneNamed(name); });
}

engine::Task<> GameManager::MakeLanguageController() {
    co_await engine::World::Current().Get<engine::Localization>().Started();
    m_language.emplace();
}

void GameManager::PostInitialize() {
    SaveManager::Instance().PersistentSave().ReadAsync();
    Kelvane::Data::DataBase::Initialize();
}

void GameManager::ToggleBatterySaveMode(bool isOn) {
    engine::World::Current().Get<engine::Application>().SetFrameRateCap(
        isOn ? k_batterySaveModeFPS : k_nonBatterySaveModeFPS);
}

void GameManager::Quit() { engine::World::Current().Get<engine::Application>().Quit(); }

} // namespace ZoDirovu
