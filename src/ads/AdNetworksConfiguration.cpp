#include "ads/AdNetworksConfiguration.h"

#include "framework/core/Debug.h"

namespace Framework::Custom {

void AdNetworksConfiguration::OnStart() {
    AdSystem& adSystem = AdSystem::GetInstance();
    adSystem.SubsystemAdded.Add(this, &AdNetworksConfiguration::ApplyTables);
    if (!handler) handler = Services::RemoteConfigHandler::GetInstance();
    if (handler) handler->OnDataSet.Add(this, &AdNetworksConfiguration::ApplyTables);
    // When the game starts anew, the networks go on.
    if (adSystem.GetInitState() == AdSystem::InitializeState::None)
        adSystem.Initialize();
    else if (handler && handler->HasValidRemoteData)
        ApplyTables();
}

void AdNetworksConfiguration::ApplyTables() {
    AdSystem& adSystem = AdSystem::GetInstance();
    ApplyJson<IRewardedAd>(adSystem, rewarded.Get());
    ApplyJson<IInterstitialAd>(adSystem, interstitial.Get());
    ApplyJson<IBannerAd>(adSystem, banner.Get());
}

void AdNetworksConfiguration::Apply(AdSystem& adSystem, IAd& ad, const ScriptableAdNetworks* table) {
    if (!table) return;
    const auto row = std::ranges::find(table->info, ad.NetworkName, &AdNetworkInfo::network);
    if (row == table->info.end()) return;
    adSystem.SetPriority(&ad, row->priority);
    adSystem.SetActive(&ad, row->enabled);
    Debug::LogFormat("Ads Priority provider: {0} priority: {1} enabled: {2}", ad.ToText(), row->priority, row->enabled);
}

}  // namespace Framework::Custom
