/*
 * Wraps the mediation SDK's banner, interstitial and rewarded objects in the app's load and show
 * states. Each constructor creates the SDK object for its ad unit and hooks up handlers. A request
 * calls the SDK's Load, the handlers record the outcome, and a showing that fills the screen ends
 * when one of them reports how it went. The interstitial loads its successor as soon as it is
 * closed, while the rewarded one waits for the next request.
 */
#include "ads/networks/MediationAds.h"

#include "app/ads/AdSystemUtils.h"
#include "engine/graphics/Screen.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {
namespace {

// Rounds down but gives at least 1, and a density of zero or less gives 1 instead of a division by
// it. At density 3, 1080 pixels make 360 points; at 2.625, 100 pixels make 38.
int CountPoints(float pixels, float density) {
    return density > 0 ? std::max(1, static_cast<int>(std::floor(pixels / density))) : 1;
}

/// As large as the space between notches, and as its share of the screen.
IMediationSdk::BannerSize CreateConstrainedAdaptiveBannerSize(float heightShare) {
    const Screen& screen = Screen::Get();
    // On Android 160 dots per inch are one pixel to a point, so 480 give a density of 3.
    const float density = AdSystemUtils::GetDPI() / 160;
    // Right is what remains of the screen beyond the safe area. With a screen 2400 wide and a safe
    // area 2250 wide that starts at 100, left is 100 and right is 50.
    const int left = screen.safeArea.x, right = screen.size.x - (screen.safeArea.x + screen.safeArea.width);
    // The wider margin comes off both sides, so that a centred banner clears it on either: 2400
    // less twice 100 leaves 2200 pixels. The height share is held between 0 and 1, so 0.1 of a
    // height of 1080 is 108 pixels, or 36 points at density 3, and a share of 0 still gives 1
    // point.
    return {IMediationSdk::BannerSize::Custom,
            CountPoints(static_cast<float>(screen.size.x - 2 * std::max(left, right)), density),
            CountPoints(std::clamp(heightShare, 0.f, 1.f) * static_cast<float>(screen.size.y), density)};
}

// Every value but the two corners ends at the top centre, as the SDK's positions are all at the
// top.
IMediationSdk::BannerPosition CreateBannerPosition(MediationAdsConfig::BannerPositions position) {
    switch (position) {
        case MediationAdsConfig::BannerPositions::TopLeft:
            return IMediationSdk::BannerPosition::TopLeft;
        case MediationAdsConfig::BannerPositions::TopRight:
            return IMediationSdk::BannerPosition::TopRight;
        default:
            return IMediationSdk::BannerPosition::TopCenter;
    }
}

}  // namespace

// Banner --------------------------------------------------------------------------------------------------------------

IMediationSdk::BannerSize MediationBannerAd::CreateBannerSize(const MediationAdsConfig& config) {
    using Size = IMediationSdk::BannerSize;
    // Only the custom and the adaptive size carry a width and height; the others name a preset and
    // leave both at 0.
    switch (config._bannerSizes) {
        case MediationAdsConfig::BannerSizes::CustomAdSize:
            return {Size::Custom, config._customBannerSize.width, config._customBannerSize.height};
        case MediationAdsConfig::BannerSizes::LARGE:
            return {Size::Large};
        case MediationAdsConfig::BannerSizes::MEDIUM_RECTANGLE:
            return {Size::MediumRectangle};
        case MediationAdsConfig::BannerSizes::ADAPTIVE:
            return CreateConstrainedAdaptiveBannerSize(config._adaptiveBannerHeightPercent);
        // An unknown number gets the standard size here, where the kid-safe banner would throw.
        default:
            return {Size::Standard};
    }
}

// The false at the end is isShownOnLoad, which asks the SDK to keep a loaded banner hidden until
// it is opened. Size and position are settled here, so a later turn of the screen does not change
// them.
MediationBannerAd::MediationBannerAd(IMediationSdk& sdk, const MediationAdsConfig& config)
    : NetworkBannerAd("MediationBannerAd", "Banner ad not yet ready!"),
      _sdkBanner(sdk.CreateBanner(config._bannerAdId,
                                  {CreateBannerSize(config), CreateBannerPosition(config._bannerPositions), false})) {
    _sdkBanner->OnAdLoaded = Hear(&MediationBannerAd::OnAdLoaded);
    _sdkBanner->OnAdLoadFailed = Hear(&MediationBannerAd::OnAdLoadFailed);
}

Task<AdLoadState> MediationBannerAd::RequestAsync(CancellationToken token) {
    return Load(
        token, [this] { _sdkBanner->Load(); }, "Banner already loading!");
}

// Only the first load can schedule a hide. The exchange comes first in the condition, so the flag
// is used up even when the banner is visible at that moment, and later loads leave the banner
// alone.
void MediationBannerAd::OnAdLoaded(std::string) {
    SetLoadState(AdLoadState::Loaded);
    // The SDK may show the first one by itself.
    if (std::exchange(_firstEntry, false) && !IsVisible())
        MainThread::RunLater(0.001, Hear(&MediationBannerAd::DelayHideBanner));
}

void MediationBannerAd::DelayHideBanner() {
    // Asked again because the banner may have been opened between the scheduling and this call,
    // and hiding it then would take it away from the viewer.
    if (!IsVisible()) _sdkBanner->Hide();
}

void MediationBannerAd::OnAdLoadFailed(std::string error) {
    Debug::LogWarningFormat("Banner ad: failed to load: {0} ", error);
    SetLoadState(AdLoadState::FailedToLoad);
}

// Interstitial --------------------------------------------------------------------------------------------------------

