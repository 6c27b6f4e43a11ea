/*
 * Answers questions about the one app that an index picks from a data asset. GetSelected checks
 * the index, the getters read the entry it returns, and its game id is what the app manager is
 * asked with. Nothing is kept between calls but the icon loader, so a changed index counts from
 * the next call on.
 */
#include "online/games/AppStatusController.h"

#include "framework/core/Debug.h"

namespace Framework::Core::App {

void AppStatusController::OnStart() {
    OnInit(this);
    Init.Invoke();
}

const AppInfoData* AppStatusController::GetSelected() const {
    const int32_t count = appInfoData ? static_cast<int32_t>(appInfoData->appInfo.size()) : 0;
    // With three entries 0 to 2 are valid; -1 and 3 give null, as does a missing asset.
    const bool isThere = currentSelectedIndex >= 0 && currentSelectedIndex < count;
    return isThere ? &appInfoData->appInfo[currentSelectedIndex] : nullptr;
}

std::string AppStatusController::GetBundleId() const {
    const AppInfoData* app = GetSelected();
    return app ? app->GetBundleId() : "";
}

int32_t AppStatusController::GetGameId() const {
    const AppInfoData* app = GetSelected();
    return app ? app->GameId : 0;
}

bool AppStatusController::IsAppInstalled() const {
    const auto* apps = GetAppManager();
    return apps && apps->IsAppInstalled(GetGameId());
}

bool AppStatusController::IsAppPublished() const {
    const auto* apps = GetAppManager();
    return apps && apps->IsAppPublished(GetGameId());
}

AppStatusController::PopupInfo AppStatusController::GetInfoForPopup() const {
    const AppInfoData* app = GetSelected();
    return app ? PopupInfo{app->nameLocalizationKey, app->Icon, app->SampleImages} : PopupInfo();
}

bool AppStatusController::OpenApp() {
    // IsAppInstalled is true only with a manager, so the pointer needs no further test here.
    if (IsAppInstalled()) return GetAppManager()->OpenApp(GetGameId());
    Debug::LogWarningCat(GetType().fullName, " can not open ", GetBundleId(), ". App not installed!");
    return false;
}

Task<Sprite*> AppStatusController::LoadIconAsync(std::optional<IconProperty> iconProperty) {
    // The first request makes the loader with the manager found then; later requests share it.
    if (!_appIconLoader) _appIconLoader.emplace(GetAppManager());
    return _appIconLoader->LoadIconAsync(GetGameId(), iconProperty);
}

}  // namespace Framework::Core::App
