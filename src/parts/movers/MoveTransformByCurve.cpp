#include "parts/movers/MoveTransformByCurve.h"

#include "engine/core/World.h"
#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

void MoveTransformByCurve::Execute() { Move(endPosition, movementCurve, scaleRange.y, &MoveTransformByCurve::Revert); }

void MoveTransformByCurve::Revert() { Move({}, revertMovementCurve, scaleRange.x, &MoveTransformByCurve::Execute); }

void MoveTransformByCurve::Move(Vector2 end, const AnimationCurve& curve, float scale,
                                void (MoveTransformByCurve::*then)()) {
    const auto delay = static_cast<float>(World::Get().random.Integer(3, 7));
    Transform& transform = GetTransform();
    TweenLocalX(transform, end.x, animationDuration).SetDelay(delay).SetEase(Ease::Linear);
    TweenLocalY(transform, end.y, animationDuration).SetDelay(delay).SetEase(curve);
    TweenScale(transform, scale, animationDuration).SetDelay(delay).SetEase(revertMovementCurve).OnComplete(this, then);
}

}  // namespace Framework::Custom
