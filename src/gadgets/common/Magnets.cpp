#include "gadgets/common/Magnets.h"

#include "touch/Clickable.h"

namespace Framework::Custom {

void Magnets::OnStart() {
    if (auto* clickable = GetComponent<Clickable>()) clickable->onPointerHold.Add(this, &Magnets::HandleHold);
}

void Magnets::HandleHold(HoldInputData data) {
    if (!min || !max) return;
    const Vector2 finger = data.worldPosition;
    const Vector3 low = min->GetPosition(), high = max->GetPosition();
    const auto limit = [](float value, float a, float b) { return std::max(a, std::min(value, b)); };
    GetTransform().SetPosition(
        {limit(finger.x, low.x, high.x), limit(finger.y, low.y, high.y), GetTransform().GetPosition().z});
}

}  // namespace Framework::Custom
