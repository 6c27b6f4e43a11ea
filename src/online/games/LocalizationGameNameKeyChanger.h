#pragma once

#include "app/texts/LocalizedText.h"
#include "app/texts/LocalizedTextMesh.h"
#include "online/games/AppInfo.h"

namespace Framework::UI {

/// Lets the texts below it show the name of this very app, so that all apps of the series can share a sign or a popup.
class LocalizationGameNameKeyChanger : public Behaviour {
public:
    Ref<Core::App::AppInfo> appInfo;
    // The first ones below it.
    Ref<LocalizedText> localizedText;
    Ref<LocalizedTextMesh> localizedTextMesh;

    void OnCreate() override;
};

}  // namespace Framework::UI
