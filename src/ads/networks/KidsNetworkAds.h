/*
 * Declares the three formats of the kids' network as thin layers over one SDK object, held by
 * reference, which has to outlive them. The base classes keep the load and show states, and the
 * classes here supply the calls that load, open and close.
 */
#pragma once

#include "ads/networks/FullScreenAd.h"
#include "ads/networks/IKidsNetworkSdk.h"

namespace Framework::Custom {

class KidsNetworkBannerAd : public NetworkBannerAd {
public:
    KidsNetworkBannerAd(IKidsNetworkSdk& sdk, IKidsNetworkSdk::BannerPosition position);
    Task<AdLoadState> RequestAsync(CancellationToken token) override;

protected:
    void Open() override { _sdk.ShowBanner(); }
    void Close() override { _sdk.HideBanner(); }

private:
    void HandleNotice(IKidsNetworkSdk::Notice notice, std::string text);

    IKidsNetworkSdk& _sdk;
    // Kept because the SDK wants the position with each load and not with the showing.
    const IKidsNetworkSdk::BannerPosition _bannerPosition;
};

/// The formats that fill the screen. They load the next picture as soon as one is closed.
class KidsNetworkFullScreenAd : public FullScreenAd {
protected:
    using FullScreenAd::FullScreenAd;
    // Called after each Closed notice. It goes straight to the SDK, without the token and the Load
    // step of RequestAsync, so the outcome is seen only through HandleNotice.
    virtual void LoadNext() = 0;
    void HandleNotice(IKidsNetworkSdk::Notice notice, std::string text);
};

class KidsNetworkInterstitialAd : public KidsNetworkFullScreenAd, public IInterstitialAd {
public:
    explicit KidsNetworkInterstitialAd(IKidsNetworkSdk& sdk);
    Task<AdLoadState> RequestAsync(CancellationToken token) override;
    // True once it has been closed, false where it could not be shown.
    Task<bool> ShowAsync() override;

protected:
    void Open() override { _sdk.ShowInterstitial(); }
    void LoadNext() override { _sdk.LoadInterstitial(); }

private:
    IKidsNetworkSdk& _sdk;
};

class KidsNetworkRewardedAd : public KidsNetworkFullScreenAd, public IRewardedAd {
public:
    explicit KidsNetworkRewardedAd(IKidsNetworkSdk& sdk);
    Task<AdLoadState> RequestAsync(CancellationToken token) override;
    // True only where the reward came before the close.
    Task<bool> ShowAsync() override;

protected:
    void Open() override { _sdk.ShowRewarded(); }
    void LoadNext() override { _sdk.LoadRewarded(); }

private:
    IKidsNetworkSdk& _sdk;
};

}  // namespace Framework::Custom
