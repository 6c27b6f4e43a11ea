#include "online/remote/RemoteConfig.h"

#include "app/services/ServiceFamily.h"
#include "app/services/ServicesManager.h"
#include "engine/core/ErrorText.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"

namespace Services {
namespace {

constexpr double kPatience = 5;

}  // namespace

void RemoteConfigHandler::OnStart() {
    _instance = this;
    if (_autoFetchData) StartRoutine(FetchWhenReady());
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
    for (const Ref<RemoteConfigEntry>& entry : entries)
        if (entry) entry->FromJson(ServiceFamily::Get().GetValue(entry->GetJsonKey()));
    OnDataSet();
    HasValidRemoteData = true;
}

void RemoteFileHostingConfig::FromJson(const std::string& text) {
    RemoteConfigCDN value;
    Json::ReadOver(text, value);
    _remoteConfigCdn = value;
    _isReady = true;
}

Task<> ScriptableRemoteConfigWebFileClient::CheckCreatedClient() {
    if (IsClientCreated()) co_return;
    const Ref<ScriptableRemoteConfigWebFileClient> self(this);
    const Ref<RemoteFileHostingConfig> config = _remoteFileHostingConfig;
    if (!_waitsUntil) _waitsUntil = World::Get().clock.real + kPatience;
    while (self && config && !config->IsReady() && World::Get().clock.real < *_waitsUntil) co_await NextFrame{};
    if (!self || IsClientCreated()) co_return;  // another request was faster
    const std::string address = config ? config->GetURL() : "";
    if (address.empty() && _configFileUrl.empty()) throw InternetNotReachableException("No server is known");
    OverrideConfigFileUrl(address);
    co_await ScriptableWebFileClient::CheckCreatedClient();
}

void CrashReportService::LogException(const std::exception& exception) {
    Debug::LogError(std::string("$$$ ") + exception.what());
    std::string text = TellWithoutPaths(exception);
    try {
        std::rethrow_if_nested(exception);
    } catch (const std::exception& inner) {
        text = "$$$ " + TellWithoutPaths(inner) + " : " + text;
    } catch (...) {
    }
    ServiceFamily::Get().ReportError(text);
}

}  // namespace Services
