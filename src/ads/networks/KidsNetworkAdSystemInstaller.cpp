/*
 * Starts the kids' network with a scene object made for it, waits frame by frame until the SDK
 * reports that it is ready, and returns the enabled formats in the order rewarded, banner,
 * interstitial.
 */
#include "ads/networks/KidsNetworkAdSystemInstaller.h"

#include "ads/networks/AdSdks.h"
#include "ads/networks/KidsNetworkAds.h"
#include "ads/networks/KidsNetworkAdsConfig.h"
#include "ads/networks/LoadAdsConfig.h"

namespace Framework::Custom {

Task<AdList> KidsNetworkAdSystemInstaller::InitializeAsync(CancellationToken token) {
    const KidsNetworkAdsConfig* config = co_await LoadAdsConfig<KidsNetworkAdsConfig>();
    token.ThrowIfCancelled();
    IKidsNetworkSdk* sdk = AdSdks::kids;
    sdk->Initialize(config->_developerId, config->_securityToken);

    GameObject& object = GameObject::Create("KidsNetworkObject");
    World::Get().scenes.Keep(object);
    // The object is off while the component is added and goes on after AddComponent has returned,
    // so the component already has its publisher and token by then.
    object.SetActive(false);
    sdk->AddComponent(object, config->_developerId, config->_securityToken);
    object.SetActive(true);
    while (!sdk->IsInitialized()) co_await NextFrame{};

    // The formats are built after the wait, so nobody can request a load through them before the
    // SDK is ready.
    AdList ads;
    if (config->_enableRewarded) ads.push_back(std::make_shared<KidsNetworkRewardedAd>(*sdk));
    if (config->_enableBanner) ads.push_back(std::make_shared<KidsNetworkBannerAd>(*sdk, config->_bannerPosition));
    if (config->_enableInterstitial) ads.push_back(std::make_shared<KidsNetworkInterstitialAd>(*sdk));
    co_return ads;
}

}  // namespace Framework::Custom
