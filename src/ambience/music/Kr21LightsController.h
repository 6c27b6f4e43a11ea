#pragma once

#include "ambience/LightswitchController.h"
#include "rooms/Room.h"

namespace Framework::Custom {

/// Somebody elsewhere in the town has asked for light or darkness here: it is done once, when the child comes in. The
/// request is a number that `PreferenceSettings` has written.
class Kr21LightsController final : public Behaviour {
public:
    /// The numbers are stored.
    enum class Status { Default = 0, Off = 1, On = 2 };

    /// The room's switch, if there is one.
    Ref<LightswitchController> lightSwitchController;
    /// Each stands beside an action that belongs to the lights.
    std::vector<Ref<Component>> lightControllerComponents;
    std::string preferenceKey;

    Status CheckStatus() const;
    WIRED void Toggle(bool activate);
    WIRED void ToggleComponent(bool activate);

    void OnCreate() override;

private:
    void RoomLoaded(Room*);
};

}  // namespace Framework::Custom
