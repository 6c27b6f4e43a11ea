#include "travel/StreetsMap.h"

#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

constexpr Vector2 kOffTheMap(0, 600);

void StreetsMap::OnCreate() {
    if (openClickable) openClickable->onPointerTap.Add(this, &StreetsMap::EnableMap);
    if (quitButton) quitButton->OnClick.Add(this, &StreetsMap::DisableMap);
    SetupMapClickables();
}

void StreetsMap::SetupMapClickables() {
    for (const Ref<Button>& button : gameButtons) {
        auto* app = button ? button->GetComponent<AppStatusController>() : nullptr;
        if (!app) continue;
        if (app->GetBundleId() != Device::Get().GetPackage().identifier) {
            button->OnClick.Add(this, [this, button, app] { HandleGametButtonClicked(*button, *app); });
            continue;
        }
        if (originMarker)
            originMarker->SetAnchoredPosition(button->GetComponent<RectTransform>()->GetAnchoredPosition());
        SetOriginIcon(app->GetInfoForPopup().icon.Get());
        App::ShowIcon(originImage, app->LoadIconAsync());
    }
}

void StreetsMap::SetOpen(bool isOpen) {
    if (auto* canvas = GetComponent<Canvas>())
        canvas->SetEnabled(isOpen);
    else
        Debug::LogError("The map has no Canvas to be seen on", this);
}

void StreetsMap::EnableMap() {
    PlayEverywhere(openMapSound);
    SetOpen(true);
    if (destinationMarker) destinationMarker->SetAnchoredPosition(kOffTheMap);
}

void StreetsMap::DisableMap() {
    if (streetPopupHandler) streetPopupHandler->DestroyEveryPopUp();
    SetOpen(false);
}

void StreetsMap::SetOriginIcon(Sprite* icon) {
    if (originImage) originImage->sprite = icon;
}
void StreetsMap::SetDestinationIcon(Sprite* icon) {
    if (destinationImage) destinationImage->sprite = icon;
}

// Where to -----------------------------------------------------------------------------------------------------------

void StreetsMap::HandleGametButtonClicked(const Button& button, AppStatusController& app) {
    PopulateAppNavigationController(app);
    if (TryShowingGoToStorePopUp() || TryShowingComingSoonPopUp()) return;
    PlayEverywhere(selectLocationSound);
    SetDestinationIcon(app);
    if (!destinationMarker) return;
    destinationMarker->SetAnchoredPosition(button.GetComponent<RectTransform>()->GetAnchoredPosition());
    if (auto* pin = destinationMarker->GetComponentInChildren<Button>(Include::Inactive)) {
        pin->OnClick.Clear();
        pin->OnClick.Add(this, &StreetsMap::DestinationMarker_OnClick);
    }
}

void StreetsMap::PopulateAppNavigationController(const AppStatusController& app) {
    _appNavigationController = nullptr;  // an app without an exit doesn't take that of another one
    if (!appControllerParent) return;
    const std::string wanted = app.GetBundleId();
    for (auto* exit : appControllerParent->GetGameObject().GetComponentsInChildren<AppNavigationController>())
        if (exit->GetBundleId().find(wanted) != std::string::npos) _appNavigationController = exit;
}

bool StreetsMap::TryShowingGoToStorePopUp() {
    return _appNavigationController && TryShowingPopUp(_appNavigationController->goToStoreGameObject.Get());
}
bool StreetsMap::TryShowingComingSoonPopUp() {
    return _appNavigationController && TryShowingPopUp(_appNavigationController->comingSoonGameObject.Get());
}
bool StreetsMap::TryShowingPopUp(const GameObject* sign) {
    if (!sign || !sign->IsActiveInHierarchy()) return false;
    const Vector2 middle = GetTransform().GetPosition();
    if (streetPopupHandler) streetPopupHandler->GenerateNewWindow(middle.x, middle.y, sign->GetTransform());
    return true;
}

/// The one that content has, until a newer one comes.
static Task<> LoadDestinationIcon(Ref<StreetsMap> map, Ref<App::AppStatusController> app) {
    Sprite* icon = co_await app->LoadIconAsync();
    if (icon && map && map->IsDestination(app.Get())) map->SetDestinationIcon(icon);
}

void StreetsMap::SetDestinationIcon(AppStatusController& app) {
    _destination = &app;
    if (!destinationImage) return;
    SetDestinationIcon(app.GetInfoForPopup().icon.Get());
    LoadDestinationIcon(this, &app);
}

void StreetsMap::DestinationMarker_OnClick() {
    PlayEverywhere(selectLocationSound);
    DisableMap();
    if (auto* pin = destinationMarker->GetComponentInChildren<Button>(Include::Inactive)) pin->OnClick.Clear();
}

}  // namespace Framework::Custom
