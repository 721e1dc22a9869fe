/*
 * Shows rewarded videos for one placement and turns the supplier's events into the caller's
 * AdActions. PlacementAdsService checks status and connection in ShowRewarded, wraps exitAd so
 * that it also raises the exit signal, and passes the actions to its PlacementRewardedAdProvider.
 * The provider shows a loaded video or keeps the actions until EndLoad, and EndShow settles them.
 * Init has to come first, since it makes the one instance and starts the supplier.
 */
#include "game/ads/placement_ads_service.h"

#include "engine/app/application.h"
#include "engine/base/log.h"

using engine::PlacementVideos;

static PlacementVideos& PlacementSupplier() {
    return *engine::World::Current().Get<engine::Application>().placementVideos;
}

// ---- One placement

PlacementRewardedAdProvider::PlacementRewardedAdProvider(std::string placementId)
    : m_placementId(std::move(placementId)) {
    m_hearing = PlacementSupplier().OnEvent.Connect(
        [this](const std::string& placement, PlacementVideos::Event event) {
            // Whichever video begins, it takes the whole screen.
            if (placement == m_placementId || event == PlacementVideos::Event::Started) Hear(event);
        });
}

void PlacementRewardedAdProvider::Load() {
    if (m_status == RewardAdStatus::Loading) return;
    m_status = RewardAdStatus::Loading;
    PlacementSupplier().Load(m_placementId);
}

// A video is shown only when it is loaded and no load is running; otherwise the actions wait and
// Load is asked, which returns at once if one is already running.
void PlacementRewardedAdProvider::Show(AdActions actions) {
    if (!m_isLoaded || m_status == RewardAdStatus::Loading) {
        m_scuccessedToLoadAdAction = std::move(actions);
        return Load();
    }
    m_actions = std::move(actions);
    m_status = RewardAdStatus::Showing;
    PlacementSupplier().Show(m_placementId);
}

void PlacementRewardedAdProvider::Hear(PlacementVideos::Event event) {
    using enum PlacementVideos::Event;
    switch (event) {
    case Loaded:
    case NotLoaded:
        return EndLoad(event == Loaded);
    case Started:
        m_status = RewardAdStatus::Showing;
        return;
    case Clicked:
        return RunIfAny(std::exchange(m_actions.clickedAd, {}));
    case Completed:
    case Skipped:
    case NotShown:
        return EndShow(event == Completed);
    }
}

void PlacementRewardedAdProvider::EndLoad(bool isLoaded) {
    // Status and flag are set before Show, which would otherwise still see Loading and put the
    // same actions back to wait.
    m_status = RewardAdStatus::Idle;
    m_isLoaded = isLoaded;
    const auto waiting = std::exchange(m_scuccessedToLoadAdAction, std::nullopt);
    if (!waiting) return;
    if (isLoaded) return Show(*waiting);

    RunIfAny(waiting->fallback);
    RunIfAny(waiting->exitAd);
}

void PlacementRewardedAdProvider::EndShow(bool wasWatched) {
    m_status = RewardAdStatus::Idle;
    m_isLoaded = false;
    // The actions are taken out first, because one of them may call Show again and store new ones,
    // which a later reset would wipe.
    const AdActions actions = std::exchange(m_actions, {});
    RunIfAny(wasWatched ? actions.provideReward : actions.fallback);
    RunIfAny(actions.exitAd);
    if (wasWatched && !m_isLoaded) Load(); // an action may have asked for the next one already
}

// ---- The service

PlacementAdsService& PlacementAdsService::Init(const std::string& gameId, bool isTestMode,
                                               const std::string& placementId) {
    if (!PlacementSupplier().IsSupported())
        throw std::runtime_error("PlacementVideos 不支持该平台");
    // The new service is built before the old one goes; a reference from an earlier Init dies
    // here.
    s_instance.reset(new PlacementAdsService(gameId, isTestMode, placementId));
    return *s_instance;
}

PlacementAdsService::PlacementAdsService(const std::string& gameId, bool isTestMode,
                                         const std::string& placementId)
    : m_rewardedAdProvider(placementId) {
    m_initialization = PlacementSupplier().OnInitialized.Connect([this](bool hasSucceeded) {
        m_isInitialized = hasSucceeded;
        if (m_isInitialized) LoadIfMissing();
    });
    auto& network = *engine::World::Current().Get<engine::Application>().network;
    m_connectionChange = network.OnConnectionChanged.Connect([this](bool) {
        if (m_isInitialized) LoadIfMissing();
    });
    // Both handlers are connected by now, so an answer given during Initialize is not missed.
    PlacementSupplier().Initialize(gameId, isTestMode);
    LoadIfMissing();
}

void PlacementAdsService::LoadIfMissing() {
    if (IsConnected() && !m_rewardedAdProvider.IsLoaded()) m_rewardedAdProvider.Load();
}

void PlacementAdsService::ShowRewarded(AdActions actions) try {
    if (m_rewardedAdProvider.Status() == RewardAdStatus::Showing) return;
    if (!IsConnected()) {
        RunIfAny(actions.exitAd);
        return RunIfAny(actions.fallback);
    }

    OnEnterRewardedAd.Raise();
    const auto presentListeners = std::make_shared<engine::Signal<>>(OnExitRewardedAd.Copy());
    // The old exitAd is copied into the closure before the closure takes its place, and it runs
    // before the exit listeners.
    actions.exitAd = [exitAd = actions.exitAd, presentListeners] {
        RunIfAny(exitAd);
        presentListeners->Raise();
    };
    m_rewardedAdProvider.Show(std::move(actions));
} catch (...) {
    engine::LogCurrentException("showing a rewarded video");
    throw;
}
