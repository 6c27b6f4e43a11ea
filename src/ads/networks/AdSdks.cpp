/*
 * Records which SDKs are in use and rebuilds the list of installers to match, so the two always
 * change together.
 */
#include "ads/networks/AdSdks.h"

#include "ads/networks/KidSafeAdSystemInstaller.h"
#include "ads/networks/KidsNetworkAdSystemInstaller.h"
#include "ads/networks/MediationAdSystemInstaller.h"
#include "app/ads/AdNetworkNames.h"

namespace Framework::Custom {

void AdSdks::Set(IMediationSdk* newMediation, IKidsNetworkSdk* newKids, IKidSafeSdk* newKidSafe) {
    mediation = newMediation;
    kids = newKids;
    kidSafe = newKidSafe;
    // Without clearing, a second call would list networks twice and keep those that were taken
    // out. This empties the whole list, whoever filled it.
    AdSystem::initializers.clear();
    // An installer is made only when its entry is called, not here. The order of entries is fixed:
    // mediation, kids, kid-safe.
    if (mediation)
        AdSystem::initializers.push_back({"MediationAdSystemInstaller", AdNetworkNames::MEDIATION,
                                          [] { return std::make_unique<MediationAdSystemInstaller>(); }});
    if (kids)
        AdSystem::initializers.push_back({"KidsNetworkAdSystemInstaller", AdNetworkNames::KIDS_NETWORK,
                                          [] { return std::make_unique<KidsNetworkAdSystemInstaller>(); }});
    if (kidSafe)
        AdSystem::initializers.push_back({"KidSafeAdSystemInstaller", AdNetworkNames::KID_SAFE,
                                          [] { return std::make_unique<KidSafeAdSystemInstaller>(); }});
}

}  // namespace Framework::Custom
