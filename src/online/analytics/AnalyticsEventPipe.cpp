#include "online/analytics/AnalyticsEventPipe.h"

#include <algorithm>

#include "online/analytics/SdkAnalyticsService.h"

namespace Services {
namespace {

std::string RemoveWhitespaces(std::string text) {
    std::replace(text.begin(), text.end(), ' ', '_');
    return text;
}

}  // namespace

AnalyticsEventPipe::AnalyticsEventPipe() {
    _analyticsServices.push_back(std::make_unique<SdkAnalyticsService>());
    for (const auto& service : _analyticsServices) service->Initialize();
}

void AnalyticsEventPipe::InvokeCustomEvent(const std::string& eventName) {
    for (const auto& service : _analyticsServices) service->LogEvent(RemoveWhitespaces(eventName));
}
void AnalyticsEventPipe::InvokeCustomEvent(const std::string& eventType, const std::string& eventName) {
    for (const auto& service : _analyticsServices)
        service->LogEvent(RemoveWhitespaces(eventType), RemoveWhitespaces(eventName));
}
void AnalyticsEventPipe::InvokeCustomEvent(const std::string& eventName, const std::string& parameterName,
                                           const std::string& parameterValue) {
    for (const auto& service : _analyticsServices)
        service->LogEvent(RemoveWhitespaces(eventName), RemoveWhitespaces(parameterName),
                          RemoveWhitespaces(parameterValue));
}
void AnalyticsEventPipe::InvokeCustomEvent(const std::string& eventType,
                                           const std::vector<AnalyticsParameter>& parameters) {
    for (const auto& service : _analyticsServices) service->LogEvent(RemoveWhitespaces(eventType), parameters);
}
void AnalyticsEventPipe::InvokeScreenChangeEvent(const std::string& screenName) {
    for (const auto& service : _analyticsServices) service->LogScreenChange(RemoveWhitespaces(screenName));
}

void AnalyticsEventPipe::Dispose() {
    for (const auto& service : _analyticsServices) service->Destroy();
    _analyticsServices.clear();
}

}  // namespace Services
