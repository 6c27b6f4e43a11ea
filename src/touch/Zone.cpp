#include "touch/Zone.h"

#include "engine/core/Time.h"
#include "framework/extensions/SortingGroupExtensions.h"
#include "touch/Draggable.h"

namespace Framework::Core {

float ZoneEventData::GetStayTime() const { return Time::Now() - EnterTime; }

ZoneEventData ZoneEventData::CreateZoneEventData(Framework::Core::Zone* zone,
                                                 const std::vector<Ref<Collider2D>>* overlapingColliders) {
    ZoneEventData data;
    if (!zone) return data;
    data.Zone = zone;
    data.OverlapingColliders = overlapingColliders ? *overlapingColliders : std::vector{zone->zoneCollider};
    return data;
}

DraggableEventData DraggableEventData::CreateDraggableEventData(Draggable* draggable) { return {draggable, {}, {}}; }

void Zone::SwapCollider(Collider2D* collider) {
    if (zoneCollider) zoneCollider->SetEnabled(false);
    zoneCollider = collider;
    if (collider) collider->SetEnabled(true);
}

int Zone::CompareTo(const Zone* other) const {
    return IsInFront(sortingGroup.Get(), other ? other->sortingGroup.Get() : nullptr) ? -1 : 1;
}

void Zone::OnDraggableEnter(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    if (!IsEnabled()) return;
    SendEnterExitTarget.Invoke(&draggableData.draggable->GetTransform());
    onDraggableEnter(zoneData, draggableData);
    draggableEnter.Invoke();
}

void Zone::OnDraggableExit(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    if (!IsEnabled()) return;
    SendEnterExitTarget.Invoke(&draggableData.draggable->GetTransform());
    onDraggableExit(zoneData, draggableData);
    draggableExit.Invoke();
}

void Zone::OnDraggableStay(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    if (!IsEnabled()) return;
    onDraggableStay(zoneData, draggableData);
    draggableStay.Invoke();
}

void Zone::OnDraggableDrag(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    if (!IsEnabled()) return;
    onDraggableDrag(zoneData, draggableData);
    draggableDrag.Invoke();
}

void Zone::OnDraggableDrop(ZoneEventData& zoneData, DraggableEventData& draggableData) {
    if (!IsEnabled()) return;
    onDraggableDrop(zoneData, draggableData);
    draggableDrop.Invoke();
}

void Zone::OnReset() {
    if (!sortingGroup) sortingGroup = GetComponent<SortingGroup>();
    if (zoneCollider) return;
    std::vector<Collider2D*> colliders;
    GetGameObject().GetComponents(colliders);
    for (Collider2D* collider : colliders)
        if (collider->IsTrigger()) zoneCollider = collider;
}

}  // namespace Framework::Core
