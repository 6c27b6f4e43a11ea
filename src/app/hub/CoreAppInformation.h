#pragma once

#include <string>

#include "engine/Marks.h"
#include "framework/Namespaces.h"

namespace Framework::Core::App {

/// Which popups about the hub app were shown since the last time that it could be reached.
struct RECORD CoreAppInformation {
    bool installCoreAppPopupShowed = false;
    /// The one for a hub app that is there but does not answer.
    bool batteryPopupShowed = false;
};

/// Keeps the record in a small file that belongs to this app alone.
class CoreAppInformationSaver {
public:
    static constexpr const char* CoreAppInformationFileName = "CoreAppInformation";

    /// One that is missing or damaged counts as new.
    static CoreAppInformation Load();
    static void Save(const CoreAppInformation& information);
};

}  // namespace Framework::Core::App
