#include "online/remote/RemoteConfig.h"

#include "app/services/ServiceFamily.h"
#include "app/services/ServicesManager.h"
#include "engine/core/ErrorText.h"
#include "engine/core/World.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"

namespace Services {
namespace {

constexpr double kPatience = 5;

}  // namespace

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
