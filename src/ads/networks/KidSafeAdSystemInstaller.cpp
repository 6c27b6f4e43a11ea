/*
 * Brings up the kid-safe network and turns its settings into a list of advertisements. The
 * settings are awaited first, then the SDK is started, and the enabled formats are built last,
 * since their constructors already write settings and callbacks into the SDK. The list runs
 * rewarded, banner, interstitial.
 */
#include "ads/networks/KidSafeAdSystemInstaller.h"

#include "ads/networks/AdSdks.h"
#include "ads/networks/KidSafeAds.h"
#include "ads/networks/LoadAdsConfig.h"
#include "engine/device/Device.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {

// Anything but Android passes at once. On Android, level 25 is turned down and 26 accepted.
bool KidSafeAdSystemInstaller::ShouldUse() const {
    if (Device::Get().GetPlatform() != Platform::Android) return true;
    const int level = Device::Get().GetApiLevel();
    Debug::LogFormat("this is the sdk level {0}", level);
    return level >= kOldestApiLevel;
}

Task<AdList> KidSafeAdSystemInstaller::InitializeAsync(CancellationToken token) {
    const KidSafeAdsConfig* config = co_await LoadAdsConfig<KidSafeAdsConfig>();
    token.ThrowIfCancelled();
    IKidSafeSdk* sdk = AdSdks::kidSafe;
    // The constructors below need the placement numbers from these keys, so the start ends here,
    // before the SDK is touched.
    if (!config->_keyConfig) throw std::runtime_error("The kid-safe network's settings name no placements");
    sdk->Initialize(Debug::isDebugBuild());

    const AdKeyConfig& keys = *config->_keyConfig;
    AdList ads;
    if (config->_enableRewarded)
        ads.push_back(
            std::make_shared<KidSafeRewardedAd>(*sdk, static_cast<int>(keys.GetRewarded()), config->_rewardedConfig));
    if (config->_enableBanner)
        ads.push_back(
            std::make_shared<KidSafeBannerAd>(*sdk, static_cast<int>(keys.GetBanner()), config->_bannerConfig));
    if (config->_enableInterstitial)
        ads.push_back(std::make_shared<KidSafeInterstitialAd>(*sdk, static_cast<int>(keys.GetInterstitial()),
                                                              config->_interstitialConfig));
    co_return ads;
}

}  // namespace Framework::Custom
