#include "touch/PlacementCollider.h"

#include "engine/graphics/OrderByHeight.h"
#include "engine/graphics/SortingGroup.h"
#include "touch/Draggable.h"

namespace Framework::Core {

Collider2D* PlacementCollider::GetEventCollider() {
    if (!_eventCollider) _eventCollider = GetComponent<Collider2D>();
    return _eventCollider.Get();
}

std::vector<Draggable*> PlacementCollider::GetChildDraggables() const {
    std::vector<Draggable*> things;
    for (const Transform* child : GetTransform().GetChildren())
        if (Draggable* thing = child->GetComponent<Draggable>()) things.push_back(thing);
    return things;
}

void PlacementCollider::UpdateOrder() {
    for (Draggable* thing : GetChildDraggables()) UpdateOrder(*thing);
}

void PlacementCollider::UpdateOrder(Draggable& draggable) {
    SortingGroup* group = draggable.sortingGroup.Get();
    // What still falls is in front of everything until it has landed.
    if (!group || draggable.IsFalling() || !draggable.GetTransform().IsBelow(GetTransform())) return;
    const Collider2D* surface = GetEventCollider();
    if (!surface || !surface->IsTrigger())
        group->SetSortingOrder(draggable.GetTransform().GetSiblingIndex());
    else if (draggable.supportCollider)
        group->SetSortingOrder(OrderByHeight::GetOrder(draggable.supportCollider->GetBounds().Min().y));
}

bool PlacementCollider::CanHold(GameObject* object) { return object && object->GetComponent<Draggable>(); }

bool PlacementCollider::IsHoldingMe(GameObject* object) {
    return object && object->GetTransform().GetParent() == &GetTransform();
}

void PlacementCollider::HoldMe(GameObject* object) {
    object->GetTransform().SetParent(&GetTransform());
    UpdateOrder();
}

}  // namespace Framework::Core
