#pragma once

#include "touch/Clickable.h"

namespace Framework::Custom {

/// Turns towards what is tapped: a sunflower, a sprinkler.
class LookClickRotation : public Behaviour {
public:
    /// Its own object unless set.
    Ref<Transform> target;
    std::vector<Ref<Clickable>> clickables;
    float rotationTime = 1;
    /// No other tap counts until it has turned.
    bool deactivateClickables = false;
    bool constantStartAngle = true;
    float startAngle = 30;
    FrameworkEvent onRotationStart, onRotationStop;

    /// Turns back to how it stood at the start.
    WIRED void ResetRotation();
    WIRED void EnableClicks() { SetClickablesEnabled(true); }
    WIRED void DisableClicks() { SetClickablesEnabled(false); }

    void OnStart() override;

private:
    void HandleTap(UpInputData data);
    void CallStopRotationEvent();
    void SetClickablesEnabled(bool enabled);

    Vector3 _initialRotation;
};

}  // namespace Framework::Custom
