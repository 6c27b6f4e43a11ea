/*
 * Puts a banner, an interstitial and a rewarded advertisement of the mediation SDK behind the
 * app's own interfaces for advertisements. Each class owns one SDK object, and its `Open` passes
 * the request to show on to that object. What the SDK tells about interstitials becomes a load
 * state or a call of `Displayed`.
 */
#pragma once

#include "ads/networks/FullScreenAd.h"
#include "ads/networks/MediationAdsConfig.h"

namespace Framework::Custom {

class MediationBannerAd : public NetworkBannerAd {
public:
    MediationBannerAd(IMediationSdk& sdk, const MediationAdsConfig& config);
    Task<AdLoadState> RequestAsync(CancellationToken token) override;

    static IMediationSdk::BannerSize CreateBannerSize(const MediationAdsConfig& config);

protected:
    // `NetworkBannerAd::Show` calls this only after `CanBeDisplayed` has agreed, and `Hide` calls
    // `Close` only for a visible banner, so neither checks again.
    void Open() override { _sdkBanner->Show(); }
    void Close() override { _sdkBanner->Hide(); }

private:
    void OnAdLoaded(std::string);
    void OnAdLoadFailed(std::string error);
    void DelayHideBanner();

    std::unique_ptr<IMediationSdk::Banner> _sdkBanner;
    bool _firstEntry = true;
};

/// Switched off until the table of networks switches it on.
class MediationInterstitialAd : public FullScreenAd, public IInterstitialAd {
public:
    MediationInterstitialAd(IMediationSdk& sdk, const std::string& adUnitId);
    Task<AdLoadState> RequestAsync(CancellationToken token) override;
    Task<bool> ShowAsync() override;

protected:
    void Open() override { _interstitialAd->Show(); }

private:
    // A request that waits in `NetworkAd::Load` ends as soon as this or the failure below replaces
    // `Loading`.
    void OnAdLoaded(std::string) { SetLoadState(AdLoadState::Loaded); }
    void OnAdLoadFailed(std::string) { SetLoadState(AdLoadState::FailedToLoad); }
    void OnAdDisplayed(std::string) { Displayed(); }
    void OnAdDisplayFailed(std::string);
    void OnAdClosed(std::string);

    std::unique_ptr<IMediationSdk::FullScreen> _interstitialAd;
};

class MediationRewardedAd : public FullScreenAd, public IRewardedAd {
public:
    /// The reward may come so many seconds after the end.
    static constexpr float kRewardSeconds = 3;

    MediationRewardedAd(IMediationSdk& sdk, const std::string& adUnitId);
    /// Does not wait for the answer.
    Task<AdLoadState> RequestAsync(CancellationToken token) override;
    Task<bool> ShowAsync() override;
    // Being loaded and enabled isn't enough here: the SDK is asked each time, so a state of
    // `Loaded` doesn't offer an advertisement that the SDK says isn't ready.
    bool CanBeDisplayed() const override { return FullScreenAd::CanBeDisplayed() && _rewarded->IsAdReady(); }

protected:
    void Open() override { _rewarded->Show(); }

private:
    void OnAdLoaded(std::string);
    void OnAdLoadFailed(std::string);
    void OnAdDisplayed(std::string);
    void OnAdDisplayFailed(std::string error);
    void OnAdRewarded(std::string);
    void OnAdClosed(std::string);

    std::unique_ptr<IMediationSdk::FullScreen> _rewarded;
};

}  // namespace Framework::Custom
