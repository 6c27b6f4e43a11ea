/*
 * Steers a body by speed for as long as the finger holds, and stops it on release or when the
 * finger gets too far away.
 */
#include "gadgets/common/Vyx5SimpleDraggable.h"

namespace Framework::Custom {

void Vyx5SimpleDraggable::OnStart() {
    if (!clickable) return;
    clickable->onPointerHold.Add(this, &Vyx5SimpleDraggable::HandleHold);
    clickable->onPointerUp.Add(this, &Vyx5SimpleDraggable::Stop);
}

void Vyx5SimpleDraggable::HandleHold(HoldInputData data) {
    if (!draggableTransform || !draggableRigidbody) return;
    const Vector2 way = data.worldPosition - Vector2(draggableTransform->GetPosition());
    if (way.Length() > maxDistance)
        Stop();
    else
        draggableRigidbody->SetVelocity(way * dragSpeed);
}

void Vyx5SimpleDraggable::Stop() {
    for (const Ref<Rigidbody2D>& body : Live(draggableRigidbody, colliderRigidbody)) body->SetVelocity({});
}

}  // namespace Framework::Custom
