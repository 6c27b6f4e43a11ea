#pragma once

#include "engine/device/DateTime.h"
#include "online/games/Customizer.h"

namespace Services {

/// One app sent somebody to another app's page. Written as JSON, for that other app.
struct RECORD InstallTrackEntry {
    /// Package identifiers.
    std::string SenderApplication, TargetApplication;
    /// The place where the other app was shown.
    std::string Sender;
    std::vector<FullABCustomization> Customizations;
    /// In steps of 100 ns since the start of year 1, UTC. The highest bit is always set.
    int64_t _generateTime = 0;

    Engine::DateTime GetTime() const;
    void SetTime(Engine::DateTime time);
    /// An hour later, it was hardly this way that led somebody to the app.
    bool IsExpired() const;
};

namespace CrossPromoUtils {
/// From this app, and from now.
InstallTrackEntry CreateTrackEntry(const std::string& target, const Customizer& customizer);
}  // namespace CrossPromoUtils

}  // namespace Services
