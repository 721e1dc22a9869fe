#pragma once

#include <functional>

using AdAction = std::function<void()>;

// What is to happen while an advertisement is shown. Any of it may be empty.
struct AdActions {
    AdAction provideReward;
    AdAction exitAd; // however it has ended
    AdAction clickedAd;
    AdAction fallback; // it was not watched to its end, or there was none
};

inline void RunIfAny(const AdAction& action) {
    if (action) action();
}

// Keeps one video ready while there is a network, and shows it for a reward. No screen of the game
// offers one.
class IAdPlatform {
public:
    virtual ~IAdPlatform() = default;
    virtual void ShowRewarded(AdActions actions) = 0;

protected:
    static bool IsConnected();
};
