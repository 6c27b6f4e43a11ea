/*
 * Keeps the vertical speed of the last draggable body that entered; anything without one leaves
 * the value as it was.
 */
#include "gadgets/water/Karrow15CheckDraggableVelocity.h"

#include "touch/Draggable.h"

namespace Framework::Custom {

void Karrow15CheckDraggableVelocity::OnTriggerEnter(Collider2D& other) {
    const auto* thing = other.GetComponent<Draggable>();
    if (thing && thing->draggableRigidbody2D) yVelocity = thing->draggableRigidbody2D->GetVelocity().y;
}

}  // namespace Framework::Custom
