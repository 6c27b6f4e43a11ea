/*
 * Applies settings from afar to the table of networks and to the switch for the town's own
 * advertisements.
 */
#include "ads/RemoteAdsPriority.h"

#include "engine/reflection/Json.h"
#include "online/remote/RemoteConfigHandler.h"

namespace Framework::Custom {

void RemoteAdsPriority::FromJson(const std::string& text) {
    if (!scriptableAdNetworks) return;
    // Reads into a copy, so a text that fails to parse leaves the present table untouched.
    AdNetworkTable table{scriptableAdNetworks->info};
    if (Json::ReadOver(text, table)) scriptableAdNetworks->info = std::move(table.info);
}

void CustomAdPriority::FromJson(const std::string& text) {
    const auto force = Json::Read<KarrowCustomAdForce>(text);
    // A 0 is ignored too, so it can't switch off an earlier 1.
    if (isLocallyOverwriten || !force || !force->forceCustomAd) return;
    if (auto* handler = Services::RemoteConfigHandler::GetInstance())
        handler->SetRemoteConfigEntries(_alternateRemoteConfigGame.Get());
    ForceShowCustomAds = true;
}

}  // namespace Framework::Custom
