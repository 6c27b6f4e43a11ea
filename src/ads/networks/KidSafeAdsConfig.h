/*
 * Holds the settings of the kid-safe network: a record for each format, switches for the formats
 * to build, and the placement keys. The records carry themselves over into the SDK's settings.
 */
#pragma once

#include "ads/networks/AdKeyConfig.h"
#include "ads/networks/IKidSafeSdk.h"
#include "engine/core/Ref.h"

namespace Framework::Custom {

// The numbers are fixed, so a new size belongs at the end with 4. It also needs a case in
// KidSafeBannerAdsConfig::Apply, which throws for a size it does not know.
enum class KidSafeBannerSize { Size300X50 = 0, Size320X50 = 1, Size728X90 = 2, Size300X250 = 3 };

struct RECORD KidSafeBannerAdsConfig {
    enum class Position { Top = 0, Bottom = 1 };
    Position _position = Position::Top;
    KidSafeBannerSize _size = KidSafeBannerSize::Size300X50;
    bool _parentalGate = false;

    /// An error for a size that there is not.
    void Apply(IKidSafeSdk::BannerSettings& banner) const;
};

struct RECORD KidSafeInterstitialAdsConfig {
    bool _enableBackButton = false, _parentalGate = false;

    // Besides these fields it reads the current orientation of the screen.
    void Apply(IKidSafeSdk::InterstitialSettings& interstitials) const;
};

struct RECORD KidSafeRewardedAdsConfig {
    bool _enableBackButton = false, _enableCloseButton = false, _enableCloseAtEnd = false;
    bool _parentalGate = false, _enableCloseButtonNoDelay = false;

    void Apply(IKidSafeSdk::VideoSettings& videos) const;
};

/// How the app uses the kid-safe network.
class KidSafeAdsConfig : public DataAsset {
public:
    // LoadAdsConfig looks for the asset under this name.
    static constexpr const char* ResourcesConfigName = "KidSafeAdsConfiguration";

    bool _enableBanner = true, _enableInterstitial = true, _enableRewarded = true;
    KidSafeBannerAdsConfig _bannerConfig;
    KidSafeInterstitialAdsConfig _interstitialConfig;
    KidSafeRewardedAdsConfig _rewardedConfig;
    // May be empty, in which case the installer throws before it starts the SDK.
    Ref<AdKeyConfig> _keyConfig;
};

}  // namespace Framework::Custom
