#include "gadgets/common/DraggableZoneFlip.h"

#include "rules/holders/DataHolderKeyTag.h"
#include "touch/Draggable.h"
#include "touch/Zone.h"

namespace Framework::Custom {

void DraggableZoneFlip::OnStart() {
    auto* zone = GetComponent<Zone>();
    if (!zone) return;
    zone->onDraggableEnter.Add(this, &DraggableZoneFlip::HandleEnter);
    zone->onDraggableDrag.Add(this, &DraggableZoneFlip::HandleDrag);
    zone->onDraggableExit.Add(this, &DraggableZoneFlip::HandleExit);
}

void DraggableZoneFlip::HandleEnter(ZoneEventData& zone, DraggableEventData& data) {
    Draggable* thing = data.draggable.Get();
    if (!thing || !draggableKeyTag) return;
    auto* tags = thing->GetComponent<Actions::DataHolderKeyTag>();
    if (!(thing->keyTag == draggableKeyTag) && !(tags && tags->ValueExists(draggableKeyTag.Get()))) return;
    HandleExit(zone, data);
    _tracked.push_back({thing, thing->GetTransform().GetPosition().x});
}

void DraggableZoneFlip::HandleExit(ZoneEventData&, DraggableEventData& data) {
    std::erase_if(_tracked, [&](const Tracked& tracked) { return !tracked.thing || tracked.thing == data.draggable; });
}

void DraggableZoneFlip::HandleDrag(ZoneEventData&, DraggableEventData& data) {
    for (Tracked& tracked : _tracked) {
        if (!(tracked.thing == data.draggable)) continue;
        Transform& transform = tracked.thing->GetTransform();
        const float x = transform.GetPosition().x, way = x - std::exchange(tracked.x, x);
        const Vector3 scale = transform.GetLocalScale();
        if (way * scale.x < 0) transform.SetLocalScale({way > 0 ? 1.f : -1.f, scale.y, scale.z});
    }
}

}  // namespace Framework::Custom
