#pragma once

#include <string>

#include "framework/Namespaces.h"

namespace Framework::Core {

namespace Managers {
class SaveManager;
}

namespace App {

/// Where the app's files are when no other app holds them.
class FrameworkDirectories {
public:
    static std::string GetAndroidDirectory();
    static std::string GetSharingPathInternal(const std::string& appGroup);
    /// The folder that the apps of a group share. Found once.
    static std::string GetSharingPath(const Managers::SaveManager& saveManager);

private:
    static inline std::string _path;
};

/// The system's version, for what only newer ones can do.
namespace AndroidVersion {

/// -1 where it is not known, such as on a desk.
int SDK_INT();

enum VersionCodes {
    Kitkat = 19,
    Lollipop = 21,
    Marshmallow = 23,
    Nougat = 24,
    Oreo = 26,
    Pie = 28,
    Q = 29,
    R = 30,
};

}  // namespace AndroidVersion

namespace Utilities {
std::string GetDeviceUniqueIdentifier();
}

}  // namespace App
}  // namespace Framework::Core
