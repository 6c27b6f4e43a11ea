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
    CrossPromoData Load() const;
    void Save(const CrossPromoData& data) const;

    std::string _file;  // empty where there is no such folder
};

}  // namespace Services
