#include "phone/PhoneUI.h"

#include "engine/input/Input.h"
#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"
#include "phone/PhoneSystemManager.h"
#include "phone/VehicleNavigatorUIButton.h"
#include "phone/buttons/AppSelectUIButton.h"
#include "phone/screens/GoToStoreScreen.h"
#include "phone/screens/TooltipsScreen.h"
#include "phone/vehicles/ShareableVehicleTask.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

constexpr float kHideDelay = 0.25f;
constexpr float kShowSeconds = 0.5f;
constexpr float kShowScale = 1.2f;

void PhoneUI::OnCreate() {
    _phoneSystemManager = FindManager<PhoneSystemManager>();
    if (!vehicleNavigationUI) return Debug::LogError(GetType().fullName + " Missing vehicle navigation UI reference!");
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnBeforeRoomLoaded.Add(this, &PhoneUI::BeforeRoomLoaded);
    for (PhoneScreen* screen : GetGameObject().GetComponentsInChildren<PhoneScreen>(Include::Inactive))
        _screens.push_back(screen);
    for (const auto& screen : _screens) screen->Init(this, _phoneSystemManager.Get());
    ShowDefaultScreen();
    if (backgroundUIButton) backgroundUIButton->OnClick.Add(this, &PhoneUI::Hide);
}

void PhoneUI::OnUpdate() {
    if (Input::Get().IsBackHeld() && !IsCallPending(&PhoneUI::Hide_Internal)) Hide();
}

// Coming and going ----------------------------------------------------------------------------------------------------

void PhoneUI::Show() {
    PlayEverywhere(showAudioClip);
    GetGameObject().SetActive(true);
    KillTweens(GetTransform());
    GetTransform().SetLocalScale({kShowScale, kShowScale, kShowScale});
    TweenScale(GetTransform(), 1, kShowSeconds).SetEase(Ease::QuadOut);
    if (!_phoneSystemManager || !_phoneSystemManager->GetCurrentlyStartedTask()) ShowDefaultScreen();
    OnShown();
}

void PhoneUI::Hide() { CallLater(&PhoneUI::Hide_Internal, kHideDelay); }

void PhoneUI::Hide_Internal() {
    GetGameObject().SetActive(false);
    OnHid();
}

void PhoneUI::BeforeRoomLoaded(Room* room) {
    if (room->RoomType != Room::RoomTypes::Entrance) {
        HideOnSceneNavigationUI();
        Hide();
    }
    for (const auto& screen : _screens) screen->EnableButtons();
}

void PhoneUI::ShowOnSceneNavigationUI(bool showNavigation) {
    if (vehicleNavigationUI) vehicleNavigationUI->Show(showNavigation);
}
void PhoneUI::HideOnSceneNavigationUI() {
    if (vehicleNavigationUI) vehicleNavigationUI->Hide();
}

// Screens -------------------------------------------------------------------------------------------------------------

void PhoneUI::ShowScreen(PhoneScreen& screen) {
    screen.Show(_currentTaskId);
    _activeScreen = &screen;
}

void PhoneUI::ShowScreens(const std::function<bool(const PhoneScreen&)>& isWanted) {
    for (const auto& screen : _screens) {
        if (!isWanted(*screen)) {
            screen->Hide();
            continue;
        }
        ShowScreen(*screen);
        screen->ShowNotifications(notificationTaskIds);
    }
}

void PhoneUI::ShowBackButton() {
    if (backButton) backButton->SetActive(true);
}

void PhoneUI::ShowDefaultScreen() {
    if (!_currentTaskId.empty()) EnableButton(_currentTaskId);
    ShowScreens([](const PhoneScreen& screen) { return screen.isDefaultScreen; });
    ShowBackButton();
}

void PhoneUI::ShowCustomScreen(ScreenType screenType) {
    ShowScreens([&](const PhoneScreen& screen) { return screen.screenType == screenType; });
}

void PhoneUI::ShowTooltipScreen(const std::string& tooltipText) {
    for (const auto& screen : _screens) {
        if (auto* tooltips = Cast<TooltipsScreen>(screen.Get())) {
            ShowScreen(*tooltips);
            tooltips->ShowTooltip(tooltipText);
        } else {
            screen->Hide();
        }
    }
    ShowBackButton();
}

void PhoneUI::ShowGoToStoreScreen(int32_t gameId) {
    const auto apps = GetGameObject().GetComponentsInChildren<AppSelectUIButton>(Include::Inactive);
    const bool isKnown =
        std::any_of(apps.begin(), apps.end(), [&](const auto* button) { return button->gameId == gameId; });
    for (const auto& screen : _screens) {
        auto* store = Cast<GoToStoreScreen>(screen.Get());
        if (!store)
            screen->Hide();
        else if (isKnown)
            store->Show(gameId, _currentTaskId);
    }
}

void PhoneUI::EnableButton(const std::string& taskId) {
    for (const auto& screen : _screens) screen->EnableButton(taskId);
}

// Tasks ---------------------------------------------------------------------------------------------------------------

IShareableTask* PhoneUI::RunCurrentTask(const std::string& bundleId, PhoneSystemUIButton* button) {
    auto* rooms = FindManager<RoomManager>();
    if (!_phoneSystemManager || !rooms || !rooms->GetCurrentRoom()) return nullptr;
    _lastPressedTaskButton = button;
    PlayEverywhere(startTaskAudioClip);
    if (rooms->GetCurrentRoom()->RoomType != Room::RoomTypes::Entrance) {
        _phoneSystemManager->PrepareTask(_currentTaskId, bundleId);
        rooms->SaveUnloadAndGoToEntrance();
        return nullptr;
    }
    IShareableTask* task = _phoneSystemManager->StartTask(_currentTaskId, bundleId);
    if (task) {
        _currentTaskId = task->GetTaskName();
        OnTaskStarted(task);
        SetActiveTask(task);
    }
    HideOnSceneNavigationUI();
    return task;
}

void PhoneUI::SetActiveTask(IShareableTask* task) {
    _activeTask = task;
    if (dynamic_cast<ShareableVehicleTask*>(task)) _currentTaskId = task->GetTaskName();
}

}  // namespace Framework::Custom
