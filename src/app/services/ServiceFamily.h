#pragma once

#include <string>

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
};

}  // namespace Services
