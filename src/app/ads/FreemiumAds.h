#pragma once

#include "engine/core/Event.h"
#include "framework/Namespaces.h"

namespace Engine {
template <class T>
class Task;
}

namespace Framework {

/// How the game shows advertisements, and learns whether a banner covers the upper edge of the screen. Without
/// networks there are none.
class FreemiumAds {
public:
    /// Only a change is told.
    static inline Event<bool> BannerVisibilityChanged;
    /// Which advertisements can be shown may have changed.
    static inline Event<> AdSystemRefreshState;

    /// Each time the game starts.
    static void Initialize();

    /// The banner of the network that comes first takes the place of any other. Answers whether one is seen now.
    static bool ShowBannerAd();
    static void HideBannerAd();
    static bool IsBannerVisible();
    static bool IsBannerAdLoaded();

    // These fill the screen, one of a kind at a time, and the game is silent meanwhile. The answer is yes once one was
    // watched, or its reward earned; it is no at once where there is none.
    static bool IsInterstitialReady();
    static Task<bool> WatchInterstitialAd();
    static bool IsRewardedReady();
    static Task<bool> WatchRewardedAd();
};

}  // namespace Framework
