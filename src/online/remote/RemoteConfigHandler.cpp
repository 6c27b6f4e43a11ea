#include "online/remote/RemoteConfigHandler.h"

#include "app/services/ServiceFamily.h"
#include "app/services/ServicesManager.h"
#include "framework/core/Debug.h"

namespace Services {

void RemoteConfigHandler::OnStart() {
    _earlier = std::exchange(_instance, this);
    if (_autoFetchData) StartRoutine(FetchWhenReady());
}

/// Each time the game starts anew there is a second one for a moment.
void RemoteConfigHandler::OnDestroy() {
    if (_instance == this) _instance = _earlier;
}

Routine RemoteConfigHandler::FetchWhenReady() {
    const Ref<ServicesManager> services = ServicesManager::GetInstance();
    if (!services) {
        Debug::LogError("Services manager not found!", this);
        co_return;
    }
    using State = ServicesManager::State;
    while (services && services->GetServicesLoadState() < State::Initialized) co_await NextFrame{};
    if (services && services->GetServicesLoadState() == State::Initialized) FetchData();
}

void RemoteConfigHandler::FetchData() { Fetch(this); }

Task<> RemoteConfigHandler::Fetch(Ref<RemoteConfigHandler> self) {
    const std::optional<Task<>> fetch = ServiceFamily::Get().FetchValues();
    if (!fetch) co_return;
    try {
        co_await *fetch;
    } catch (const std::exception&) {
        // The status tells.
    }
    if (!self) co_return;
    ServiceFamily& family = ServiceFamily::Get();
    const ServiceFamily::FetchStatus status = family.GetLastFetchStatus();
    if (status != ServiceFamily::FetchStatus::Success) {
        const std::string name = status == ServiceFamily::FetchStatus::Failure ? "Failure" : "Pending";
        Debug::LogError("FetchComplete was unsuccessful\nLastFetchStatus: " + name, self.Get());
        co_return;
    }
    family.ActivateValues();
    self->UpdateLocalValues();
}

void RemoteConfigHandler::UpdateLocalValues() {
    const auto entries =
        _remoteConfigEntries ? _remoteConfigEntries->configParams : decltype(RemoteConfigEntries::configParams)();
    for (const Ref<RemoteConfigEntry>& entry : Live(entries))
        entry->FromJson(ServiceFamily::Get().GetValue(entry->GetJsonKey()));
    OnDataSet();
    HasValidRemoteData = true;
}

}  // namespace Services
