#pragma once

#include "engine/core/Transform.h"
#include "framework/events/FrameworkEvent.h"
#include "touch/sockets/ItemTraits.h"

namespace Framework::Actions {

/// A switch that does something to an object: opens a lid, plays a sound, steps a traffic light. `Execute` switches it
/// on and `Revert` off. Designers wire these to taps, sockets and other happenings; gadgets call them.
///
/// Derived actions do their work in the operations that they override, and call the base's.
class ActionBase : public Behaviour, public ITargetingAction {
public:
    /// Whom the action works on: its own object when none is given.
    Ref<Transform> target;

    WIRED virtual void Execute() { _isOn = true; }
    WIRED virtual void Revert() { _isOn = false; }
    /// Switches it the other way: what a tap usually does.
    WIRED virtual void ExecuteRevert();
    WIRED virtual void SetTarget(Transform* newTarget) { target = newTarget; }

    /// Only the switch: setting it does not run anything.
    DESIGNED bool IsOn() const { return _isOn; }
    void SetOn(bool isOn) { _isOn = isOn; }

    void ForgetTarget(const Transform& forgotten) override;

    /// The first action that the event calls, or none.
    static ActionBase* FindWired(const FrameworkEvent& event);

    // Derived classes that override these call them.
    void OnCreate() override;
    /// Whatever still wants something of it finds it disabled.
    void OnDestroy() override { SetEnabled(false); }

protected:
    /// Fits the touch area of the thing on its own object to what is seen. A warning where there is no thing.
    void RefitDraggable() const;

private:
    SAVED bool _isOn = false;
};

}  // namespace Framework::Actions
