#pragma once

#include "engine/core/Component.h"
#include "engine/physics/Collision2D.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Offers what lands on it to a socket, after a moment. What that refuses slips down and falls on.
class ColliderGoToSocket : public Behaviour {
public:
    Ref<Socket> socketToGoTo;
    float moveDownByThisAmount = 0.2f;
    float waitAmountBeforeLettingItemGo = 0.1f;

    void OnCollisionEnter(const Collision2D& collision) override;

private:
    Routine Offer(Ref<SocketHandlerBase> handler);
};

}  // namespace Framework::Custom
