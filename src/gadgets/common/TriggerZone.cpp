/*
 * Turns trigger contacts into pushes and events. Each contact goes through Push first and is then
 * reported, even when Push left the thing alone; triggerType decides which of the two contacts
 * counts.
 */
#include "gadgets/common/TriggerZone.h"

#include "engine/physics/Collider2D.h"
#include "engine/physics/Rigidbody2D.h"
#include "parts/CarriedThings.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

void TriggerZone::OnTriggerEnter(Collider2D& other) {
    if (!IsEnabled() || triggerType != TriggerType::OnTriggerEnter) return;
    Push(other.GetGameObject());
    OnEntered(&other.GetTransform());
    triggerEnter.Invoke(&other.GetTransform());
}

void TriggerZone::OnTriggerStay(Collider2D& other) {
    if (!IsEnabled() || triggerType != TriggerType::OnTriggerStay) return;
    Push(other.GetGameObject());
    OnStayed(&other.GetTransform());
    triggerStay.Invoke(&other.GetTransform());
}

// Only a thing with both a Draggable and a Rigidbody2D can be pushed.
void TriggerZone::Push(GameObject& object) const {
    auto* thing = object.GetComponent<Draggable>();
    auto* body = object.GetComponent<Rigidbody2D>();
    if (!thing || !body || IsHeld(object)) return;
    if (thing->keyTag &&
        std::find(draggablesToIgnore.begin(), draggablesToIgnore.end(), thing->keyTag) != draggablesToIgnore.end())
        return;
    // It needs a place to land on.
    if (!thing->IsFalling()) thing->BeginFall();
    body->SetBodyType(BodyType::Dynamic);
    // Clearing the speed first keeps pushes from adding up while a thing stays inside, so each one
    // starts from rest.
    body->SetVelocity({});
    body->AddImpulse({forceX, forceY});
}

}  // namespace Framework::Custom
