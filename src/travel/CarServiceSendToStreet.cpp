#include "travel/CarServiceSendToStreet.h"

#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "travel/CarService.h"

namespace Framework::Custom {

constexpr float kSecondsBeforeLeaving = 1;  // the lift goes down first

void CarServiceSendToStreet::OnCreate() {
    _roomManager = FindManager<RoomManager>();
    _appManager = FindManager<AppManager>();
    _phoneSystemManager = FindManager<PhoneSystemManager>();
    if (_roomManager) {
        _roomManager->OnRoomBeforeSave.Add(this, &CarServiceSendToStreet::RoomManager_OnRoomBeforeSave);
        _roomManager->OnRoomLoaded.Add(this, &CarServiceSendToStreet::RoomManager_OnRoomLoaded);
        _roomManager->OnSimpleUnfocusFocus.Add(this, &CarServiceSendToStreet::RoomManager_OnSimpleUnfocusFocus);
    }
    if (sendVehicleToStreetClickable)
        sendVehicleToStreetClickable->onPointerTap.Add(this, &CarServiceSendToStreet::SendVehicleToStreet_onPointerTap);
}

void CarServiceSendToStreet::ShowGoToStreetButton() {
    if (sendToStreetButtonAnimator) sendToStreetButtonAnimator->Execute();
}
void CarServiceSendToStreet::HideGoToStreetButton() {
    if (sendToStreetButtonAnimator && sendToStreetButtonAnimator->IsOn()) sendToStreetButtonAnimator->Revert();
}

// In ------------------------------------------------------------------------------------------------------------------

GameObject* CarServiceSendToStreet::StartPhoneSystemManagerTask(const std::string& taskId,
                                                                Custom::CarService& carService) {
    CarService = &carService;
    if (garageDoorAnimator) garageDoorAnimator->Execute();
    const bool isFree = !_garageVehicleTask && _phoneSystemManager && !_phoneSystemManager->GetCurrentlyStartedTask();
    if (isFree)
        _garageVehicleTask = dynamic_cast<GarageVehicleTask*>(
            _phoneSystemManager->StartTask(taskId, Device::Get().GetPackage().identifier));
    if (!isFree || !_garageVehicleTask) {
        Debug::LogWarning("Could not start task with id " + taskId, this);
        if (garageDoorAnimator && !_garageVehicleTask) garageDoorAnimator->Revert();
        return nullptr;
    }
    Transform& car = _garageVehicleTask->GetTransform();
    car.SetParent(nullptr);
    car.SetPosition({car.GetPosition().x, CarService::Y_POSITION_IN_GARAGE, 0});
    car.SetLocalScale({-1, 1, 1});
    return &_garageVehicleTask->GetGameObject();
}

// Out -----------------------------------------------------------------------------------------------------------------

void CarServiceSendToStreet::SendVehicleToStreet_onPointerTap() {
    if (!CarService) return HideGoToStreetButton();
    if (_vehicleIsLeavingGarage) return;
    CarService->LowerPlatform();
    CallAnew(&CarServiceSendToStreet::SendVehicleToStreet, kSecondsBeforeLeaving);
}

void CarServiceSendToStreet::SendVehicleToStreet() {
    if (!_garageVehicleTask) _garageVehicleTask = World::Get().scenes.FindFirst<GarageVehicleTask>();
    if (_garageVehicleTask) {
        _vehicleIsLeavingGarage = true;
        _garageVehicleTask->OnTaskEnded.Add(this, &CarServiceSendToStreet::GarageVehicleTask_OnExecuteEnded);
        const int32_t game =
            _appManager ? _appManager->GetGameIdFromIdentifier(Device::Get().GetPackage().identifier) : 0;
        _garageVehicleTask->GoToEndPosition(game);
        if (_appManager && _appManager->IsActiveGame(game))
            _garageVehicleTask->OverrideVehicleState(GarageVehicleTask::State::Start);
    }
    if (CarService) CarService->ResetService();
}

void CarServiceSendToStreet::GarageVehicleTask_OnExecuteEnded() {
    if (_garageVehicleTask) {
        _garageVehicleTask->GetTransform().SetLocalY(CarService::Y_POSITION_ON_STREET);
        _garageVehicleTask->OnTaskEnded.Remove(this, &CarServiceSendToStreet::GarageVehicleTask_OnExecuteEnded);
    }
    _garageVehicleTask = nullptr;
    _vehicleIsLeavingGarage = false;
}

void CarServiceSendToStreet::RoomManager_OnRoomBeforeSave() {
    if (_garageVehicleTask && _vehicleIsLeavingGarage) {
        _garageVehicleTask->GetTransform().SetPosition(
            {_garageVehicleTask->garageXStartPosition, CarService::Y_POSITION_IN_GARAGE, 0});
        _garageVehicleTask->OverrideVehicleState(GarageVehicleTask::State::Cancel);
    }
    _vehicleIsLeavingGarage = false;
}

/// A car that has left belongs to the street, which has it from the shared folder. It is still here where the game ended
/// on the way there.
void CarServiceSendToStreet::RoomManager_OnRoomLoaded() {
    if (!_garageVehicleTask || _garageVehicleTask->GetVehicleState() != GarageVehicleTask::State::Cancel) return;
    _garageVehicleTask->DiscardSockets();
    Object::DestroyNow(&_garageVehicleTask->GetGameObject());
}

/// Nobody can leave a room while another app still has it. If the car came to its end then, it goes on now.
void CarServiceSendToStreet::RoomManager_OnSimpleUnfocusFocus() {
    const bool hasLeft =
        _garageVehicleTask && _garageVehicleTask->GetVehicleState() == GarageVehicleTask::State::Cancel;
    if (hasLeft && !_garageVehicleTask->IsDriving()) _roomManager->SaveUnloadAndGoToEntrance();
}

}  // namespace Framework::Custom
