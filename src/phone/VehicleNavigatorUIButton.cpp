#include "phone/VehicleNavigatorUIButton.h"

#include "app/hub/CoreAppConnectionHandler.h"
#include "engine/tween/TransformTweens.h"
#include "engine/ui/Image.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"
#include "phone/vehicles/ShareableVehicleTask.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

using NavigateMode = ShareableVehicleTask::NavigateToOtherAppsMode;
constexpr float kNavigatorShowScale = 0.4f;
constexpr float kNavigatorShowSeconds = 0.5f;

void VehicleNavigatorUIButton::OnStart() {
    if (!goToPhoneInstalledAppsScreenButton || !cancelVehicleTaskButton)
        return Debug::LogWarning(GetType().fullName + " Must have references to go to phone & cancel vehicle buttons!",
                                 &GetGameObject());
    const auto* manager = FindManager<PhoneSystemManager>();
    if (PhoneUI* phone = manager ? manager->GetPhoneUI() : nullptr)
        phone->OnTaskStarted.Add(this, [this](IShareableTask* task) {
            auto* vehicle = dynamic_cast<ShareableVehicleTask*>(task);
            if (!vehicle) return;
            vehicle->OnExecuteEnded.Remove(this, &VehicleNavigatorUIButton::VehicleArrived);
            vehicle->OnExecuteEnded.Add(this, &VehicleNavigatorUIButton::VehicleArrived);
        });
    goToPhoneInstalledAppsScreenButton->OnClick.Add(this, &VehicleNavigatorUIButton::Go);
    cancelVehicleTaskButton->OnClick.Add(this, &VehicleNavigatorUIButton::Cancel);
    Hide();
}

void VehicleNavigatorUIButton::VehicleArrived(ShareableVehicleTaskBase* vehicle) {
    Show(vehicle->navigateToOtherAppsMode != NavigateMode::None);
}

void VehicleNavigatorUIButton::Show(bool showNavigation) {
    const auto* rooms = FindManager<RoomManager>();
    const Room* room = rooms ? rooms->GetCurrentRoom() : nullptr;
    if (!room || room->RoomType != Room::RoomTypes::Entrance) return;
    GetGameObject().SetActive(true);
    KillTweens(GetTransform());
    GetTransform().SetLocalScale({kNavigatorShowScale, kNavigatorShowScale, kNavigatorShowScale});
    TweenScale(GetTransform(), 1, kNavigatorShowSeconds).SetEase(Ease::QuadOut);
    if (goToPhoneInstalledAppsScreenButton) {
        goToPhoneInstalledAppsScreenButton->interactable = showNavigation;
        if (auto* image = goToPhoneInstalledAppsScreenButton->GetComponent<Image>())
            image->color.a = showNavigation ? 1 : 0.5f;
    }
    if (auto* manager = FindManager<PhoneSystemManager>()) manager->DisablePhoneButton();
}

void VehicleNavigatorUIButton::Hide() { GetGameObject().SetActive(false); }

ShareableVehicleTask* VehicleNavigatorUIButton::FindWaitingVehicle() {
    for (ShareableVehicleTask* vehicle : World::Get().scenes.FindAll<ShareableVehicleTask>())
        if (vehicle->GetVehicleState() == ShareableVehicleTask::State::Wait) return vehicle;
    return nullptr;
}

void VehicleNavigatorUIButton::ListenToEnd(ShareableVehicleTask& vehicle) {
    vehicle.OnTaskEnded.Remove(this, &VehicleNavigatorUIButton::VehicleEnded);
    vehicle.OnTaskEnded.Add(this, &VehicleNavigatorUIButton::VehicleEnded);
}

void VehicleNavigatorUIButton::Go() {
    if (App::CoreAppConnectionHandler::MustAskForCoreApp()) return;
    ShareableVehicleTask* vehicle = FindWaitingVehicle();
    auto* manager = FindManager<PhoneSystemManager>();
    if (!vehicle || !manager) return;
    ListenToEnd(*vehicle);
    PlayEverywhere(navigateSound);
    if (vehicle->navigateToOtherAppsMode == NavigateMode::None) return vehicle->StartLeaveTheSceneProcess();
    if (vehicle->navigateToOtherAppsMode == NavigateMode::AfterSelected) return;
    manager->ShowPhoneUI();
    if (PhoneUI* phone = manager->GetPhoneUI()) phone->ShowCustomScreen(ScreenType::InstalledGames);
}

void VehicleNavigatorUIButton::Cancel() {
    ShareableVehicleTask* vehicle = FindWaitingVehicle();
    auto* manager = FindManager<PhoneSystemManager>();
    if (!vehicle || !manager) return;
    PlayEverywhere(cancelSound);
    ListenToEnd(*vehicle);
    vehicle->Cancel();
    vehicle->StartLeaveTheSceneProcess();
    PhoneUI* phone = manager->GetPhoneUI();
    if (phone && phone->GetGameObject().IsActiveInHierarchy()) phone->ShowDefaultScreen();
    manager->CancelActiveTask();
    Hide();
}

void VehicleNavigatorUIButton::VehicleEnded(ShareableVehicleTaskBase* vehicle) {
    vehicle->OnTaskEnded.Remove(this, &VehicleNavigatorUIButton::VehicleEnded);
    auto* manager = FindManager<PhoneSystemManager>();
    // The next one may be there already.
    const ShareableVehicleTask* active = manager ? manager->GetActiveVehicle() : nullptr;
    if (active && active != vehicle) return;
    if (manager) manager->EnablePhoneButton();
    Hide();
}

}  // namespace Framework::Custom
