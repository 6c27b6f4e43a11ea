#include "phone/buttons/AppSelectUIButton.h"

#include "framework/core/Debug.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"
#include "phone/vehicles/ShareableVehicleTask.h"

namespace Framework::Custom {

constexpr float kAppDelay = 0.25f;

void AppSelectUIButton::OnStart() {
    const auto* apps = FindManager<AppManager>();
    if (!apps) return;
    if (apps->IsActiveGame(gameId)) {
        GetGameObject().SetActive(false);
        return Object::Destroy(&GetGameObject());
    }
    SetIconsBasedOnInstallStatus(gameId);
    // Without one from the server it keeps the icon that content gives it.
    _appIconLoader = std::make_unique<App::AppIconLoader>(FindManager<AppManager>());
    App::ShowIcon(icon, _appIconLoader->LoadIconAsync(gameId));
}

void AppSelectUIButton::SetIconsBasedOnInstallStatus(int32_t appId) {
    const auto* apps = FindManager<AppManager>();
    const bool isSeen = appId == 0 || (apps && apps->IsAppPublished(appId));
    GetGameObject().SetActive(isSeen);
    if (!isSeen) return;
    HideLockedIcon();
    ShowIconEnabledState();
}

void AppSelectUIButton::OnPointerClick(const PointerEvent& event) {
    const auto* apps = FindManager<AppManager>();
    if (!apps || apps->IsActiveGame(gameId)) return;
    if (apps->IsAppPublished(gameId) && !apps->IsAppInstalled(gameId)) return apps->ShowParentalControl(gameId);
    if (!apps->IsAppInstalled(gameId)) return;
    PhoneSystemUIButton::OnPointerClick(event);
    CallAnew(&AppSelectUIButton::SetupPhoneUI, kAppDelay);
}

void AppSelectUIButton::SetupPhoneUI() {
    auto* manager = FindManager<PhoneSystemManager>();
    PhoneUI* phone = GetPhone();
    if (!manager || !phone) return;
    if (!manager->GetCurrentlyStartedTask()) {
        Debug::LogWarningFormat("{0} Can not start null task! Searching on scene for active task. Icon bundle id {1}",
                                GetType().fullName, gameId);
        manager->SearchVehicleTaskOnSaveScene();
    }
    if (ShareableVehicleTask* vehicle = manager->GetActiveVehicle()) {
        vehicle->SetGameId(gameId);
        vehicle->StartLeaveTheSceneProcess();
    } else if (IShareableTask* task = manager->GetCurrentlyStartedTask()) {
        task->Execute(gameId);
    } else {
        Debug::LogWarningFormat("{0} Could not find task on scene...", GetType().fullName);
    }
    phone->ShowDefaultScreen();
    phone->GetGameObject().SetActive(false);
}

}  // namespace Framework::Custom
