/*
 * Keeps one rewarded video cached for a slot and hands it out when a caller wants to show it. Init
 * creates the service and starts the supplier, InitCallback allows loading, and
 * RewardVideoAdListener stores the answer. ShowRewarded uses the video up, and its closing loads
 * the next. The listeners hold the service only weakly, so an answer that comes after the service
 * has gone or been replaced does not reach it.
 */
#include "game/ads/slot_ads_service.h"

#include "engine/app/application.h"
#include "engine/storage/preferences.h"
#include "foundation/text/cells.h"

using engine::SlotVideos;

static constexpr std::string_view k_permissionKey = "SlotVideosHasAnsweredPermissionRequest";

static SlotVideos& SlotSupplier() {
    return *engine::World::Current().Get<engine::Application>().slotVideos;
}

// ---- What the supplier tells

struct SlotAdsService::RewardVideoAdListener {
    std::weak_ptr<SlotAdsService> owner;

    void operator()(std::unique_ptr<SlotVideos::Video> cached) const {
        if (const auto service = owner.lock()) service->m_rewardVideoAd = std::move(cached);
    }
};

// The actions live here and not in the service, so they still run after the service is gone; only
// the reload needs the owner. Completed gives nothing, as the reward hangs on Rewarded alone.
struct SlotAdsService::RewardAdInteractionListener {
    std::weak_ptr<SlotAdsService> owner;
    AdActions actions;

    void operator()(SlotVideos::Event event) const {
        using enum SlotVideos::Event;
        switch (event) {
        case Rewarded: // whatever the supplier's own check has found
            return RunIfAny(actions.provideReward);
        case Clicked:
            return RunIfAny(actions.clickedAd);
        case Failed:
            return RunIfAny(actions.fallback);
        case Closed:
            RunIfAny(actions.exitAd);
            if (const auto service = owner.lock()) service->LoadRewardedAd();
            return;
        case Started:
        case Completed:
        case Skipped:
            return;
        }
    }
};

// What the player downloads is none of the game's business.
struct SlotAdsService::AppDownloadListener {
    void operator()(float) const {}
};

// ---- The service

SlotAdsService* SlotAdsService::Init(std::string userId, std::string androidSlotId,
                                     const SlotVideos::Configuration& configuration) {
    if (!SlotSupplier().IsSupported()) return nullptr;
    // InitCallback is static and finds the service through s_instance, which therefore has to be
    // set before Initialize.
    s_instance.reset(new SlotAdsService(std::move(userId), std::move(androidSlotId)));
    SlotSupplier().Initialize(configuration, InitCallback); // which may answer at once
    return Instance();
}

SlotAdsService::SlotAdsService(std::string userId, std::string androidSlotId)
    : m_userId(std::move(userId)), m_androidSlotId(std::move(androidSlotId)) {
    engine::World& world = engine::World::Current();
    // The setter also writes the value back, so the key is stored from the first start on.
    SetHasAnsweredPermissionRequest(Kelvane::StringExtensions::ToBoolean(
        world.Get<engine::Preferences>().Get(k_permissionKey)));
    m_connectionChange = world.Get<engine::Application>().network->OnConnectionChanged.Connect(
        [this](bool) { LoadIfMissing(); });
}

void SlotAdsService::InitCallback(bool isSuccess, const std::string&) {
    if (!isSuccess || !s_instance) return;
    s_instance->m_isInitialized = true;
    s_instance->LoadIfMissing();
}

void SlotAdsService::SetHasAnsweredPermissionRequest(bool hasAnswered) {
    m_hasAnsweredPermissionRequest = hasAnswered;
    engine::World::Current().Get<engine::Preferences>().Set(k_permissionKey,
                                                            hasAnswered ? "True" : "False");
}

void SlotAdsService::RequestPermission() {
    SlotSupplier().RequestPermissionIfNecessary();
    // Set once the request has been made, whatever the player chooses.
    SetHasAnsweredPermissionRequest(true);
}

void SlotAdsService::LoadIfMissing() {
    // Until InitCallback reports success this does nothing, so a connection change before that
    // starts no load.
    if (m_isInitialized && IsConnected() && !m_rewardVideoAd) LoadRewardedAd();
}

void SlotAdsService::LoadRewardedAd() {
    // The old video goes before the request, so until the answer arrives ShowRewarded takes the
    // fallback.
    m_rewardVideoAd = nullptr;
    SlotSupplier().Load({.codeId = m_androidSlotId,
                         .userId = m_userId,
                         .supportsDeepLinks = true,
                         .isHorizontal = true},
                        RewardVideoAdListener{s_instance});
}

void SlotAdsService::ShowRewarded(AdActions actions) {
    // The exchange empties the field, so no video is shown twice.
    if (const auto video = std::exchange(m_rewardVideoAd, nullptr))
        return video->Show(RewardAdInteractionListener{s_instance, std::move(actions)},
                           AppDownloadListener());
    LoadIfMissing(); // the last one may have failed to load, or broken off without closing
    RunIfAny(actions.fallback);
    RunIfAny(actions.exitAd);
}
