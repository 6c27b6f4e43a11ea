#include "gadgets/common/MaxItemColliderSuport.h"

#include "engine/physics/Collider2D.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/tween/TransformTweens.h"
#include "parts/CarriedThings.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void MaxItemColliderSuport::Drop(Draggable* draggable) {
    if (draggable) draggable->BeginFall({GetComponent<Collider2D>()});
}

void MaxItemColliderSuport::OnCollisionEnter(const Collision2D& collision) {
    Draggable* thing = GetLandedThing(collision);
    if (!thing) return;
    std::erase_if(draggables, [](const auto& draggable) { return !draggable; });
    const bool isKnown = std::find(draggables.begin(), draggables.end(), thing) != draggables.end();
    if (isKnown || static_cast<int>(draggables.size()) < maxDraggable) {
        thing->onPointerMoved.Remove(this, &MaxItemColliderSuport::HandleMoved);
        thing->onPointerMoved.Add(this, &MaxItemColliderSuport::HandleMoved);
        if (!isKnown) draggables.push_back(thing);
        return;
    }
    if (Rigidbody2D* body = thing->draggableRigidbody2D.Get()) body->SetVelocity({});
    Transform& place = thing->GetTransform();
    TweenY(place, place.GetPosition().y - 0.2f, 0.1f).OnComplete(this, [this, thing = Ref<Draggable>(thing)] {
        Drop(thing.Get());
    });
}

void MaxItemColliderSuport::HandleMoved(DragInputData data) {
    auto* thing = dynamic_cast<Draggable*>(data.target);
    if (!thing) return;
    std::erase(draggables, thing);
    thing->onPointerMoved.RemoveOwner(this);
}

}  // namespace Framework::Custom
