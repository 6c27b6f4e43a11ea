#include "parts/modules/ModuleDraggableLookAt.h"

#include "engine/core/Time.h"
#include "engine/core/Transform.h"
#include "engine/math/Numbers.h"

namespace Framework::Custom {

void ModuleDraggableLookAt::LookAt(const Component& origin, Component& target, Vector2 clampRotation) {
    Transform& transform = target.GetTransform();
    if (!_target) _target = &target;
    _startLerp = std::min(_startLerp + Time::Delta() * 4, 1.f);
    if (!isLookingAt) _originalScale = transform.GetLocalScale();

    const Vector3 way = origin.GetTransform().GetPosition() - transform.GetPosition();
    const float direction = way.Length() < 1e-5f ? 0 : DirectionAngle({way.x, way.y});
    const auto sine = [](float degrees) { return std::sin(degrees * kRadiansPerDegree); };
    const float height = std::min(std::max(sine(direction), sine(clampRotation.x)), sine(clampRotation.y));
    const float angle = std::asin(height) * kDegreesPerRadian;

    const bool isLeft = std::abs(direction) > 90;
    const float width = std::abs(transform.GetLocalScale().x);
    transform.SetLocalScale({isLeft ? -width : width, transform.GetLocalScale().y, 0});
    transform.SetRotation(Lerp(transform.GetRotation(), Quaternion::AboutZ(isLeft ? 360 - angle : angle),
                               _startLerp * animateSpeed * Time::Delta()));
    isLookingAt = true;
}

void ModuleDraggableLookAt::StopLookAt(Vector3 resetToRotation) {
    _startLerp = 0;
    if (_target && isLookingAt) {
        _target->GetTransform().SetEulerAngles(resetToRotation);
        _target->GetTransform().SetLocalScale(_originalScale);
    }
    isLookingAt = false;
}

}  // namespace Framework::Custom
