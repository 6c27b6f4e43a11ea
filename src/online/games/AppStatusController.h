#pragma once

#include "framework/events/FrameworkEvent.h"
#include "online/games/AppIconLoader.h"
#include "online/games/AppInfo.h"
#include "rooms/sharing/Shareable.h"

namespace Framework::Core::App {

/// Stands for one app of the series: on a door that leads there, a sign, a present from it.
class AppStatusController : public Behaviour, public IAppStatus {
public:
    using IconProperty = App::IconProperty;
    /// What a window about the app shows.
    struct PopupInfo {
        std::string nameLocalizationKey;
        Ref<Sprite> icon;
        std::vector<Ref<Sprite>> sampleImages;
    };

    Ref<AppInfo> appInfoData;
    /// Which of them it is.
    int32_t currentSelectedIndex = 0;
    /// It is there, and can be asked.
    Event<AppStatusController*> OnInit;
    FrameworkEvent Init;

    /// None in a scene without managers.
    Managers::AppManager* GetAppManager() const { return FindManager<Managers::AppManager>(); }
    // An entry that is missing reads as an app that nobody knows: empty, 0 and no.
    std::string GetBundleId() const;
    int32_t GetGameId() const;
    bool IsAppInstalled() const override;
    bool IsAppPublished() const;
    PopupInfo GetInfoForPopup() const;

    /// False where it isn't installed, which the log tells.
    bool OpenApp();
    /// As `AppIconLoader` does: a second request ends the first one.
    Task<Sprite*> LoadIconAsync(std::optional<IconProperty> iconProperty = {});

    /// Derived classes that override it call it.
    void OnStart() override;

private:
    const AppInfoData* GetSelected() const;

    std::optional<AppIconLoader> _appIconLoader;
};

}  // namespace Framework::Core::App
