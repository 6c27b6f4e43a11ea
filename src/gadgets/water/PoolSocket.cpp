/*
 * Ties a ring's body to its socket: a passenger sets the mass, and removal or a failed reception
 * stops the ring.
 */
#include "gadgets/water/PoolSocket.h"

#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

// Fetched this early because `PoolManager` fills a ring right after copying it.
void PoolSocket::OnCreate() { _sortingGroup = GetComponent<SortingGroup>(); }

void PoolSocket::OnStart() {
    if (!socket) return;
    // A ring may have its passenger before this runs; a reset would then take away the speed of
    // the fall.
    if (IsFree()) ResetSocketBehaviour();
    socket->onReceivedHandlerBase.Add(this, &PoolSocket::Received);
    socket->onRemovedHandlerBase.Add(this, &PoolSocket::ResetSocketBehaviour);
}

bool PoolSocket::AddDraggable(SocketHandlerBase& thing, int sortingOrder) {
    if (!socket || !socket->TryToReceive(&thing, nullptr, nullptr, nullptr)) {
        ResetSocketBehaviour();
        return false;
    }
    if (_sortingGroup) _sortingGroup->SetSortingOrder(sortingOrder);
    return true;
}

void PoolSocket::Received(SocketBase*, SocketHandlerBase* handler) {
    auto* thing = handler ? handler->GetComponent<Draggable>() : nullptr;
    if (!thing) return;
    // The first child's scale shows the growth: at 0.6 the mass waits for `onRespawned`.
    const Transform* look = thing->GetTransform().GetChild(0);
    // Who is still growing has no height yet.
    if (look && look->GetLocalScale().y < 1)
        thing->onRespawned.Add(this, &PoolSocket::Respawned);
    else
        SetSocketBehaviour(*thing);
}

void PoolSocket::Respawned(Draggable* thing) {
    thing->onRespawned.Remove(this, &PoolSocket::Respawned);
    // It may have left the ring while it grew.
    if (socket->HasElement(thing->GetComponent<SocketHandlerBase>())) SetSocketBehaviour(*thing);
}

void PoolSocket::SetSocketBehaviour(const Draggable& thing) {
    isEmpty = false;
    // Extents are half the height: 1.2 times 0.5 gives a mass of 0.6.
    if (rigidbody2d && thing.draggableCollider)
        rigidbody2d->SetMass(thing.draggableCollider->GetBounds().extents.y * massTransfere);
}

void PoolSocket::ResetSocketBehaviour() {
    isEmpty = true;
    if (!rigidbody2d) return;
    rigidbody2d->SetVelocity({});
    rigidbody2d->SetAngularVelocity(0);
}

}  // namespace Framework::Custom
