#pragma once

#include <string>
#include <vector>

#include "engine/core/Text.h"
#include "framework/Namespaces.h"

namespace Services {

using namespace Framework;

/// A detail of an event. Everything travels as text.
struct AnalyticsParameter {
    std::string parameterName, parameterValue;

    AnalyticsParameter(std::string name, std::string value)
        : parameterName(std::move(name)), parameterValue(std::move(value)) {}
    AnalyticsParameter(std::string name, const char* value) : AnalyticsParameter(std::move(name), std::string(value)) {}
    template <class Value>
    requires std::is_arithmetic_v<Value> AnalyticsParameter(std::string name, Value value)
        : AnalyticsParameter(std::move(name), Engine::ToText(value)) {}
};

/// Somebody who takes note of what is played with.
class IAnalyticsService {
public:
    virtual ~IAnalyticsService() = default;
    virtual void Initialize() = 0;
    virtual void Destroy() = 0;
    virtual void LogEvent(const std::string& eventName) = 0;
    virtual void LogEvent(const std::string& eventType, const std::string& eventName) = 0;
    virtual void LogEvent(const std::string& eventName, const std::string& parameterName,
                          const std::string& parameterValue) = 0;
    virtual void LogEvent(const std::string& eventType, const std::vector<AnalyticsParameter>& parameters) = 0;
    virtual void LogScreenChange(const std::string& screenName) = 0;
};

}  // namespace Services
