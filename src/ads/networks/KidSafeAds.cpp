/*
 * Connects the kid-safe SDK's numbered events to the load and show states of a banner, an
 * interstitial and a rewarded advertisement. Each constructor applies the settings of its format
 * and registers a callback. Requests and showings then go out through the SDK, and what became of
 * them comes back through that callback, which drops events of other placements. The two formats
 * that fill the screen share one handler and differ in which end of a showing they count as a
 * success.
 */
#include "ads/networks/KidSafeAds.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

// Banner --------------------------------------------------------------------------------------------------------------

KidSafeBannerAd::KidSafeBannerAd(IKidSafeSdk& sdk, int placementId, const KidSafeBannerAdsConfig& config)
    : NetworkBannerAd("KidSafeBannerAd", "KidSafeBannerAd Banner ad not yet ready"),
      _placementId(placementId),
      _bannerAd(sdk.CreateBanner()) {
    // These settings belong to this banner's own SDK object. The other two formats write into
    // records that the whole SDK shares.
    config.Apply(_bannerAd->settings);
    _bannerAd->settings.callback = Hear(&KidSafeBannerAd::AdCallbacks);
}

Task<AdLoadState> KidSafeBannerAd::RequestAsync(CancellationToken token) {
    return Load(
        token, [this] { _bannerAd->Load(_placementId); }, "KidSafeBannerAd Banner already loading!");
}

void KidSafeBannerAd::AdCallbacks(int placementId, int event) {
    if (placementId != _placementId) return;
    switch (event) {
        case IKidSafeSdk::Loaded:
            Loaded();
            return _bannerAd->Close();  // until somebody wants to see it
        // Unlike Loaded, this does not close the banner, it just records the state.
        case IKidSafeSdk::AlreadyLoaded:
            return SetLoadState(AdLoadState::Loaded);
        case IKidSafeSdk::FailedToLoad:
            Note("AdFailedToLoad");
            return SetLoadState(AdLoadState::FailedToLoad);
        // Empty ends in None and not in FailedToLoad, so whoever reads the load state can tell the
        // two apart.
        case IKidSafeSdk::Empty:
            Note("AdEmpty");
            return SetLoadState(AdLoadState::None);
        case IKidSafeSdk::Ended:
            Note("AdEnded");
            return SetLoadState(AdLoadState::None);
        case IKidSafeSdk::FailedToShow:
            return SetLoadState(AdLoadState::None);
        case IKidSafeSdk::Shown:
            return Note("AdShown");
        // Closed must not clear the load state here. The banner is closed right after it has
        // loaded and still has to count as loaded until it is opened.
        case IKidSafeSdk::Clicked:
        case IKidSafeSdk::Closed:
        case IKidSafeSdk::Paused:
        case IKidSafeSdk::Playing:
            return;
        default:
            // Events arrive as plain numbers, so one without a case ends up here. It is logged and
            // leaves the state as it was.
            Debug::LogErrorFormat("Value unhandled {0}", event);
    }
}

// What fills the screen -----------------------------------------------------------------------------------------------

void KidSafeFullScreenAd::AdCallbacks(int toldPlacementId, int event) {
    if (toldPlacementId != placementId) return;
    // The load state is cleared only where EndShow accepts the end. An end that it turns down
    // leaves the state alone, whatever has been set since.
    const auto end = [this](AdShowState how) {
        if (EndShow(how)) SetLoadState(AdLoadState::None);
    };
    switch (event) {
        case IKidSafeSdk::Loaded:
            Note("AdReady");
            return SetLoadState(AdLoadState::Loaded);
        case IKidSafeSdk::AlreadyLoaded:
            return SetLoadState(AdLoadState::Loaded);
        case IKidSafeSdk::FailedToLoad:
            Note("AdFailedToLoad");
            return SetLoadState(AdLoadState::FailedToLoad);
        case IKidSafeSdk::Empty:
            Note("AdEmpty");
            return SetLoadState(AdLoadState::None);
        case IKidSafeSdk::Shown:
            Note("AdShown");
            return Displayed();
        case IKidSafeSdk::FailedToShow:
            Note("Failed to show");
            return end(AdShowState::FailedToShow);
        // Ended is passed on as Shown and the next case as Closed. The rewarded format pays out
        // for the first alone, the interstitial accepts both.
        case IKidSafeSdk::Ended:
            Note("AdEnded");
            return end(AdShowState::Shown);
        case IKidSafeSdk::Closed:
            Note("AdClosed");
            return end(AdShowState::Closed);
        case IKidSafeSdk::Clicked:
        case IKidSafeSdk::Paused:
        case IKidSafeSdk::Playing:
            return;
        default:
            Debug::LogErrorFormat("Value unhandled {0}", event);
    }
}

KidSafeInterstitialAd::KidSafeInterstitialAd(IKidSafeSdk& sdk, int placementId,
                                             const KidSafeInterstitialAdsConfig& config)
    : KidSafeFullScreenAd("KidSafeInterstitialAd",
                          {"KidSafeInterstitialAd Interstitial already loading.", "Already showing a interstitial!",
                           "KidSafeInterstitialAd Interstitial ad not yet ready!"},
                          placementId),
      _sdk(sdk) {
    // Settings and callback sit in the SDK's one record for interstitials, so a second object of
    // this class on the same SDK would take over both.
    config.Apply(_sdk.interstitials);
    _sdk.interstitials.callback = Hear(&KidSafeInterstitialAd::AdCallbacks);
}

Task<AdLoadState> KidSafeInterstitialAd::RequestAsync(CancellationToken token) {
    // An interstitial that the SDK already holds is used without another load. The question is
    // skipped while a load is running, so that Loaded is not set in the middle of it.
    if (GetLoadState() != AdLoadState::Loading && _sdk.IsInterstitialAvailable(placementId)) {
        SetLoadState(AdLoadState::Loaded);
        co_return AdLoadState::Loaded;
    }
    const Task<AdLoadState> load = Load(token, [this] { _sdk.LoadInterstitial(placementId); });
    co_return co_await load;
}

Task<bool> KidSafeInterstitialAd::ShowAsync() {
    const AdShowState end = co_await Show();
    // FailedToShow is thus an end that gives false.
    co_return end == AdShowState::Shown || end == AdShowState::Closed;
}

KidSafeRewardedAd::KidSafeRewardedAd(IKidSafeSdk& sdk, int placementId, const KidSafeRewardedAdsConfig& config)
    : KidSafeFullScreenAd("KidSafeRewardedAd",
                          {"KidSafeRewardedAd Rewarded already loading!", "Already showing a Rewarded!",
                           "KidSafeRewardedAd Rewarded ad not yet ready!"},
                          placementId),
      _sdk(sdk) {
    config.Apply(_sdk.videos);
    _sdk.videos.callback = Hear(&KidSafeRewardedAd::AdCallbacks);
}

Task<AdLoadState> KidSafeRewardedAd::RequestAsync(CancellationToken token) {
    // There is no look at what the SDK already holds, as there is for the interstitial. Where it
    // holds one, the AlreadyLoaded event leads to Loaded as well.
    return Load(token, [this] { _sdk.LoadVideo(placementId); });
}

Task<bool> KidSafeRewardedAd::ShowAsync() { co_return co_await Show() == AdShowState::Shown; }

}  // namespace Framework::Custom
