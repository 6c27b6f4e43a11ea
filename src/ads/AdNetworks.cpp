#include "ads/AdNetworks.h"

#include <set>

#include "app/ads/AdSystem.h"

namespace Framework::Custom {

const AdNetworkInfo* AdNetworks::GetNetworkInfo(const std::string& networkName) const {
    const auto found = std::ranges::find(config, networkName, &AdNetworkInfo::network);
    return found == config.end() ? nullptr : &*found;
}

void AdNetworks::ApplyTo(AdSystem& adSystem) const {
    std::set<std::string> enabled;
    for (const AdNetworkInfo& row : config) {
        for (IAd* ad : adSystem.Get<IAd>([&](const IAd& other) { return other.NetworkName == row.network; }))
            adSystem.SetPriority(ad, row.priority);
        if (row.enabled) enabled.insert(row.network);
    }
    for (IAd* ad : adSystem.Get<IAd>())
        if (!enabled.contains(ad->NetworkName)) ad->SetEnabled(false);
}

}  // namespace Framework::Custom
