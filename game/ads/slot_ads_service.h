#pragma once

#include "engine/app/platform.h"
#include "game/ads/ad_platform.h"

// Rewarded videos from a supplier that fills a slot for one player, and wants permissions for it.
class SlotAdsService final : public IAdPlatform {
public:
    engine::Signal<> OnEnterRewardedAd, OnExitRewardedAd; // this supplier raises neither

    // Absent where the supplier is not supported.
    static SlotAdsService* Init(std::string userId, std::string androidSlotId,
                                const engine::SlotVideos::Configuration& configuration);
    static SlotAdsService* Instance() { return s_instance.get(); }
    static void InitCallback(bool isSuccess, const std::string& msg);

    bool IsInitialized() const { return m_isInitialized; }

    // Kept over all starts.
    bool HasAnsweredPermissionRequest() const { return m_hasAnsweredPermissionRequest; }
    void SetHasAnsweredPermissionRequest(bool hasAnswered);
    void RequestPermission();

    void LoadRewardedAd(); // in the place of the one that is there
    void ShowRewarded(AdActions actions) override;

private:
    // The supplier keeps these, perhaps for longer than the service lives.
    struct RewardVideoAdListener;
    struct RewardAdInteractionListener;
    struct AppDownloadListener;

    SlotAdsService(std::string userId, std::string androidSlotId);
    void LoadIfMissing();

    static inline std::shared_ptr<SlotAdsService> s_instance;

    std::string m_userId, m_androidSlotId;
    bool m_isInitialized = false;
    bool m_hasAnsweredPermissionRequest = false;
    std::unique_ptr<engine::SlotVideos::Video> m_rewardVideoAd;
    engine::ScopedConnection m_connectionChange;
};
