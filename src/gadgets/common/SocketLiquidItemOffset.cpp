/*
 * Shifts a received item sideways when it is draggable and has a socket of its own; its height
 * stays.
 */
#include "gadgets/common/SocketLiquidItemOffset.h"

#include "touch/Draggable.h"

namespace Framework::Custom {

void SocketLiquidItemOffset::OnStart() {
    if (auto* socket = GetComponent<Socket>())
        socket->onReceivedHandlerBase.Add(this, &SocketLiquidItemOffset::HandleReceived);
}

void SocketLiquidItemOffset::HandleReceived(SocketBase* socket, SocketHandlerBase* item) {
    const auto* inner = item->GetComponentInChildren<Socket>();
    if (!inner || !item->GetComponent<Draggable>()) return;
    Transform& place = item->GetTransform();
    // Item at 5, its socket at 5.5, this socket at 8: the item moves to 7.5.
    place.SetX(place.GetPosition().x + socket->GetTransform().GetPosition().x - inner->GetTransform().GetPosition().x);
}

}  // namespace Framework::Custom
