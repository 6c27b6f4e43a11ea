#pragma once

#include "ads/networks/IMediationSdk.h"
#include "engine/core/DataAsset.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

struct RECORD MediationCustomBannerSize {
    int32_t width = 0, height = 0;
};

/// One of the networks behind the mediation network, and what it is told before anything else.
struct RECORD MediationNetwork {
    struct RECORD MediationNetworkFlag {
        std::string Type, Key;
        /// Empty: whether the advertisements are for children.
        std::string Value;
    };
    std::string _name;
    std::vector<MediationNetworkFlag> _flags;

    void Integrate(IMediationSdk& sdk, bool isChildDirected) const;
};

/// How the app uses the mediation network.
class MediationAdsConfig : public DataAsset {
public:
    static constexpr const char* ResourcesConfigName = "MediationAdsConfiguration";
    enum class BannerSizes { CustomAdSize = 0, BANNER = 1, LARGE = 2, MEDIUM_RECTANGLE = 3, ADAPTIVE = 4 };
    enum class BannerPositions { TopLeft = 0, TopCenter = 1, TopRight = 2 };

    // The places of its advertisements.
    std::string _rewardedAdId, _interstitialAdId, _bannerAdId;
    bool _isChildDirected = true;
    bool _enableBanner = true, _enableInterstitial = true, _enableRewarded = true;
    MediationCustomBannerSize _customBannerSize;
    /// Of the screen's height, for banners that adapt to it.
    float _adaptiveBannerHeightPercent = 0.125f;
    BannerSizes _bannerSizes = BannerSizes::CustomAdSize;
    BannerPositions _bannerPositions = BannerPositions::TopLeft;
    /// The app, as the network knows it.
    std::string _androidKey;
    std::vector<MediationNetwork> _mediationNetworks;
};

}  // namespace Framework::Custom
