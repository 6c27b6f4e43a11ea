#pragma once

#include "engine/physics/Rigidbody2D.h"
#include "framework/core/ComeToRest.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// Is pulled towards the finger as a body, so that it bumps into things on its way. A finger that is too far away loses
/// it.
class Vyx5SimpleDraggable : public Behaviour, public IComeToRest {
public:
    Ref<Clickable> clickable;
    Ref<Transform> draggableTransform;
    /// The second one stops together with the first.
    Ref<Rigidbody2D> draggableRigidbody, colliderRigidbody;
    float maxDistance = 3;
    float dragSpeed = 10;

    void OnStart() override;
    void ComeToRest() override { Stop(); }

private:
    void HandleHold(HoldInputData data);
    void Stop();
};

}  // namespace Framework::Custom
