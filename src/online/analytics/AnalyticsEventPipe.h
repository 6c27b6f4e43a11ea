#pragma once

#include <memory>

#include "online/analytics/IAnalyticsService.h"

namespace Services {

/// Tells the makers of the town what is played with: names of things and rooms, and never anything about the child.
/// Whoever has something to tell keeps a pipe of its own for as long as it lives:
///
///     _pipe->InvokeCustomEvent("phone", {{"task", "santa_sleigh_vehicle"}});
///
/// Until the platform's services are up, and where there are none, events are lost without a trace. Events that are a
/// mere name never leave the app. Blanks in names become "_"; parameters stay as they are.
class AnalyticsEventPipe {
public:
    AnalyticsEventPipe();
    ~AnalyticsEventPipe() { Dispose(); }
    AnalyticsEventPipe(const AnalyticsEventPipe&) = delete;

    void InvokeCustomEvent(const std::string& eventName);
    /// One event with both names, joined by "_".
    void InvokeCustomEvent(const std::string& eventType, const std::string& eventName);
    void InvokeCustomEvent(const std::string& eventName, const std::string& parameterName,
                           const std::string& parameterValue);
    void InvokeCustomEvent(const std::string& eventType, const std::vector<AnalyticsParameter>& parameters);
    void InvokeScreenChangeEvent(const std::string& screenName);

    /// What is sent later goes nowhere.
    void Dispose();

private:
    std::vector<std::unique_ptr<IAnalyticsService>> _analyticsServices;
};

}  // namespace Services
