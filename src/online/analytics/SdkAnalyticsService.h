#pragma once

#include "online/analytics/IAnalyticsService.h"

namespace Services {

/// Hands events on to the platform's services once they are up. Earlier ones are dropped, not kept.
class SdkAnalyticsService : public IAnalyticsService {
public:
    void Initialize() override {}
    void Destroy() override {}
    /// Mere names stay in the app.
    void LogEvent(const std::string&) override {}
    void LogEvent(const std::string& eventType, const std::string& eventName) override;
    void LogEvent(const std::string& eventName, const std::string& parameterName,
                  const std::string& parameterValue) override;
    void LogEvent(const std::string& eventType, const std::vector<AnalyticsParameter>& parameters) override;
    void LogScreenChange(const std::string& screenName) override;
};

}  // namespace Services
