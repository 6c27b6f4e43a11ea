#include "app/ads/FreemiumAds.h"

#include "app/ads/AdSystem.h"
#include "engine/audio/AudioListener.h"
#include "framework/core/Debug.h"

namespace Framework {
namespace {

/// What is shown at the moment. It ends with the world that it is shown in.
struct ShownAds : FrameSystem {
    ShownAds() : FrameSystem({}) {}
    void Run(FramePhase) override {}
    static ShownAds& Get() { return World::Get().GetSystem<ShownAds>(); }

    IBannerAd* banner = nullptr;
    bool lastBannerVisibility = false;
    Subscription bannerVisibility, refresh;
    bool isShowingRewarded = false, isShowingInterstitial = false;
};

/// The game is silent for so long, however it ends.
class SilentGame {
public:
    explicit SilentGame(bool& isShowing) : _isShowing(isShowing) {
        AudioListener::SetVolume(0);
        _isShowing = true;
    }
    SilentGame(const SilentGame&) = delete;
    ~SilentGame() {
        AudioListener::SetVolume(1);
        _isShowing = false;
    }

private:
    bool& _isShowing;
};

bool IsAdSystemReady() { return AdSystem::GetInstance().GetInitState() == AdSystem::InitializeState::Initialized; }

void PublishBannerVisibility(bool visible) {
    if (std::exchange(ShownAds::Get().lastBannerVisibility, visible) != visible)
        FreemiumAds::BannerVisibilityChanged(visible);
}

void HearOfBanner(IBannerAd* banner, bool visible) {
    if (banner == ShownAds::Get().banner) PublishBannerVisibility(visible && banner->IsVisible());
}

}  // namespace

void FreemiumAds::Initialize() {
    HideBannerAd();
    ShownAds::Get().refresh = AdSystem::GetInstance().RefreshState.Add([] { AdSystemRefreshState(); });
}

bool FreemiumAds::ShowBannerAd() {
    IBannerAd* best = nullptr;
    if (!IsAdSystemReady())
        Debug::LogWarningFormat(
            "[BannerDebug] AdSystem not yet ready | state={0}",
            AdSystem::GetInstance().GetInitState() == AdSystem::InitializeState::None ? "None" : "NoSdks");
    else if (!(best = AdSystem::GetInstance().TryGetLoaded<IBannerAd>()))
        Debug::LogWarning("[BannerDebug] No loaded banner provider is available");
    if (!best) {
        HideBannerAd();
        return false;
    }
    ShownAds& shown = ShownAds::Get();
    if (best != shown.banner) {
        HideBannerAd();
        shown.banner = best;
        shown.bannerVisibility = best->VisibleStateChanged.Add(&HearOfBanner);
    }
    if (!best->IsVisible()) best->Show();
    PublishBannerVisibility(best->IsVisible());
    return best->IsVisible();
}

void FreemiumAds::HideBannerAd() {
    ShownAds& shown = ShownAds::Get();
    if (shown.banner) shown.banner->Hide();
    shown.bannerVisibility.End();
    shown.banner = nullptr;
    PublishBannerVisibility(false);
}

bool FreemiumAds::IsBannerVisible() {
    const IBannerAd* banner = ShownAds::Get().banner;
    return banner && banner->IsVisible();
}
bool FreemiumAds::IsBannerAdLoaded() { return AdSystem::GetInstance().TryGetLoaded<IBannerAd>() != nullptr; }

bool FreemiumAds::IsInterstitialReady() {
    return !ShownAds::Get().isShowingInterstitial && AdSystem::GetInstance().TryGetLoaded<IInterstitialAd>();
}
bool FreemiumAds::IsRewardedReady() {
    return !ShownAds::Get().isShowingRewarded && AdSystem::GetInstance().TryGetLoaded<IRewardedAd>();
}

Task<bool> FreemiumAds::WatchInterstitialAd() {
    bool& isShowing = ShownAds::Get().isShowingInterstitial;
    if (isShowing) co_return false;
    auto* ad = AdSystem::GetInstance().TryGetLoaded<IInterstitialAd>();
    if (!IsAdSystemReady() || !ad) {
        Debug::LogWarning(IsAdSystemReady() ? "Interstitial ad not yet ready!" : "AdSystem not yet ready!");
        co_return false;
    }
    const SilentGame silence(isShowing);
    try {
        const bool isSeen = co_await ad->ShowAsync();
        if (isSeen) co_return true;
        Debug::LogWarning("Interstitial ad canceled.");
    } catch (const std::exception& error) {
        Debug::LogWarningCat("Could not show interstitial ad. Exception: ", error.what());
    }
    co_return false;
}

Task<bool> FreemiumAds::WatchRewardedAd() {
    bool& isShowing = ShownAds::Get().isShowingRewarded;
    if (isShowing) co_return false;
    auto* ad = AdSystem::GetInstance().TryGetLoaded<IRewardedAd>();
    if (!IsAdSystemReady() || !ad) {
        Debug::LogWarning(IsAdSystemReady() ? "Rewarded ad not yet ready!" : "AdSystem not yet ready!");
        co_return false;
    }
    const SilentGame silence(isShowing);
    constexpr std::string_view kFault = "Rewarded ad. Something went wrong. Exception: {0}";
    try {
        const bool isSeen = co_await ad->ShowAsync();
        if (isSeen) co_return true;
        Debug::LogWarning("Rewarded ad canceled. Not getting reward");
    } catch (const TaskCancelled& error) {
        Debug::LogWarningFormat(kFault, error.what());
    } catch (const std::exception& error) {
        Debug::LogErrorFormat(kFault, error.what());
    }
    co_return false;
}

}  // namespace Framework
