/*
 * Translates the notices of the kids' network into load and show states. Each constructor puts its
 * handler into the SDK's callback for that format, requests and showings call the SDK, and the
 * outcome returns as a notice. The banner has a handler of its own, while the interstitial and the
 * rewarded one share another, which also asks for the next advertisement after a close.
 */
#include "ads/networks/KidsNetworkAds.h"

namespace Framework::Custom {

using KidsNotice = IKidsNetworkSdk::Notice;

// Banner --------------------------------------------------------------------------------------------------------------

KidsNetworkBannerAd::KidsNetworkBannerAd(IKidsNetworkSdk& sdk, IKidsNetworkSdk::BannerPosition position)
    : NetworkBannerAd("KidsNetworkBannerAd", "Banner ad not yet ready!"), _sdk(sdk), _bannerPosition(position) {
    // The SDK has one callback for banners, so a second banner on the same SDK would take the
    // notices away from the first.
    _sdk.OnBanner = Hear(&KidsNetworkBannerAd::HandleNotice);
}

Task<AdLoadState> KidsNetworkBannerAd::RequestAsync(CancellationToken token) {
    // The false keeps the banner from showing itself once loaded; Open does that later.
    return Load(
        token, [this] { _sdk.LoadBanner(false, _bannerPosition); }, "Banner already loading!");
}

void KidsNetworkBannerAd::HandleNotice(KidsNotice notice, std::string text) {
    switch (notice) {
        case KidsNotice::Loaded:
            return Loaded();
        case KidsNotice::Shown:
            return Note("AdShown (" + text + ")");
        // Unlike the kid-safe banner, a closed one loses its load state.
        case KidsNotice::Closed:
            Note("AdClosed");
            return SetLoadState(AdLoadState::None);
        case KidsNotice::FailedToLoad:
            Note("AdFailedToLoad");
            return SetLoadState(AdLoadState::FailedToLoad);
        case KidsNotice::FailedToShow:
            Note("AdNoOffer");
            return SetLoadState(AdLoadState::None);
        // Only a rewarded advertisement tells this. The case is here so that the switch covers all
        // notices.
        case KidsNotice::RewardReceived:
            return;
    }
}

// What fills the screen -----------------------------------------------------------------------------------------------

void KidsNetworkFullScreenAd::HandleNotice(KidsNotice notice, std::string text) {
    // With the text abc, a loaded advertisement is noted as AdReady (abc).
    const std::string told = " (" + text + ")";
    switch (notice) {
        case KidsNotice::Loaded:
            Note("AdReady" + told);
            return SetLoadState(AdLoadState::Loaded);
        case KidsNotice::Shown:
            Note("AdOpen" + told);
            return Displayed();
        // The state is cleared before the next load is asked for, so the None of this showing
        // cannot overwrite the result of that load. LoadNext runs even where EndShow turns the end
        // down, for example after a reward has already ended the showing.
        case KidsNotice::Closed:
            Note("AdClose" + told);
            if (EndShow(AdShowState::Closed)) SetLoadState(AdLoadState::None);
            return LoadNext();
        case KidsNotice::FailedToLoad:
            Note("AdLoadFail" + told);
            return SetLoadState(AdLoadState::FailedToLoad);
        // No next load is started here, unlike after a close. The state None leaves that to the
        // next request.
        case KidsNotice::FailedToShow:
            Note("AdNoOffer" + told);
            if (EndShow(AdShowState::FailedToShow)) SetLoadState(AdLoadState::None);
            return;
        // The reward ends the showing as Shown without waiting for the close. The Closed notice
        // that comes later still brings the next load.
        case KidsNotice::RewardReceived:
            Note("AdDone");
            if (EndShow(AdShowState::Shown)) SetLoadState(AdLoadState::None);
    }
}

KidsNetworkInterstitialAd::KidsNetworkInterstitialAd(IKidsNetworkSdk& sdk)
    : KidsNetworkFullScreenAd(
          "KidsNetworkInterstitialAd",
          Words{"KidsNetworkInterstitialAd Interstitial already loading!", "Already showing a interstitial!",
                "KidsNetworkInterstitialAd Interstitial ad not yet ready!"}),
      _sdk(sdk) {
    _sdk.OnInterstitial = Hear(&KidsNetworkInterstitialAd::HandleNotice);
}
Task<AdLoadState> KidsNetworkInterstitialAd::RequestAsync(CancellationToken token) {
    return Load(token, [this] { _sdk.LoadInterstitial(); });
}
// An interstitial gets no reward notice, so being closed is its regular end and the one that gives
// true.
Task<bool> KidsNetworkInterstitialAd::ShowAsync() { co_return co_await Show() == AdShowState::Closed; }

KidsNetworkRewardedAd::KidsNetworkRewardedAd(IKidsNetworkSdk& sdk)
    : KidsNetworkFullScreenAd("KidsNetworkRewardedAd",
                              Words{"KidsNetworkRewardedAd Rewarded already loading!", "Already showing a Rewarded!",
                                    "KidsNetworkRewardedAd Rewarded ad not yet ready!"}),
      _sdk(sdk) {
    _sdk.OnRewarded = Hear(&KidsNetworkRewardedAd::HandleNotice);
}
Task<AdLoadState> KidsNetworkRewardedAd::RequestAsync(CancellationToken token) {
    return Load(token, [this] { _sdk.LoadRewarded(); });
}
// A close without a reward before it ends the showing as Closed and gives false.
Task<bool> KidsNetworkRewardedAd::ShowAsync() { co_return co_await Show() == AdShowState::Shown; }

}  // namespace Framework::Custom
