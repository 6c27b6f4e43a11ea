#pragma once

#include "engine/core/Component.h"
#include "engine/math/AnimationCurve.h"

namespace Framework::Custom {

/// Lets its object go off into the distance, getting smaller, and come back after a while, again and again: a boat on
/// the horizon. At home it stands in its parent's own point.
class MoveTransformByCurve : public Behaviour {
public:
    /// How it rises on the way out.
    AnimationCurve movementCurve;
    /// How it sinks on the way back, and how its size changes.
    AnimationCurve revertMovementCurve;
    /// Seconds for each way.
    float animationDuration = 10;
    /// Its size at home and far away.
    Vector2 scaleRange{0.8f, 0.3f};
    /// Relative to the parent.
    Vector2 endPosition;

    void Execute();
    void Revert();

    void OnStart() override { Execute(); }

private:
    void Move(Vector2 end, const AnimationCurve& curve, float scale, void (MoveTransformByCurve::*then)());
};

}  // namespace Framework::Custom
