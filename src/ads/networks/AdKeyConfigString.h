#pragma once

#include "engine/core/DataAsset.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// The same as `AdKeyConfig`, for networks that know advertisements by a text.
class AdKeyConfigString : public DataAsset {
public:
    struct RECORD AdUnitKey {
        std::string Android, Ios, Huawei;
    };
    AdUnitKey _rewarded, _rewardedInterstitial, _interstitial, _banner;

    const std::string& GetRewarded() const { return _rewarded.Android; }
    const std::string& GetRewardedInterstitial() const { return _rewardedInterstitial.Android; }
    const std::string& GetInterstitial() const { return _interstitial.Android; }
    const std::string& GetBanner() const { return _banner.Android; }
};

}  // namespace Framework::Custom
