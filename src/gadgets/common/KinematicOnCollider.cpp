#include "gadgets/common/KinematicOnCollider.h"

#include "engine/physics/Rigidbody2D.h"
#include "parts/CarriedThings.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

void KinematicOnCollider::OnStart() {
    for (const Ref<Draggable>& thing : Live(draggables))
        thing->onPointerDown.Add(this, &KinematicOnCollider::HandleDown);
}

void KinematicOnCollider::OnCollisionEnter(const Collision2D& collision) {
    Draggable* thing = GetLandedThing(collision);
    if (!thing || !thing->GetComponent<DraggableSocketHandler>()) return;
    if (thing->kinematicWhenDown || IsHeld(thing->GetGameObject())) return;
    draggables.push_back(thing);
    thing->onPointerDown.Add(this, &KinematicOnCollider::HandleDown);
    thing->kinematicWhenDown = true;
    if (thing->draggableRigidbody2D) thing->draggableRigidbody2D->SetBodyType(BodyType::Kinematic);
}

void KinematicOnCollider::HandleDown(DownInputData data) {
    auto* thing = dynamic_cast<Draggable*>(data.target);
    if (!thing) return;
    thing->kinematicWhenDown = false;
    thing->onPointerDown.RemoveOwner(this);
    std::erase_if(draggables, [=](const auto& draggable) { return !draggable || draggable == thing; });
}

}  // namespace Framework::Custom
