/*
 * Turns the way the belt covers in each frame into wheel turns and mark movement.
 */
#include "gadgets/shops/ConveyorBeltWheels.h"

#include "engine/core/Time.h"
#include "engine/core/Transform.h"

#include <numbers>

namespace Framework::Custom {

void ConveyorBeltWheels::OnUpdate() {
    if (!belt || !belt->isOn) return;
    const float way = belt->speed * Time::Delta() * (belt->isReversed ? -1.f : 1.f);
    const float degrees = way / wheelRadius * 180 / std::numbers::pi_v<float>;
    for (const Ref<Transform>& wheel : Live(wheels)) wheel->SetLocalAngle(wheel->GetLocalEulerAngles().z - degrees);
    // The remainder stays within half a markDistance either way: at 0.26, a shift of 0.12 plus
    // 0.02 becomes -0.12, a jump back by 0.24.
    MoveMarks(std::remainder(_shift + way, markDistance) - _shift);
}

void ConveyorBeltWheels::MoveMarks(float way) {
    _shift += way;
    if (marks) marks->SetLocalX(marks->GetLocalPosition().x + way);
}

}  // namespace Framework::Custom
