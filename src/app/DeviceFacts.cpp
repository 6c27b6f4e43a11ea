#include "app/DeviceFacts.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/core/Debug.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Core::App {

std::string FrameworkDirectories::GetAndroidDirectory() { return Device::Get().GetFilesFolder(); }
std::string FrameworkDirectories::GetSharingPathInternal(const std::string& /*appGroup*/) {
    return GetAndroidDirectory();
}

std::string FrameworkDirectories::GetSharingPath(const Managers::SaveManager& saveManager) {
    if (_path.empty()) {
        _path = Files::Join({GetAndroidDirectory(), saveManager.GetRuntimeSharingVersion()});
        Debug::LogInfo("[FrameworkDirectories] Sharing path: " + _path);
    }
    return _path;
}

int AndroidVersion::SDK_INT() { return Device::Get().GetApiLevel(); }

std::string Utilities::GetDeviceUniqueIdentifier() { return Device::Get().GetIdentifier(); }

}  // namespace Framework::Core::App
