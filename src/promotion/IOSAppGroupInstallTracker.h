#pragma once

#include "promotion/IInstallTracker.h"

namespace Services {

/// The file that all apps of a group write.
struct RECORD CrossPromoData {
    std::vector<InstallTrackEntry> Entries;
};

/// For devices on which the apps of a group have a folder in common: all entries lie in one file there.
class IOSAppGroupInstallTracker : public IInstallTracker {
public:
    static constexpr const char* DefaultGroup = "group.CrossPromotion";
    static constexpr const char* FileName = "CrossPromotion.json";

    explicit IOSAppGroupInstallTracker(const std::string& group = DefaultGroup);

    Task<> AddInstallTrackEntry(InstallTrackEntry entry) override;
    Task<std::optional<InstallTrackEntry>> TryGetInstallTrackEntry() override;

private:
    /// Keeps what the given call makes of the entries that are still valid, unless it answers false. One app at a time.
    void Change(const std::function<bool(std::vector<InstallTrackEntry>&)>& change) const;

    std::string _file;  // empty where there is no such folder
};

}  // namespace Services
