#pragma once

#include "ads/AdNetworkInfo.h"
#include "online/remote/RemoteConfig.h"

namespace Framework::Custom {

// What comes from afar.
struct RECORD AdNetworkTable {
    std::vector<AdNetworkInfo> info;
};
struct RECORD KarrowCustomAdForce {
    int32_t forceCustomAd = 0;
};

/// A table of networks as it comes from afar: {"info": [{"network": "kids", "priority": 1, "enabled": true}]}.
class RemoteAdsPriority : public Services::RemoteConfigEntry {
public:
    Ref<ScriptableAdNetworks> scriptableAdNetworks;

    void FromJson(const std::string& text) override;
};

/// Whether the town shows its own neighbours now and then in place of what networks bring: {"forceCustomAd": 1}.
class CustomAdPriority : public Services::RemoteConfigEntry {
public:
    /// From afar it is only switched on.
    bool ForceShowCustomAds = false;
    /// What comes from afar no longer counts.
    bool isLocallyOverwriten = false;
    /// Which settings are fetched from then on.
    Ref<Services::RemoteConfigEntries> _alternateRemoteConfigGame;

    void FromJson(const std::string& text) override;
    void OverriteLocallyVaue(bool forceShow) {
        ForceShowCustomAds = forceShow;
        isLocallyOverwriten = true;
    }
};

}  // namespace Framework::Custom
