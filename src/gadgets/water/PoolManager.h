#pragma once

#include "gadgets/water/PoolSocket.h"

namespace Framework::Custom {

/// A pool: whoever falls into its trigger sits in a swimming ring at once. Rings are made when they are needed, and
/// used again once they are empty.
class PoolManager : public Behaviour {
public:
    /// So many rings at most.
    int32_t maxAcceptedItems = 3;
    /// Who comes in slower than this gets no ring. Falling is negative.
    float fallDetectionSenzitivity = -0.5f;
    /// Where no ring is left, the last one lets its passenger go.
    bool discardIfFull = false;
    /// The template of a ring.
    Ref<GameObject> socketHolder;
    std::vector<Ref<PoolSocket>> charactersHolders;

    void OnTriggerEnter(Collider2D& other) override;

private:
    void TryToAddDraggableToSocket(SocketHandlerBase& thing, Vector2 velocity);
    /// Not in a wall or the ground, where nothing carries a ring. The first collider below this object is the water.
    Vector2 FindPlace(const PoolSocket& ring, const SocketHandlerBase& thing) const;
    bool FitsIntoRing(SocketHandlerBase& thing) const;
    PoolSocket* GetSocket(const SocketHandlerBase& thing);
    PoolSocket* CreateNewPoolHolder(const SocketHandlerBase& thing);

    int _currentSortingOrder = 0;
};

}  // namespace Framework::Custom
