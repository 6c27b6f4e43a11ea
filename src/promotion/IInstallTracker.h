#pragma once

#include "engine/core/Task.h"
#include "promotion/InstallTrackEntry.h"

namespace Services {

/// Tells the apps of the series which of them led somebody to which.
class IInstallTracker {
public:
    virtual ~IInstallTracker() = default;
    /// For the app that somebody is sent to. What fails is logged.
    virtual Task<> AddInstallTrackEntry(InstallTrackEntry entry) = 0;
    /// Takes the first one that is found for this app, unless it has expired; or none.
    virtual Task<std::optional<InstallTrackEntry>> TryGetInstallTrackEntry() = 0;
};

}  // namespace Services
