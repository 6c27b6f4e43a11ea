#include "gadgets/water/PoolManager.h"

#include "engine/core/Copy.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

void PoolManager::OnTriggerEnter(Collider2D& other) {
    auto* thing = other.GetComponent<DraggableSocketHandler>();
    const auto* body = thing ? thing->GetComponent<Rigidbody2D>() : nullptr;
    // Its touch area and its foot come in one after the other.
    if (!body || thing->InSocket() || body->GetVelocity().y >= fallDetectionSenzitivity) return;
    TryToAddDraggableToSocket(*thing, body->GetVelocity());
}

bool PoolManager::FitsIntoRing(SocketHandlerBase& thing) const {
    const auto* ring = socketHolder ? socketHolder->GetComponent<PoolSocket>() : nullptr;
    return ring && ring->socket && thing.HasTag(ring->socket->tags);
}

void PoolManager::TryToAddDraggableToSocket(SocketHandlerBase& thing, Vector2 velocity) {
    PoolSocket* ring = FitsIntoRing(thing) ? GetSocket(thing) : nullptr;
    if (!ring) return;
    Transform& transform = ring->GetTransform();
    transform.SetRotation({});
    transform.SetPosition(thing.GetTransform().GetPosition());
    if (ring->rigidbody2d) {
        ring->rigidbody2d->SetAngularVelocity(0);
        ring->rigidbody2d->SetVelocity(velocity);
    }
    ring->AddDraggable(thing, ++currentSortingOrder);
}

PoolSocket* PoolManager::GetSocket(const SocketHandlerBase& thing) {
    std::erase_if(charactersHolders, [](const Ref<PoolSocket>& ring) { return !ring; });
    for (const Ref<PoolSocket>& ring : charactersHolders)
        if (ring->IsFree()) return ring.Get();
    if (static_cast<int>(charactersHolders.size()) < maxAcceptedItems) return CreateNewPoolHolder(thing);
    if (!discardIfFull || charactersHolders.empty()) return nullptr;
    PoolSocket* last = charactersHolders.back().Get();
    if (last->socket) last->socket->TryToRemoveAll(true, false);
    return last;
}

PoolSocket* PoolManager::CreateNewPoolHolder(const SocketHandlerBase& thing) {
    GameObject& ring = Copy(*socketHolder, thing.GetTransform().GetPosition(), {}, &GetTransform());
    charactersHolders.push_back(ring.GetComponent<PoolSocket>());
    return charactersHolders.back().Get();
}

}  // namespace Framework::Custom
