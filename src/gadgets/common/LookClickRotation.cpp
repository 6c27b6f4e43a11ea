#include "gadgets/common/LookClickRotation.h"

#include "engine/math/Numbers.h"
#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

void LookClickRotation::OnStart() {
    if (!target) target = &GetTransform();
    _initialRotation = constantStartAngle ? Vector3(0, 0, startAngle) : target->GetEulerAngles();
    ResetRotation();
    SetClickablesEnabled(true);
    for (const Ref<Clickable>& clickable : Live(clickables))
        clickable->onPointerTap.Add(this, &LookClickRotation::HandleTap);
}

void LookClickRotation::ResetRotation() {
    if (target) TweenRotation(*target, _initialRotation, rotationTime);
}

void LookClickRotation::SetClickablesEnabled(bool enabled) {
    for (const Ref<Clickable>& clickable : Live(clickables)) clickable->SetEnabled(enabled);
}

void LookClickRotation::HandleTap(UpInputData data) {
    const auto* tapped = dynamic_cast<Component*>(data.target);
    if (!tapped || !target) return;
    if (deactivateClickables) SetClickablesEnabled(false);
    onRotationStart.Invoke();
    const Vector2 way = tapped->GetTransform().GetPosition() - target->GetPosition();
    TweenRotation(*target, {0, 0, WrapAngle(DirectionAngle(way) - 90)}, rotationTime);
    CallAnew(&LookClickRotation::CallStopRotationEvent, rotationTime);
}

void LookClickRotation::CallStopRotationEvent() {
    SetClickablesEnabled(true);
    onRotationStop.Invoke();
}

}  // namespace Framework::Custom
