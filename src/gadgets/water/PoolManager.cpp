/*
 * Puts things that fall into the trigger into swimming rings. An entry that is fast enough and
 * fits the template's tags gets a free ring, a new one or, if allowed, the last one emptied for
 * it. The ring is placed inside the water and given the speed of the fall before it takes the
 * thing in.
 */
#include "gadgets/water/PoolManager.h"

#include "engine/core/Copy.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// A ring that begins in the ground falls through it.
constexpr float kAboveGround = 0.4f;

void PoolManager::OnTriggerEnter(Collider2D& other) {
    auto* thing = other.GetComponent<DraggableSocketHandler>();
    // Falling speeds are negative: with a limit of -0.5, -3 goes on and -0.2 is turned away.
    const auto* body = thing ? thing->GetComponent<Rigidbody2D>() : nullptr;
    // Its touch area and its foot come in one after the other.
    if (!body || thing->InSocket() || body->GetVelocity().y >= fallDetectionSenzitivity) return;
    TryToAddDraggableToSocket(*thing, body->GetVelocity());
}

// Asks the template before `GetSocket` runs, so that something unfit neither makes a ring nor
// drives a passenger out.
bool PoolManager::FitsIntoRing(SocketHandlerBase& thing) const {
    const auto* ring = socketHolder ? socketHolder->GetComponent<PoolSocket>() : nullptr;
    return ring && ring->socket && thing.HasTag(ring->socket->tags);
}

void PoolManager::TryToAddDraggableToSocket(SocketHandlerBase& thing, Vector2 velocity) {
    PoolSocket* ring = FitsIntoRing(thing) ? GetSocket(thing) : nullptr;
    if (!ring) return;
    Transform& transform = ring->GetTransform();
    transform.SetRotation({});
    transform.SetPosition(FindPlace(*ring, thing));
    if (ring->rigidbody2d) {
        ring->rigidbody2d->SetAngularVelocity(0);
        ring->rigidbody2d->SetVelocity(velocity);
    }
    // The number only grows, so the ring filled last is drawn in front of the others.
    ring->AddDraggable(thing, ++_currentSortingOrder);
}

Vector2 PoolManager::FindPlace(const PoolSocket& ring, const SocketHandlerBase& thing) const {
    const Vector2 place = thing.GetTransform().GetPosition();
    const auto* water = GetComponentInChildren<Collider2D>();
    if (!water) return place;
    const auto getHalf = [](const Component& object) {
        const auto* collider = object.GetComponent<Collider2D>();
        return collider ? collider->GetBounds().extents.x : 0;
    };
    const Bounds area = water->GetBounds();
    // The wider of the two keeps inside the edges: water 5 to each side of 0 and a half width of 1
    // leave -4 to 4. In water that is too narrow, 0 puts the ring in the middle and keeps the
    // limits of `std::clamp` in order.
    const float room = std::max(area.extents.x - std::max(getHalf(ring), getHalf(thing)), 0.f);
    return {std::clamp(place.x, area.center.x - room, area.center.x + room),
            std::max(place.y, area.Min().y + kAboveGround)};
}

PoolSocket* PoolManager::GetSocket(const SocketHandlerBase& thing) {
    // Destroyed rings would count towards the maximum and be dereferenced below.
    std::erase_if(charactersHolders, [](const Ref<PoolSocket>& ring) { return !ring; });
    for (const Ref<PoolSocket>& ring : charactersHolders)
        if (ring->IsFree()) return ring.Get();
    if (static_cast<int>(charactersHolders.size()) < maxAcceptedItems) return CreateNewPoolHolder(thing);
    // The list can be empty here if the maximum is 0, and `back()` needs an element.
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
