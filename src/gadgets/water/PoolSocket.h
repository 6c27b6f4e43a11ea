#pragma once

#include "engine/physics/Rigidbody2D.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// A swimming ring: it drifts with whoever sits in it, the heavier the taller they are. Empty it goes on floating, also
/// on water that rises or sinks.
class PoolSocket : public Behaviour {
public:
    Ref<Socket> socket;
    Ref<Rigidbody2D> rigidbody2d;
    bool isEmpty = true;
    /// Its mass for each unit of half the height of whoever sits in it.
    float massTransfere = 0.5f;

    /// Nobody is in it, nor on the way there.
    bool IsFree() const { return socket && socket->GetCount() == 0; }
    bool AddDraggable(SocketHandlerBase& thing, int sortingOrder);

    void OnCreate() override;
    void OnStart() override;

private:
    void Received(SocketBase* socket, SocketHandlerBase* thing);
    void Respawned(Draggable* thing);
    void SetSocketBehaviour(const Draggable& thing);
    void ResetSocketBehaviour();

    Ref<SortingGroup> _sortingGroup;
};

}  // namespace Framework::Custom
