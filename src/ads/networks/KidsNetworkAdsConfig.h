#pragma once

#include "ads/networks/IKidsNetworkSdk.h"
#include "engine/core/DataAsset.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// How the app uses the kids' network.
class KidsNetworkAdsConfig : public DataAsset {
public:
    static constexpr const char* ResourcesConfigName = "KidsNetworkAdsConfiguration";

    /// The app's makers, as the network knows them.
    std::string _developerId, _securityToken;
    bool _enableBanner = true, _enableInterstitial = true, _enableRewarded = true;
    IKidsNetworkSdk::BannerPosition _bannerPosition = IKidsNetworkSdk::BannerPosition::TopCenter;
};

}  // namespace Framework::Custom
