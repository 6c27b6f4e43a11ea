#include "app/ads/AdSystem.h"

#include "app/ads/LoadAdSystem.h"
#include "framework/core/Debug.h"

namespace Framework {

void AdSystem::Initialize(CancellationToken token) {
    if (_initState != InitializeState::None) return;
    if (initializers.empty()) {
        Debug::LogError("Could not find AdSystemInitializerAttribute");
        _initState = InitializeState::NoSdks;
        return;
    }
    for (const AdSystemInitializer& initializer : initializers) AddNetwork(initializer);
    if (_networks.empty()) {
        Debug::LogError("No valid ad systems!");
        _initState = InitializeState::NoSdks;
        return;
    }
    for (StartedNetwork& network : _networks) StartNetwork(network, token);
    _initState = InitializeState::Initialized;
}

void AdSystem::AddNetwork(const AdSystemInitializer& initializer) {
    try {
        std::unique_ptr<IInitializeAdSystem> installer = initializer.create();
        const auto* choosy = dynamic_cast<IValidateAdSystem*>(installer.get());
        if (choosy && !choosy->ShouldUse()) return;
        _networks.push_back({initializer.networkName, std::move(installer)});
    } catch (const std::exception& error) {
        Debug::LogException(error);
        Debug::LogErrorFormat("Failed to create instance of {0} make sure it have a parameterless constructor.",
                              initializer.type);
    }
}

Task<> AdSystem::StartNetwork(StartedNetwork& network, CancellationToken token) {
    Debug::LogInfo("Initializing " + network.name);
    try {
        const Task<AdList> start = network.installer->InitializeAsync(token);
        SubsystemAdded();
        const AdList ads = co_await start;
        token.ThrowIfCancelled();
        for (const std::shared_ptr<IAd>& ad : ads) {
            ad->NetworkName = network.name;
            _ads.push_back(ad);
            _subscriptions.push_back(ad->LoadStateChanged.Add([this](AdLoadState) { RefreshState(); }));
            LoadAdSystem::Initialize(*ad);
        }
        SubsystemAdded();
        Debug::LogInfo("Initialized " + network.name);
    } catch (const std::exception& error) {
        Debug::LogException(error);
        Debug::LogError("Failed to initialize " + network.name);
    }
}

int AdSystem::GetPriority(const IAd* ad) const {
    const auto found = _priorityData.find(ad);
    return found == _priorityData.end() ? 0 : found->second;
}

void AdSystem::SetPriority(IAd* ad, int value) {
    if (!ad) return;
    _priorityData[ad] = value;
    RefreshState();
}

void AdSystem::SetActive(IAd* ad, bool active) {
    if (!ad || ad->IsEnabled() == active) return;
    ad->SetEnabled(active);
    RefreshState();
}

}  // namespace Framework
