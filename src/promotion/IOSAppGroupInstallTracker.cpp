#include "promotion/IOSAppGroupInstallTracker.h"

#include <thread>

#include "engine/device/Device.h"
#include "engine/device/FileStream.h"
#include "engine/device/Files.h"
#include "engine/reflection/Json.h"
#include "framework/core/Debug.h"

namespace Services {

using Framework::Debug;

namespace {

constexpr int kPatience = 100;  // times 5 ms
constexpr int64_t kMostBytes = 1 << 20;

/// A damaged file counts as empty, and is soon replaced. One that can't be read just now is an error: it stays.
CrossPromoData Load(const std::string& file) {
    if (!Files::Exists(file)) return {};
    const std::string text = Files::GetLength(file) <= kMostBytes ? Files::ReadText(file) : "(too long)";
    try {
        return Json::Read<CrossPromoData>(text).value_or(CrossPromoData());
    } catch (const std::exception& error) {
        Debug::LogErrorCat("The ways between the apps can't be read: ", error.what());
        return {};
    }
}

}  // namespace

IOSAppGroupInstallTracker::IOSAppGroupInstallTracker(const std::string& group) {
    const std::string folder = Device::Get().GetGroupFolder(group);
    if (folder.empty())
        Debug::LogError("This app shares no folder with the group " + group);
    else
        _file = Files::Join({folder, FileName});
}

Task<> IOSAppGroupInstallTracker::AddInstallTrackEntry(InstallTrackEntry entry) {
    Change([&](std::vector<InstallTrackEntry>& entries) {
        entries.push_back(std::move(entry));
        return true;
    });
    co_return;
}

Task<std::optional<InstallTrackEntry>> IOSAppGroupInstallTracker::TryGetInstallTrackEntry() {
    std::optional<InstallTrackEntry> found;
    Change([&](std::vector<InstallTrackEntry>& entries) {
        const std::string app = Device::Get().GetPackage().identifier;
        const auto own = std::ranges::find(entries, app, &InstallTrackEntry::TargetApplication);
        if (own == entries.end()) return false;
        found = std::move(*own);
        entries.erase(own);
        return true;
    });
    co_return found;
}

void IOSAppGroupInstallTracker::Change(const std::function<bool(std::vector<InstallTrackEntry>&)>& change) const {
    if (_file.empty()) return;
    try {
        FileStream lock(_file + ".lock", FileStream::Mode::Create);
        for (int attempt = 0; !lock.TryLock(); ++attempt) {
            if (attempt == kPatience) throw std::ios_base::failure("Another app holds " + _file);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        CrossPromoData data = Load(_file);
        const bool hasExpired = std::erase_if(data.Entries, [](const auto& entry) { return entry.IsExpired(); });
        if (change(data.Entries) || hasExpired) Files::ReplaceText(_file, Json::Write(data));
    } catch (const std::exception& error) {
        Debug::LogErrorCat("The ways between the apps can't be noted: ", error.what());
    }
}

}  // namespace Services
