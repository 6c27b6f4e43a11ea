/*
 * Starts a delayed routine for each socket handler that hits the collider: the socket is asked
 * first, and only its refusal leads to the slip and the fall.
 */
#include "gadgets/common/ColliderGoToSocket.h"

#include "touch/Draggable.h"

namespace Framework::Custom {

void ColliderGoToSocket::OnCollisionEnter(const Collision2D& collision) {
    auto* handler = collision.gameObject ? collision.gameObject->GetComponent<SocketHandlerBase>() : nullptr;
    if (handler && socketToGoTo) StartRoutine(Offer(handler));
}

Routine ColliderGoToSocket::Offer(Ref<SocketHandlerBase> handler) {
    co_await Seconds{waitAmountBeforeLettingItemGo};
    // Thing or socket may have gone during the wait.
    if (!handler || !socketToGoTo) co_return;
    auto* thing = handler->GetComponent<Draggable>();
    const ZoneEventData zone = ZoneEventData::CreateZoneEventData(socketToGoTo->zone.Get());
    const DraggableEventData finger = DraggableEventData::CreateDraggableEventData(thing);
    if (socketToGoTo->TryToReceive(handler.Get(), &zone, &finger, nullptr)) co_return;
    co_await EndOfFrame{};
    if (!handler) co_return;
    Transform& place = handler->GetTransform();
    // Moves along the thing's own down before the fall begins; with 0.2, an upright thing at y 1
    // comes to 0.8.
    place.SetPosition(place.GetPosition() - place.GetUp() * moveDownByThisAmount);
    co_await NextFrame{};
    co_await EndOfFrame{};
    // It has hardly left the collider, and must not land there again.
    if (thing && handler) thing->BeginFall({GetComponent<Collider2D>()});
}

}  // namespace Framework::Custom
