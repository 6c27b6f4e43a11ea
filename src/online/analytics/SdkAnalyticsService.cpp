#include "online/analytics/SdkAnalyticsService.h"

#include "app/services/ServiceFamily.h"
#include "app/services/ServicesManager.h"

namespace Services {
namespace {

void SendWhenReady(const std::string& name, const std::vector<AnalyticsParameter>& parameters) {
    const ServicesManager* services = ServicesManager::GetInstance();
    if (!services || services->GetServicesLoadState() != ServicesManager::State::Initialized) return;
    ServiceFamily::Parameters texts;
    for (const AnalyticsParameter& parameter : parameters)
        texts.emplace_back(parameter.parameterName, parameter.parameterValue);
    ServiceFamily::Get().LogEvent(name, texts);
}

}  // namespace

void SdkAnalyticsService::LogEvent(const std::string& eventType, const std::string& eventName) {
    SendWhenReady(eventType + "_" + eventName, {});
}
void SdkAnalyticsService::LogEvent(const std::string& eventName, const std::string& parameterName,
                                   const std::string& parameterValue) {
    SendWhenReady(eventName, {{parameterName, parameterValue}});
}
void SdkAnalyticsService::LogEvent(const std::string& eventType, const std::vector<AnalyticsParameter>& parameters) {
    if (!parameters.empty()) SendWhenReady(eventType, parameters);
}
void SdkAnalyticsService::LogScreenChange(const std::string& screenName) {
    LogEvent("screen_view", {{"room_name", screenName}});
}

}  // namespace Services
