#include "menus/BlackBorderTriggerZone.h"

#include "touch/Draggable.h"

namespace Framework::Custom {

void BlackBorderTriggerZone::OnStart() {
    if (!zone) return;
    zone->onDraggableEnter.Add(this, &BlackBorderTriggerZone::Enter);
    zone->onDraggableExit.Add(this, &BlackBorderTriggerZone::Exit);
}

void BlackBorderTriggerZone::Enter(ZoneEventData&, DraggableEventData& draggableData) {
    if (draggableData.draggable) draggableData.draggable->onPointerHold.Add(this, &BlackBorderTriggerZone::Hold);
}

void BlackBorderTriggerZone::Exit(ZoneEventData&, DraggableEventData& draggableData) {
    if (draggableData.draggable) draggableData.draggable->onPointerHold.Remove(this, &BlackBorderTriggerZone::Hold);
}

/// Each finger may hold something else at the band.
void BlackBorderTriggerZone::Hold(HoldInputData data) {
    auto* draggable = dynamic_cast<Draggable*>(data.target);
    const Collider2D* collider = draggable ? draggable->GetCollider() : nullptr;
    if (!collider || !minLimit || !maxLimit) return;
    const Vector3 low = minLimit->GetTransform().GetPosition(), high = maxLimit->GetTransform().GetPosition();
    const Bounds bounds = collider->GetBounds();
    Transform& carried = draggable->GetTransform();
    const Vector3 place = carried.GetPosition();
    const float above = bounds.center.y + bounds.extents.y - place.y;
    // The lower limit gives way to a thing that is taller than the space.
    carried.SetPosition(
        {std::max(low.x, std::min(place.x, high.x)), std::min(std::max(place.y, low.y), high.y - above)});
}

}  // namespace Framework::Custom
