#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/core/Component.h"
#include "engine/ui/Button.h"
#include "phone/IShareableTask.h"
#include "rooms/Room.h"
#include "rooms/saving/SaveRecords.h"

namespace Framework::Custom {

class PhoneScreen;
class PhoneSystemManager;
class PhoneSystemUIButton;
class VehicleNavigatorUIButton;

/// The toy phone as it lies over the room. It switches between its screens, remembers which task it is about, and
/// starts it; outside the street the child goes there first. Its object is switched off while it is hidden, and at
/// first: it makes its buttons when it is opened for the first time.
class PhoneUI : public Behaviour {
public:
    /// A `TaskSelectUIButton`, of which the screens make one for each task.
    Ref<GameObject> taskButtonPrefab;
    Ref<GameObject> backButton;
    /// All around the phone: a tap there puts it away.
    Ref<Button> backgroundUIButton;
    /// Stands in the street while a vehicle waits.
    Ref<VehicleNavigatorUIButton> vehicleNavigationUI;
    Ref<AudioClip> showAudioClip, startTaskAudioClip;
    // On the mixed screen.
    bool showContactsButton = true, showSantaButton = false;
    /// Their buttons have a dot until they have been called once.
    std::vector<std::string> notificationTaskIds;

    Event<> OnShown, OnHid, OnNotificationTapped;
    Event<IShareableTask*> OnTaskStarted;

    bool IsVisible() const { return GetGameObject().IsActiveSelf(); }
    WIRED void Show();
    /// A moment later.
    WIRED void Hide();

    WIRED void ShowDefaultScreen();
    void ShowCustomScreen(ScreenType screenType);
    WIRED void ShowTooltipScreen(const std::string& tooltipText);
    /// For one of the apps that the phone has a button for.
    WIRED void ShowGoToStoreScreen(int32_t gameId);
    const std::vector<Ref<PhoneScreen>>& GetPhoneScreens() const { return _screens; }
    PhoneScreen* GetActiveScreen() const { return _activeScreen.Get(); }

    const std::string& GetCurrentTaskId() const { return _currentTaskId; }
    void SetCurrentTaskId(const std::string& taskId) { _currentTaskId = taskId; }
    /// Starts the task that the phone is about, or takes the child to the street, where it begins.
    IShareableTask* RunCurrentTask(const std::string& bundleId, PhoneSystemUIButton* button);
    void SetActiveTask(IShareableTask* task);
    /// The one that last started a task; the pizza's vehicle asks it what it brings.
    PhoneSystemUIButton* GetLastPressedTaskButton() const { return _lastPressedTaskButton.Get(); }
    /// All buttons of the task can be tapped again.
    void EnableButton(const std::string& taskId);

    void ShowOnSceneNavigationUI(bool showNavigation);
    void HideOnSceneNavigationUI();
    WIRED void DispatchNotificationEvents() { OnNotificationTapped(); }

    void OnCreate() override;
    void OnUpdate() override;

private:
    void Hide_Internal();
    void BeforeRoomLoaded(Room* room);
    void ShowScreen(PhoneScreen& screen);
    void ShowScreens(const std::function<bool(const PhoneScreen&)>& isWanted);
    void ShowBackButton();

    std::vector<Ref<PhoneScreen>> _screens;  // its children
    Ref<PhoneScreen> _activeScreen;
    Ref<PhoneSystemManager> _phoneSystemManager;
    Ref<PhoneSystemUIButton> _lastPressedTaskButton;
    Ref<IShareableTask> _activeTask;
    std::string _currentTaskId;
};

}  // namespace Framework::Custom
