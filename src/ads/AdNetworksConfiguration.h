#pragma once

#include "ads/AdNetworkInfo.h"
#include "app/ads/AdSystem.h"
#include "online/remote/RemoteConfigHandler.h"

namespace Framework::Custom {

/// Starts the networks, and gives them their turns: as the tables say that came with the app, and later as those from
/// afar do.
class AdNetworksConfiguration : public Behaviour {
public:
    Ref<ScriptableAdNetworks> interstitial, rewarded, banner;
    /// None: the one that the app has.
    Ref<Services::RemoteConfigHandler> handler;

    template <class T>
    static void ApplyJson(AdSystem& adSystem, const ScriptableAdNetworks* table) {
        for (T* ad : adSystem.Get<T>()) Apply(adSystem, *ad, table);
    }

    void OnStart() override;

private:
    void ApplyTables();
    static void Apply(AdSystem& adSystem, IAd& ad, const ScriptableAdNetworks* table);
};

}  // namespace Framework::Custom
