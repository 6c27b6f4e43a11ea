#pragma once

#include "online/games/AppNavigator.h"

namespace Framework::Core::App {

/// An exit that leads to an app of the series, or tells of it. Of its four objects the one is seen that fits: a door
/// within the town where it is this very app, one to the other app where that is installed, the way to its page in the
/// store, or a sign that it is still to come. That is decided once, when the room opens.
class AppNavigationController final : public AppStatusController {
public:
    Ref<AppNavigator> appNavigator;
    Ref<Rooms::RoomNavigator> roomNavigator;
    Ref<GameObject> comingSoonGameObject;
    /// A `Clickable` on it asks for a grown-up, and leads to the app's page.
    Ref<GameObject> goToStoreGameObject;

    // Each is told in code first and then to designers.
    Event<> OnRoomNavigatorActivated, OnAppNavigatorActivated, OnComingSoonActivated, OnStoreNavigatorActivate;
    FrameworkEvent RoomNavigatorActivated, AppNavigatorActivated, ComingSoonActivated, StoreNavigatorActivate;
    /// Designers see the events. Changes nothing in the game.
    bool showEvents = false;

    /// Decides anew.
    void RefreshItems();
    // An exit that lacks what the choice needs stays as it is.
    void ActivateRoomNavigator();
    void ActivateAppNavigator();
    /// Its button goes by the door to the app, which must be there too.
    void ActivateStoreNavigator();
    void ActivateComingSoon();
    void DisplayStoreWindow();

    void OnStart() override;

private:
    void Show(const GameObject* chosen);
};

}  // namespace Framework::Core::App
