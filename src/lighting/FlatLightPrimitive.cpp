/*
 * Ties the enabled state of a component to its place in the controller's lists. Init has to find a
 * controller before OnEnable can register anything; later movements set a flag that TakeMoved
 * hands out once.
 */
#include "lighting/FlatLightPrimitive.h"

#include "lighting/EnvironmentManager.h"

namespace Framework::Core::FlatLight {

void FlatLightPrimitive::Init(FlatLightController* controller) {
    if (!controller)
        if (auto* environment = FindManager<EnvironmentManager>()) controller = &environment->flatLightManager;
    _manager = controller;
}

void FlatLightPrimitive::OnEnable() {
    if (!_manager || !_manager->IsEnabled()) return;
    Register(*_manager);
    if (CaresForPlace()) {
        Watch(GetTransform());
        GetTransform().GetMatrix();  // only who has read the place hears of a change
    }
    OnEnabled(this);
    Enabled.Invoke(&GetTransform());
}

void FlatLightPrimitive::OnDisable() {
    StopWatching();
    // What was never registered leaves without the disabled events.
    if (!_manager || !IsRegistered()) return;
    Unregister(*_manager);
    OnDisabled(this);
    Disabled.Invoke(&GetTransform());
}

void FlatLightPrimitive::OnPlaceChanged() {
    _hasMoved = true;
    if (_manager) _manager->NoteMovement();
}

bool FlatLightPrimitive::TakeMoved() {
    if (!_hasMoved) return false;
    // Reads the place again, or the next movement would go unheard.
    GetTransform().GetMatrix();
    return std::exchange(_hasMoved, false);
}

}  // namespace Framework::Core::FlatLight
