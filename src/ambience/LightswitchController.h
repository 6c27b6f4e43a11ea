#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/content/Guid.h"
#include "engine/reflection/Flag.h"
#include "framework/events/FrameworkEvent.h"
#include "rules/ActionBase.h"

namespace Framework::Custom {

/// Switches all lamps of a room together. Lamps are actions below one object: swaps of pictures or objects, activators or
/// stepped animators. Each comes back as it was left, also one that was switched by itself; at the first visit all are on.
class LightswitchController : public Behaviour {
public:
    struct LightElement {
        Ref<Actions::ActionBase> lightActionBase;

        bool GetState() const { return lightActionBase && lightActionBase->IsOn(); }
        void TurnOn() const;
        void TurnOff() const;
        void SetActionBase(Actions::ActionBase* action) { lightActionBase = action; }
    };

    /// Otherwise only lamps of the first kind that there is.
    bool findEveryTypeOfActions = false;
    /// The object that has the lamps below it.
    GuidReference lightsReference;
    Ref<AudioClip> lightsOnSound, lightsOffSound;
    /// In the order in which the lamps are found.
    std::vector<Flag> lightElementsSavedState;
    Event<> OnTurnedOn, OnTurnedOff;
    FrameworkEvent TurnedOn, TurnedOff;

    WIRED void TurnOn(bool silent);
    WIRED void TurnOff(bool silent);
    /// A tap always changes something: where lamps were switched one by one, it may be the other way round.
    WIRED void ToggleLights();

    void OnStart() override;

private:
    /// Finds the lamps.
    void SetupLights();
    void LoadLightsStates();
    void SaveLightsStates();
    void SaveLightsStates(const std::vector<Actions::ActionBase*>& actions);
    void Switch(bool on, bool silent);

    SAVED bool _firstStart = true;
    SAVED bool _isOn = false;
    std::vector<LightElement> _lightElements;
};

}  // namespace Framework::Custom
