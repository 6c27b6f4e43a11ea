#pragma once

#include <vector>

#include "gadgets/water/FishMovement.h"
#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Lures fish with what is carried over its socket: a thing that fits there, if only to hover (`hoverOnly`).
class MovementFollowTargetReceiver : public Behaviour {
public:
    /// Calls them again and again, as long as the thing is there.
    bool repeatFollowOrder = false;
    float followOrderIntervall = 0.5f;
    /// From the thing to where the fish swim.
    Vector3 followOffset;
    std::vector<Ref<FishMovement>> items;
    /// They swim to a place in the world instead.
    bool goToConstantOffset = false;
    Vector2 goToConstantOffsetWorld;

    WIRED void StartFollowTarget(GameObject* target);
    /// Fish that are on their way get there.
    WIRED void StopFollowTarget() { StopAllRoutines(); }
    WIRED void FollowTarget(GameObject* target);

    void OnStart() override;

private:
    void Socket_onEnteringOverSocket(SocketBase* socket, SocketHandlerBase* item);
    Routine FollowTargetLoop(Ref<GameObject> target);
};

}  // namespace Framework::Custom
