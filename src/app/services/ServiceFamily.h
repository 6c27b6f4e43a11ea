#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Task.h"

namespace Services {

/// The platform's services for the makers of an app: analytics, crash reports, settings from afar. Where the platform
/// has none, everything succeeds and nothing happens.
class ServiceFamily {
public:
    enum class DependencyStatus { Available = 0, Unavailable = 1 };

    virtual ~ServiceFamily() = default;
    static ServiceFamily& Get();
    /// None brings the one without services back.
    static void Set(ServiceFamily* family);

    /// May take long, and runs on a worker.
    virtual DependencyStatus CheckAndFixDependencies() { return DependencyStatus::Available; }
    virtual void EnableAnalyticsCollection() {}
    virtual void StartOnlineServices(const std::string& /*environment*/) {}

    // Analytics and crash reports.
    using Parameters = std::vector<std::pair<std::string, std::string>>;
    virtual void LogEvent(const std::string& /*name*/, const Parameters& /*parameters*/) {}
    /// An error that the app survived.
    virtual void ReportError(const std::string& /*text*/) {}

    // Settings from afar.
    enum class FetchStatus { Success = 0, Failure = 1, Pending = 2 };
    /// Ends when the service has an answer. Nothing where there is no such service.
    virtual std::optional<Engine::Task<>> FetchValues() { return std::nullopt; }
    virtual FetchStatus GetLastFetchStatus() const { return FetchStatus::Pending; }
    /// Puts the values that were fetched last in force.
    virtual void ActivateValues() {}
    /// Empty where there is none.
    virtual std::string GetValue(const std::string& /*key*/) const { return {}; }
};

}  // namespace Services
