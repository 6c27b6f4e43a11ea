#pragma once

#include <string>

#include "app/UITextureSelector.h"
#include "engine/core/DataAsset.h"
#include "engine/device/DateTime.h"
#include "framework/Namespaces.h"

namespace Framework::Core::App {

/// The app that holds the saves of a whole group, where there is one.
struct RECORD CoreAppConnectionData {
    std::string CoreAppIdentifier;
    int32_t CoreAppGameId = 0;
    std::string BigPopupMessage;
    std::string SmallPopupMessage;
};

/// What is known of this build.
class GameInformations : public DataAsset {
public:
    std::string AppGroup;
    CoreAppConnectionData Data;
    /// Fingerprints of the certificates that apps of the series are signed with, besides this app's own.
    std::vector<std::string> SeriesCertificates;
    /// Of this app among its siblings.
    int32_t GameId = 0;
    std::string Version;
    /// In steps of 100 ns since the year 1. The two highest bits tell which clock was read.
    int64_t DateOfBuild = 0;
    /// None: popups look as scenes have them.
    Ref<UITextureSelector> UITextures;

    DateTime GetBuildDate() const { return DateTime(DateOfBuild & ((int64_t(1) << 62) - 1)); }

    /// None where the build lacks it.
    static GameInformations* GetInstance();
};

}  // namespace Framework::Core::App
