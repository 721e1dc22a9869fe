/*
 * Brings the game up in three steps that rely on their order: the settings are loaded, then
 * applied to the engine, and then the reading of the archive and the tables begins. Slow work is
 * started here without waiting for it; the title and loading scenes wait for what they need. The
 * rest switches the frame rate cap, sets up the ads and quits.
 */
#include "game/flow/startup/game_manager.h"

#include "data/definitions/asset_keys.h"
#include "data/framework/data_base.h"
#include "data/options/gameplay_setting.h"
#include "engine/app/application.h"
#include "engine/base/log.h"
#include "engine/localization/localization.h"
#include "foundation/persistence/archive.h"
#include "game/ads/slot_ads_service.h"
#include "game/flow/startup/game_settings.h"

namespace ZoDirovu {

// Answers as soon as there is a network.
static constexpr const char* k_reachabilityPage = "https://www.example.com/";

// An unknown name gives no value, so the current scene is then empty and doesn't keep the last
// one.
static std::optional<GameScene> SceneNamed(const std::string& name) {
    if (name == "GameTitle") return GameScene::Title;
    if (name == "LoadingScene") return GameScene::Loading;
    if (name == "MainLevel") return GameScene::MainLevel;
    return std::nullopt;
}

void GameManager::PreInitialize() {
    engine::Log::SetInfoOn(false);
    // Scene changes are followed only from Initialize on, so the first scene is set by hand.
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
    // The choice has to be in place before the localization has started, which is what the next
    // call waits for.
    world.Get<engine::Localization>().SetStartupChoice(QzLocaleSelector(setting));
    MakeLanguageController();

    world.OnSceneChanged.Connect([](const std::string& name) { m_curScene = SceneNamed(name); });
}

engine::Task<> GameManager::MakeLanguageController() {
    co_await engine::World::Current().Get<engine::Localization>().Started();
    m_language.emplace();
}

// The entry is taken by value: the task goes on after its caller has returned, and a reference
// could dangle by the time the words are loaded.
static engine::Task<> TellThePlayer(std::string entry) {
    auto& world = engine::World::Current();
    const auto words = co_await world.Get<engine::Localization>().LoadStringTable(
        std::string(ResourceKey::UIVocabularyTable::CommonUI));
    static constexpr double k_untilItIsRead = 10; // in the middle of a fight, too
    static constexpr float k_aboveWhatTheDayGives = 0.92f;
    world.Get<engine::Application>().ShowMessage(words[entry], k_untilItIsRead,
                                                 k_aboveWhatTheDayGives);
}

void GameManager::PostInitialize() {
    auto& archive = SaveManager::Instance().PersistentSave();
    // Both handlers are connected before the reading starts, so that damage found in the archive
    // is reported to the player.
    archive.OnCannotSave.Connect([] { TellThePlayer("进度无法保存"); });
    archive.OnStartsAnew.Connect([] { TellThePlayer("存档已损坏"); });
    archive.ReadAsync();
    Kelvane::Data::DataBase::Initialize();
}

void GameManager::ToggleBatterySaveMode(bool isOn) {
    engine::World::Current().Get<engine::Application>().SetFrameRateCap(
        isOn ? k_batterySaveModeFPS : k_nonBatterySaveModeFPS);
}

void GameManager::ActivateAdProvider() {
    SlotAdsService* service =
        SlotAdsService::Init("", rewardedVideoSlotId, {.mayUseLocation = true});
    // Without a service m_ad stays as it was, and no permission is asked for.
    if (!service) return;

    auto& application = engine::World::Current().Get<engine::Application>();
    // The explanation is shown only if the request is unanswered and the location not yet granted.
    // The permission is requested from the dialog's button, so the player reads the reason first.
    if (!service->HasAnsweredPermissionRequest() &&
        !application.permissions->IsGranted("android.permission.ACCESS_FINE_LOCATION"))
        application.dialog->Show("广告权限说明",
                                 "为了提供更加适合您的广告，我们会请求获取位置信息的权限", "好的",
                                 [] { SlotAdsService::Instance()->RequestPermission(); });
    // Set without waiting for the player's answer to the dialog.
    m_ad = service;
}

void GameManager::Quit() { engine::World::Current().Get<engine::Application>().Quit(); }

} // namespace ZoDirovu
