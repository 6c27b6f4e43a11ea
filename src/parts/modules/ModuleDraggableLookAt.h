#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector.h"
#include "parts/modules/Module.h"

namespace Framework::Custom {

/// Turns an object towards a point, and mirrors it where the point lies to its left: a head that follows a sweet.
struct ModuleDraggableLookAt : Module {
    bool isLookingAt = false;
    float animateSpeed = 12;

    ModuleDraggableLookAt() = default;
    explicit ModuleDraggableLookAt(float speed) : animateSpeed(speed) {}

    /// One step, to be called every frame: the target looks at the origin, no lower and no higher than these angles.
    void LookAt(const Component& origin, Component& target, Vector2 clampRotation);
    /// The object gets these angles and its own size back.
    void StopLookAt(Vector3 resetToRotation = {});

private:
    Ref<Component> _target;
    float _startLerp = 0;
    Vector3 _originalScale{1, 1, 1};
};

}  // namespace Framework::Custom
