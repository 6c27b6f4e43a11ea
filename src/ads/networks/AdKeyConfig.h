#pragma once

#include "engine/core/DataAsset.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// The numbers by which a network knows the app's advertisements, for each platform.
class AdKeyConfig : public DataAsset {
public:
    struct RECORD AdUnitKey {
        int64_t Android = 0, Ios = 0, Huawei = 0;
    };
    AdUnitKey _rewarded, _interstitial, _banner;

    int64_t GetRewarded() const { return _rewarded.Android; }
    int64_t GetInterstitial() const { return _interstitial.Android; }
    int64_t GetBanner() const { return _banner.Android; }
};

}  // namespace Framework::Custom
