#pragma once

#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core::Sockets {

/// Where a thing fits over a socket, and where it sits in it.
class SocketPositionHandler {
public:
    using Colliders = std::vector<Ref<Collider2D>>;

    /// Those of the overlapped colliders that belong to the socket.
    static Colliders GetEligibleColliders(const Socket& socket, const Colliders& overlapping);
    /// The one that takes the thing in.
    static Collider2D* GetReceivingCollider(const Socket& socket, const ZoneEventData& zoneData);

    /// Whether the thing stands over one of the colliders as the socket wants it.
    static bool PassesRestrictions(const Socket& socket, Draggable& draggable, const Colliders& eligible);
    /// Whether a circle about the point touches one of the colliders.
    static bool IsDetected(Vector2 center, float radius, const Colliders& eligible);

    /// The thing's place relative to the snap point. Without an override the found place counts.
    static Vector2 CalculateDraggablePositionInSocket(Draggable& draggable, const ReceiveData& receiveData,
                                                      const DraggableSocketHandler::OverrideSnappingOffset& override,
                                                      const Collider2D* receivingCollider, Socket* socket);
};

}  // namespace Framework::Core::Sockets
