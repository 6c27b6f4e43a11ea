#include "promotion/CrossPromoCoreBehaviour.h"

#include "engine/device/Device.h"
#include "framework/core/Debug.h"

namespace Services {

void CrossPromoCoreBehaviour::OnStart() { UpdateConfig(this, _cancellationTokenSource.GetToken()); }
void CrossPromoCoreBehaviour::OnDestroy() { _cancellationTokenSource.Cancel(); }

GameData::AppConfigTracker& CrossPromoCoreBehaviour::GetTracker() {
    if (!_tracker) _tracker = std::make_shared<GameData::AppConfigTracker>(_fileClientCore->GetFileClient());
    return *_tracker;
}

std::string CrossPromoCoreBehaviour::GetConfigurationKey() const {
    const Device& device = Device::Get();
    const bool isAndroid = device.GetPlatform() == Platform::Android;
    SimpleVarReplacer replacer;
    replacer.AddEntry("0", device.GetPackage().identifier);
    return replacer.Replace(isAndroid ? AndroidConfigurationKey : FallbackConfigurationKey);
}

Subscription CrossPromoCoreBehaviour::SubscribeGroupChange(std::function<void(GroupPointer)> callback,
                                                           const std::string& key) {
    return GetTracker().SubscribeGroupChange(std::move(callback), key);
}

Task<> CrossPromoCoreBehaviour::UpdateConfig(Ref<CrossPromoCoreBehaviour> self, CancellationToken token) {
    const std::string key = self->GetConfigurationKey();
    try {
        const ConfigurationPointer configuration = co_await self->GetTracker().UpdateConfigAsync(key, token);
        if (!configuration)
            Debug::LogError("Failed to get cross promo config " + key);
        else if (self)
            self->ConfigurationChanged(configuration);
    } catch (const InternetNotReachableException& error) {
        Debug::LogInfoCat("Nothing is known of other towns: ", error.what());  // as it should be without any server
    }
}

}  // namespace Services
