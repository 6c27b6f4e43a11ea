/*
 * Starts the mediation SDK and builds the enabled formats on it. A first run passes on the flags
 * for the networks behind it, sets the callbacks, starts the SDK and then polls until it has
 * succeeded or the time is up. A run that finds the SDK already started skips all that and just
 * builds new advertisements.
 */
#include "ads/networks/MediationAdSystemInstaller.h"

#include "ads/networks/AdSdks.h"
#include "ads/networks/LoadAdsConfig.h"
#include "ads/networks/MediationAds.h"
#include "engine/core/Time.h"
#include "framework/core/Debug.h"

namespace Framework::Custom {
namespace {

AdList CreateMediationAds(IMediationSdk& sdk, const MediationAdsConfig& config) {
    AdList ads;
    if (config._enableRewarded) ads.push_back(std::make_shared<MediationRewardedAd>(sdk, config._rewardedAdId));
    if (config._enableBanner) ads.push_back(std::make_shared<MediationBannerAd>(sdk, config));
    if (config._enableInterstitial)
        ads.push_back(std::make_shared<MediationInterstitialAd>(sdk, config._interstitialAdId));
    return ads;
}

}  // namespace

void MediationNetwork::Integrate(IMediationSdk& sdk, bool isChildDirected) const {
    for (const MediationNetworkFlag& flag : _flags) {
        // A flag with a value of its own keeps it, and an empty one follows the child setting.
        // With isChildDirected true, an empty value becomes true, while a value of 0 stays 0.
        const std::string value = !flag.Value.empty() ? flag.Value : isChildDirected ? "true" : "false";
        Debug::LogInfo("MediationNetwork - " + flag.Key + " - " + value);
        sdk.SetMetaData(flag.Key, value);
    }
}

Task<AdList> MediationAdSystemInstaller::InitializeAsync(CancellationToken token) {
    token.ThrowIfCancelled();
    const MediationAdsConfig* config = co_await LoadAdsConfig<MediationAdsConfig>();
    IMediationSdk* sdk = AdSdks::mediation;
    if (sdk->isInitialized) co_return CreateMediationAds(*sdk, *config);

    // The flags go in before Initialize, so the SDK has them by the time it starts.
    for (const MediationNetwork& network : config->_mediationNetworks)
        network.Integrate(*sdk, config->_isChildDirected);
    // The SDK may call from any thread, so the flag is set through the main thread. Only the SDK
    // pointer is captured, so a success after the time limit still counts and the next run takes
    // the short way.
    sdk->OnInitSuccess = [sdk] { MainThread::Run([sdk] { sdk->isInitialized = true; }); };
    // A failure is logged and does not end the wait below, which goes on until its limit.
    sdk->OnInitFailed = [](const std::string& text, int code) {
        Debug::LogFormat("MediationSDK failed to initialize, reason: {0}, error code {1}", text, code);
    };
    sdk->Initialize(config->_androidKey);
    for (const double start = Time::Real(); !sdk->isInitialized;) {
        // Checked about every tenth of a second. Exactly 180 seconds still pass, anything above
        // them throws.
        if (Time::Real() - start > kLongestStart)
            throw std::runtime_error("MediationSDK initialization timed out after 3 minutes.");
        co_await Delay(0.1, token);
    }
    co_return CreateMediationAds(*sdk, *config);
}

}  // namespace Framework::Custom
