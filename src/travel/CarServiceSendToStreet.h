#pragma once

#include "online/games/AppManager.h"
#include "phone/vehicles/GarageVehicleTask.h"
#include "rooms/RoomManager.h"
#include "rules/actions/ActionTransform.h"

namespace Framework::Custom {

class CarService;

/// The door of the garage, and the button that sends the car through it. Inside of it a car is a vehicle of the toy
/// phone: it is started to come in, and once it has left, the street brings it in.
class CarServiceSendToStreet final : public Behaviour {
public:
    /// The car in the garage, or on its way out.
    SAVED Ref<GarageVehicleTask> _garageVehicleTask;
    /// Open when it is on.
    Ref<Actions::ActionBaseAnimator> garageDoorAnimator;
    /// Shows the button when it is on.
    Ref<Actions::ActionTransform> sendToStreetButtonAnimator;
    Ref<Clickable> sendVehicleToStreetClickable;
    Ref<Custom::CarService> CarService;

    /// Opens the door and lets the car in. None, with a warning, where it can't come.
    GameObject* StartPhoneSystemManagerTask(const std::string& taskId, Custom::CarService& carService);
    WIRED void ShowGoToStreetButton();
    WIRED void HideGoToStreetButton();

    void OnCreate() override;

private:
    void SendVehicleToStreet_onPointerTap();
    void SendVehicleToStreet();
    void GarageVehicleTask_OnExecuteEnded();
    void RoomManager_OnRoomBeforeSave();
    void RoomManager_OnRoomLoaded();
    void RoomManager_OnSimpleUnfocusFocus();

    Ref<RoomManager> _roomManager;
    Ref<AppManager> _appManager;
    Ref<PhoneSystemManager> _phoneSystemManager;
    bool _vehicleIsLeavingGarage = false;
};

}  // namespace Framework::Custom
