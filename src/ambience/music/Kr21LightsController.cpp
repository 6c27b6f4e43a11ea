#include "ambience/music/Kr21LightsController.h"

#include "engine/device/Device.h"
#include "framework/managers/ManagerRunner.h"
#include "rooms/RoomManager.h"
#include "rules/actions/ActionGameObjectActivator.h"

namespace Framework::Custom {

void Kr21LightsController::OnCreate() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &Kr21LightsController::RoomLoaded);
}

Kr21LightsController::Status Kr21LightsController::CheckStatus() const {
    return static_cast<Status>(Device::Get().GetPreferences().GetInt(preferenceKey));
}

void Kr21LightsController::RoomLoaded(Room*) {
    if (CheckStatus() == Status::On) Toggle(true);
    if (CheckStatus() == Status::Off) Toggle(false);
    Device::Get().GetPreferences().SetInt(preferenceKey, static_cast<int>(Status::Default));
}

void Kr21LightsController::Toggle(bool activate) {
    if (lightSwitchController) activate ? lightSwitchController->TurnOn(true) : lightSwitchController->TurnOff(true);
    ToggleComponent(activate);
}

void Kr21LightsController::ToggleComponent(bool activate) {
    for (const auto& component : lightControllerComponents) {
        auto* action = component ? component->GetComponent<Actions::ActionBase>() : nullptr;
        if (!action) continue;
        // This one hides its lamp while it is on.
        const bool on = activate != (Cast<Actions::ActionGameObjectActivator>(action) != nullptr);
        if (action->IsOn() != on) on ? action->Execute() : action->Revert();
    }
}

}  // namespace Framework::Custom
