#include "gadgets/common/Rolling.h"

#include "engine/core/Transform.h"
#include "engine/math/Numbers.h"

namespace Framework::Custom {

void Rolling::OnEnable() { _lastX = GetTransform().GetPosition().x; }

void Rolling::OnLateUpdate() {
    Transform& transform = GetTransform();
    const float x = transform.GetPosition().x, way = x - std::exchange(_lastX, x);
    if (way != 0 && radius > 0)
        transform.SetLocalAngle(transform.GetLocalEulerAngles().z - way / radius * kDegreesPerRadian);
}

}  // namespace Framework::Custom
