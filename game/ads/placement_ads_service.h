#pragma once

#include "engine/app/platform.h"
#include "game/ads/ad_platform.h"

#include <optional>

enum class RewardAdStatus { Idle, Loading, Showing };

// The video of one placement: loaded, shown once, and loaded anew.
class PlacementRewardedAdProvider {
public:
    explicit PlacementRewardedAdProvider(std::string placementId);
    PlacementRewardedAdProvider(const PlacementRewardedAdProvider&) = delete;

    RewardAdStatus Status() const { return m_status; }
    bool IsLoaded() const { return m_isLoaded; }

    void Load();
    // As soon as it is loaded. Asked again meanwhile, it forgets the earlier actions.
    void Show(AdActions actions);

private:
    void Hear(engine::PlacementVideos::Event event);
    void EndLoad(bool isLoaded);
    void EndShow(bool wasWatched);

    std::string m_placementId;
    RewardAdStatus m_status = RewardAdStatus::Idle;
    bool m_isLoaded = false;
    AdActions m_actions; // of the one that is shown
    std::optional<AdActions> m_scuccessedToLoadAdAction;
    engine::ScopedConnection m_hearing;
};

// Rewarded videos from a supplier that names them by their placement.
class PlacementAdsService final : public IAdPlatform {
public:
    engine::Signal<> OnEnterRewardedAd, OnExitRewardedAd;

    // Throws where the supplier is not supported.
    static PlacementAdsService& Init(const std::string& gameId, bool isTestMode,
                                     const std::string& placementId);
    static PlacementAdsService* Instance() { return s_instance.get(); } // absent before that

    bool IsInitialized() const { return m_isInitialized; }
    void ShowRewarded(AdActions actions) override;

private:
    PlacementAdsService(const std::string& gameId, bool isTestMode, const std::string& placementId);
    void LoadIfMissing();

    static inline std::unique_ptr<PlacementAdsService> s_instance;

    PlacementRewardedAdProvider m_rewardedAdProvider;
    bool m_isInitialized = false;
    engine::ScopedConnection m_initialization, m_connectionChange;
};
