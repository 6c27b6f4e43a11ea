/*
 * Turns all lamps below a referenced object on or off together and remembers the state of each.
 * `OnStart` collects the lamps, then lights them at the first visit or restores the saved states
 * at later ones. `_lightElements` and `lightElementsSavedState` belong together by index, so the
 * lamps must be found in the same order each time. Before the room is saved, the states are read
 * from the lamps again, which catches those switched singly.
 */
#include "ambience/LightswitchController.h"

#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"
#include "rooms/RoomManager.h"
#include "rules/actions/ActionGameObjectActivator.h"
#include "rules/actions/ActionGameObjectSwap.h"
#include "rules/actions/ActionSpriteSwap.h"
#include "rules/animators/ActionBaseAnimator.h"

namespace Framework::Custom {

void LightswitchController::LightElement::TurnOn() const {
    if (lightActionBase) lightActionBase->Execute();
}
void LightswitchController::LightElement::TurnOff() const {
    if (lightActionBase) lightActionBase->Revert();
}

void LightswitchController::OnStart() {
    // Leaves before `_firstStart` is cleared, so the lighting of the first visit is still to come.
    if (!lightsReference.GetGameObject())
        return Debug::LogWarning(GetType().fullName + " Missing GUID component! Lights will not work from " + GetName(),
                                 this);
    if (auto* rooms = FindManager<RoomManager>())
        rooms->OnRoomBeforeSave.Add(this, [this](Room*) { SaveLightsStates(); });
    SetupLights();
    // Restoring sets only the lamps: unlike `TurnOn`, it raises no events and leaves `_isOn` as
    // saved.
    if (!std::exchange(_firstStart, false)) return LoadLightsStates();
    TurnOn(true);
}

void LightswitchController::SetupLights() {
    const GameObject& parent = *lightsReference.GetGameObject();
    std::vector<Actions::ActionBase*> lamps;
    const auto add = [&]<class Kind>(const Kind*) {
        // With three sprite swaps and two activators, this finds three lamps, or five if
        // `findEveryTypeOfActions` is set.
        if (lamps.empty() || findEveryTypeOfActions)
            for (Kind* lamp : parent.GetComponentsInChildren<Kind>()) lamps.push_back(lamp);
    };
    add(static_cast<Actions::ActionSpriteSwap*>(nullptr));
    add(static_cast<Actions::ActionGameObjectSwap*>(nullptr));
    add(static_cast<Actions::ActionGameObjectActivator*>(nullptr));
    add(static_cast<Actions::ActionBaseAnimator*>(nullptr));
    SaveLightsStates(lamps);
}

void LightswitchController::SaveLightsStates(const std::vector<Actions::ActionBase*>& actions) {
    // A lamp that is new in the room starts off.
    if (lightElementsSavedState.size() < actions.size()) lightElementsSavedState.resize(actions.size());
    for (Actions::ActionBase* action : actions) _lightElements.push_back({action});
}

void LightswitchController::LoadLightsStates() {
    for (size_t i = 0; i < _lightElements.size(); ++i) {
        if (lightElementsSavedState[i])
            _lightElements[i].TurnOn();
        else
            _lightElements[i].TurnOff();
    }
}

void LightswitchController::SaveLightsStates() {
    for (size_t i = 0; i < _lightElements.size(); ++i) lightElementsSavedState[i] = _lightElements[i].GetState();
}

void LightswitchController::TurnOn(bool silent) { Switch(true, silent); }
void LightswitchController::TurnOff(bool silent) { Switch(false, silent); }
void LightswitchController::ToggleLights() {
    // True if every lamp is the opposite of `_isOn`. If `_isOn` is true but all were put out
    // singly, the tap lights them; if just one of three is out, it puts out all. Without lamps
    // `all_of` would be true, hence the check for empty.
    const bool isAlreadySo = !_lightElements.empty() && std::ranges::all_of(_lightElements, [this](const auto& lamp) {
        return lamp.GetState() != _isOn;
    });
    Switch(isAlreadySo ? _isOn : !_isOn, false);
}

// All joint switching ends here. The events are raised even if no lamp changes or `silent` is set,
// which only holds back the sound.
void LightswitchController::Switch(bool on, bool silent) {
    _isOn = on;
    for (size_t i = 0; i < _lightElements.size(); ++i) {
        if (on)
            _lightElements[i].TurnOn();
        else
            _lightElements[i].TurnOff();
        lightElementsSavedState[i] = on;
    }
    (on ? TurnedOn : TurnedOff).Invoke();
    (on ? OnTurnedOn : OnTurnedOff)();
    if (!silent) PlaySoundAt(*this, on ? lightsOnSound : lightsOffSound);
}

}  // namespace Framework::Custom
