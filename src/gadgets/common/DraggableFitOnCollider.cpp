#include "gadgets/common/DraggableFitOnCollider.h"

#include "touch/Draggable.h"

namespace Framework::Custom {

void DraggableFitOnCollider::OnStart() { _mainCollider = GetComponent<Collider2D>(); }

void DraggableFitOnCollider::OnCollisionEnter(const Collision2D& collision) {
    if (auto* thing = collision.gameObject ? collision.gameObject->GetComponent<Draggable>() : nullptr)
        Fit(*thing, false);
}

void DraggableFitOnCollider::OnTriggerEnter(Collider2D& other) {
    auto* thing = other.GetComponent<Draggable>();
    if (thing && thing->GetTransform().GetParent() == &GetTransform()) Fit(*thing, true);
}

float DraggableFitOnCollider::GetWayInside(const Draggable& thing) const {
    const Bounds board = _mainCollider->GetBounds(), own = thing.draggableCollider->GetBounds();
    if (own.Max().x > board.Max().x) return board.Max().x - own.Max().x;
    return std::max(board.Min().x - own.Min().x, 0.f);
}

void DraggableFitOnCollider::Fit(Draggable& thing, bool isOnTrigger) {
    if (!_mainCollider || !thing.draggableCollider) return;
    if (thing.draggableCollider->GetBounds().extents.x > _mainCollider->GetBounds().extents.x)
        StartRoutine(Drop(&thing));
    else if (_mainCollider->IsTrigger() == isOnTrigger && GetWayInside(thing) != 0)
        StartRoutine(PlaceInside(&thing));
}

Routine DraggableFitOnCollider::Drop(Ref<Draggable> thing) {
    co_await EndOfFrame{};
    if (!thing) co_return;
    thing->GetTransform().SetLocalY(thing->GetTransform().GetLocalPosition().y - 0.2f);
    thing->BeginFall({_mainCollider.Get()});
}

Routine DraggableFitOnCollider::PlaceInside(Ref<Draggable> thing) {
    co_await EndOfFrame{};
    if (!thing || thing->IsInHand()) co_return;
    Transform& place = thing->GetTransform();
    place.SetLocalX(place.GetLocalPosition().x + GetWayInside(*thing));
}

}  // namespace Framework::Custom