MediationInterstitialAd::MediationInterstitialAd(IMediationSdk& sdk, const std::string& adUnitId)
    : FullScreenAd(
          "MediationInterstitialAd",
          {"Interstitial already loading!", "Already showing a interstitial!", "Interstitial ad not yet ready!"},
          false),
      _interstitialAd(sdk.CreateInterstitial(adUnitId)) {
    // OnAdRewarded is not hooked up, since the regular end of an interstitial is its close.
    _interstitialAd->OnAdLoaded = Hear(&MediationInterstitialAd::OnAdLoaded);
    _interstitialAd->OnAdLoadFailed = Hear(&MediationInterstitialAd::OnAdLoadFailed);
    _interstitialAd->OnAdDisplayed = Hear(&MediationInterstitialAd::OnAdDisplayed);
    _interstitialAd->OnAdDisplayFailed = Hear(&MediationInterstitialAd::OnAdDisplayFailed);
    _interstitialAd->OnAdClosed = Hear(&MediationInterstitialAd::OnAdClosed);
}

Task<AdLoadState> MediationInterstitialAd::RequestAsync(CancellationToken token) {
    // The SDK may be ready without a request from here, because OnAdClosed loads the next one on
    // its own. That one is taken as it is. While a load is running the question is skipped, and
    // the call goes through Load instead.
    if (GetLoadState() != AdLoadState::Loading && _interstitialAd->IsAdReady()) {
        SetLoadState(AdLoadState::Loaded);
        co_return AdLoadState::Loaded;
    }
    const Task<AdLoadState> load = Load(token, [this] { _interstitialAd->Load(); });
    const AdLoadState state = co_await load;
    Debug::LogFormat("Interstitial ad state {0}", state == AdLoadState::Loaded ? "Loaded" : "FailedToLoad");
    co_return state;
}

// A showing that failed ends as FailedToShow and gives false.
Task<bool> MediationInterstitialAd::ShowAsync() { co_return co_await Show() == AdShowState::Closed; }

void MediationInterstitialAd::OnAdDisplayFailed(std::string) {
    // Without a load state it is asked for anew, and other networks get their turn meanwhile.
    if (EndShow(AdShowState::FailedToShow)) SetLoadState(AdLoadState::None);
}

void MediationInterstitialAd::OnAdClosed(std::string) {
    Debug::LogInfo("Interstitial ad: closed");
    EndShow(AdShowState::Closed);
    // Comes after EndShow, so the showing is over before its successor is asked for. The outcome
    // arrives in the load handlers, as for any other load.
    _interstitialAd->Load();
}

// Rewarded ------------------------------------------------------------------------------------------------------------

MediationRewardedAd::MediationRewardedAd(IMediationSdk& sdk, const std::string& adUnitId)
    : FullScreenAd("MediationRewardedAd",
                   {"", "MediationReward Already showing a Rewarded!", "MediationReward Rewarded ad not yet ready!"}),
      _rewarded(sdk.CreateRewarded(adUnitId)) {
    _rewarded->OnAdLoaded = Hear(&MediationRewardedAd::OnAdLoaded);
    _rewarded->OnAdLoadFailed = Hear(&MediationRewardedAd::OnAdLoadFailed);
    _rewarded->OnAdDisplayed = Hear(&MediationRewardedAd::OnAdDisplayed);
    _rewarded->OnAdDisplayFailed = Hear(&MediationRewardedAd::OnAdDisplayFailed);
    _rewarded->OnAdRewarded = Hear(&MediationRewardedAd::OnAdRewarded);
    _rewarded->OnAdClosed = Hear(&MediationRewardedAd::OnAdClosed);
}

// Starts the load and answers at once with the state as it stands, which may still be the one from
// before. The outcome comes later through OnAdLoaded or OnAdLoadFailed, so a caller has to look at
// the load state again. With nothing to wait for, the token goes unused.
Task<AdLoadState> MediationRewardedAd::RequestAsync(CancellationToken) {
    _rewarded->Load();
    co_return GetLoadState();
}

// Among the handlers only OnAdRewarded reports Shown, so a close that comes before the reward
// gives false.
Task<bool> MediationRewardedAd::ShowAsync() { co_return co_await Show(kRewardSeconds) == AdShowState::Shown; }

void MediationRewardedAd::OnAdLoaded(std::string) {
    Note("MediationReward OnAdLoaded");
    SetLoadState(AdLoadState::Loaded);
}
void MediationRewardedAd::OnAdLoadFailed(std::string) {
    Note("MediationReward AdFailedToLoad");
    SetLoadState(AdLoadState::FailedToLoad);
}
void MediationRewardedAd::OnAdDisplayed(std::string) {
    Note("MediationReward OnAdDisplayed");
    Displayed();
}
// The state falls back to None after a failed showing, so the advertisement no longer counts as
// loaded.
void MediationRewardedAd::OnAdDisplayFailed(std::string error) {
    Note("MediationReward OnAdDisplayFailed + error " + error);
    if (EndShow(AdShowState::FailedToShow)) SetLoadState(AdLoadState::None);
}
// The reward ends the showing by itself, without waiting for the viewer to close the
// advertisement.
void MediationRewardedAd::OnAdRewarded(std::string) {
    Note("MediationReward OnAdRewarded");
    if (EndShow(AdShowState::Shown)) SetLoadState(AdLoadState::None);
}
// This may follow a reward that has already ended the showing. The state is therefore cleared only
// where EndShow accepts the close as the end. Unlike the interstitial, nothing is loaded here.
void MediationRewardedAd::OnAdClosed(std::string) {
    Note("MediationReward OnAdClosed");
    if (EndShow(AdShowState::Closed)) SetLoadState(AdLoadState::None);
}

}  // namespace Framework::Custom
