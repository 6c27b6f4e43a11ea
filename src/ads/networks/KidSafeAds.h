/*
 * Declares the three formats of the kid-safe network. The banner owns an SDK object of its own,
 * while the interstitial and the rewarded one work through a reference to the SDK, which has to
 * outlive them. These two share a base class that handles their events, and each adds its own way
 * to load, to open and to judge the end of a showing.
 */
#pragma once

#include "ads/networks/FullScreenAd.h"
#include "ads/networks/KidSafeAdsConfig.h"

namespace Framework::Custom {

class KidSafeBannerAd : public NetworkBannerAd {
public:
    KidSafeBannerAd(IKidSafeSdk& sdk, int placementId, const KidSafeBannerAdsConfig& config);
    Task<AdLoadState> RequestAsync(CancellationToken token) override;

protected:
    void Open() override { _bannerAd->Play(); }
    void Close() override { _bannerAd->Close(); }

private:
    void AdCallbacks(int placementId, int event);

    const int _placementId;
    // Created by the SDK in the constructor and owned here, so it goes when this object goes.
    std::unique_ptr<IKidSafeSdk::Banner> _bannerAd;
};

/// The formats that fill the screen.
class KidSafeFullScreenAd : public FullScreenAd {
protected:
    KidSafeFullScreenAd(std::string type, Words words, int placementId)
        : FullScreenAd(std::move(type), std::move(words)), placementId(placementId) {}
    void AdCallbacks(int toldPlacementId, int event);

    // The handler compares each event with it, and the derived classes hand it to the SDK for
    // loading and playing.
    const int placementId;
};

class KidSafeInterstitialAd : public KidSafeFullScreenAd, public IInterstitialAd {
public:
    KidSafeInterstitialAd(IKidSafeSdk& sdk, int placementId, const KidSafeInterstitialAdsConfig& config);
    Task<AdLoadState> RequestAsync(CancellationToken token) override;
    /// Its end and its being closed are the same.
    Task<bool> ShowAsync() override;

protected:
    void Open() override { _sdk.PlayInterstitial(placementId); }

private:
    IKidSafeSdk& _sdk;
};

class KidSafeRewardedAd : public KidSafeFullScreenAd, public IRewardedAd {
public:
    KidSafeRewardedAd(IKidSafeSdk& sdk, int placementId, const KidSafeRewardedAdsConfig& config);
    Task<AdLoadState> RequestAsync(CancellationToken token) override;
    /// Closed before the end, it earns nothing.
    Task<bool> ShowAsync() override;
    // Adds to the base class's conditions that this advertisement is not on the screen at the
    // moment.
    bool CanBeDisplayed() const override { return KidSafeFullScreenAd::CanBeDisplayed() && !IsBeingShown(); }

protected:
    void Open() override { _sdk.PlayVideo(placementId); }

private:
    IKidSafeSdk& _sdk;
};

}  // namespace Framework::Custom
