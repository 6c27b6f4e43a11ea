#pragma once

#include "travel/StreetPopUpHandler.h"

namespace Framework::Custom {

/// A map of the town's streets with a button for each app of the series. It shows where the child is, and marks where
/// it wants to go next; the way there is the street's own exit to that app. An app that isn't installed opens a window
/// about it.
class StreetsMap : public Behaviour {
public:
    using AppStatusController = App::AppStatusController;
    using AppNavigationController = App::AppNavigationController;

    /// Each has the `AppStatusController` of its app.
    std::vector<Ref<Button>> gameButtons;
    Ref<StreetPopUpHandler> streetPopupHandler;
    /// The street's exits stand below it.
    Ref<Transform> appControllerParent;
    /// Its button closes the map.
    Ref<RectTransform> destinationMarker;
    Ref<RectTransform> originMarker;
    /// In the room: opens the map.
    Ref<Clickable> openClickable;
    Ref<Button> quitButton;
    Ref<Image> originImage, destinationImage;
    Ref<AudioClip> openMapSound, selectLocationSound;

    WIRED void EnableMap();
    WIRED void DisableMap();
    // What is seen where the child is, and where it wants to go.
    WIRED void SetOriginIcon(Sprite* icon);
    WIRED void SetDestinationIcon(Sprite* icon);

    bool IsDestination(const AppStatusController* app) const { return _destination == app; }

    void OnCreate() override;

private:
    void SetOpen(bool isOpen);
    void SetupMapClickables();
    void HandleGametButtonClicked(const Button& button, AppStatusController& app);
    void PopulateAppNavigationController(const AppStatusController& app);
    bool TryShowingGoToStorePopUp();
    bool TryShowingComingSoonPopUp();
    bool TryShowingPopUp(const GameObject* sign);
    void DestinationMarker_OnClick();
    void SetDestinationIcon(AppStatusController& app);

    Ref<AppNavigationController> _appNavigationController;  // the exit to the app that was tapped last, or none
    Ref<AppStatusController> _destination;
};

}  // namespace Framework::Custom
