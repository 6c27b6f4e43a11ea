#include "promotion/IOSAppGroupInstallTracker.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"

namespace Services {

using Framework::Debug;

IOSAppGroupInstallTracker::IOSAppGroupInstallTracker(const std::string& group) {
    const std::string folder = Device::Get().GetGroupFolder(group);
    if (folder.empty())
        Debug::LogError("This app shares no folder with the group " + group);
    else
        _file = Files::Join({folder, FileName});
}

Task<> IOSAppGroupInstallTracker::AddInstallTrackEntry(InstallTrackEntry entry) {
    CrossPromoData data = Load();
    data.Entries.push_back(std::move(entry));
    Save(data);
    co_return;
}

Task<std::optional<InstallTrackEntry>> IOSAppGroupInstallTracker::TryGetInstallTrackEntry() {
    CrossPromoData data = Load();
    std::vector<InstallTrackEntry>& entries = data.Entries;
    const bool hasExpired = std::erase_if(entries, [](const InstallTrackEntry& entry) { return entry.IsExpired(); });
    const std::string app = Device::Get().GetPackage().identifier;
    const auto own = std::ranges::find(entries, app, &InstallTrackEntry::TargetApplication);
    std::optional<InstallTrackEntry> found;
    if (own != entries.end()) {
        found = std::move(*own);
        entries.erase(own);
    }
    if (found || hasExpired) Save(data);
    co_return found;
}

CrossPromoData IOSAppGroupInstallTracker::Load() const {
    try {
        if (Files::Exists(_file)) return Json::Read<CrossPromoData>(Files::ReadText(_file)).value_or(CrossPromoData());
    } catch (const std::exception& error) {
        Debug::LogErrorCat("The ways between the apps can't be read: ", error.what());
    }
    return {};
}

void IOSAppGroupInstallTracker::Save(const CrossPromoData& data) const {
    if (_file.empty()) return;
    try {
        Files::ReplaceText(_file, Json::Write(data));
    } catch (const std::exception& error) {
        Debug::LogErrorCat("The ways between the apps can't be noted: ", error.what());
    }
}

}  // namespace Services
