#include "online/games/AppNavigationController.h"

namespace Framework::Core::App {

void AppNavigationController::OnStart() {
    AppStatusController::OnStart();
    if (auto* button = goToStoreGameObject ? goToStoreGameObject->GetComponent<Clickable>() : nullptr)
        button->onPointerTap.Add(this, &AppNavigationController::DisplayStoreWindow);
    RefreshItems();
}

void AppNavigationController::RefreshItems() {
    const auto* apps = GetAppManager();
    if (apps && apps->IsActiveGame(GetBundleId()))
        ActivateRoomNavigator();
    else if (IsAppInstalled())
        ActivateAppNavigator();
    else if (!IsAppPublished())
        ActivateComingSoon();
    else
        ActivateStoreNavigator();
}

void AppNavigationController::Show(const GameObject* chosen) {
    GameObject* room = roomNavigator ? &roomNavigator->GetGameObject() : nullptr;
    GameObject* app = appNavigator ? &appNavigator->GetGameObject() : nullptr;
    for (GameObject* exit : {room, app, comingSoonGameObject.Get(), goToStoreGameObject.Get()})
        if (exit) exit->SetActive(exit == chosen);
}

void AppNavigationController::ActivateRoomNavigator() {
    if (!roomNavigator) return;
    Show(&roomNavigator->GetGameObject());
    OnRoomNavigatorActivated();
    RoomNavigatorActivated.Invoke();
}

void AppNavigationController::ActivateAppNavigator() {
    if (!appNavigator) return;
    Show(&appNavigator->GetGameObject());
    OnAppNavigatorActivated();
    AppNavigatorActivated.Invoke();
}

void AppNavigationController::ActivateStoreNavigator() {
    if (!appNavigator) return;
    Show(goToStoreGameObject.Get());
    OnStoreNavigatorActivate();
    StoreNavigatorActivate.Invoke();
}

void AppNavigationController::ActivateComingSoon() {
    if (!comingSoonGameObject) return;
    Show(comingSoonGameObject.Get());
    OnComingSoonActivated();
    ComingSoonActivated.Invoke();
}

void AppNavigationController::DisplayStoreWindow() {
    const auto* apps = GetAppManager();
    if (apps && appNavigator && appNavigator->goToApp) apps->ShowParentalControl(appNavigator->goToApp->GetGameId());
}

}  // namespace Framework::Core::App
