/*
 * Sends the listed fish to a thing from the moment it enters over the socket, either once or at
 * intervals until it leaves or is destroyed.
 */
#include "gadgets/water/MovementFollowTargetReceiver.h"

namespace Framework::Custom {

void MovementFollowTargetReceiver::OnStart() {
    auto* socket = GetComponentInChildren<Socket>(Include::Inactive);
    if (!socket) return;
    socket->onEnteringOverSocket.Add(this, &MovementFollowTargetReceiver::Socket_onEnteringOverSocket);
    socket->onExitingFromSocket.Add(this, &MovementFollowTargetReceiver::StopFollowTarget);
}

void MovementFollowTargetReceiver::Socket_onEnteringOverSocket(SocketBase*, SocketHandlerBase* item) {
    StartFollowTarget(&item->GetGameObject());
}

void MovementFollowTargetReceiver::StartFollowTarget(GameObject* target) {
    if (repeatFollowOrder)
        StartRoutine(FollowTargetLoop(target));
    else
        FollowTarget(target);
}

void MovementFollowTargetReceiver::FollowTarget(GameObject* target) {
    if (!target) return;
    // Even with a constant place a target is needed, though its position is not used then.
    const Vector3 place =
        goToConstantOffset ? Vector3(goToConstantOffsetWorld) : target->GetTransform().GetPosition() + followOffset;
    for (const auto& fish : Live(items)) fish->MoveTo(place, 0);
}

Routine MovementFollowTargetReceiver::FollowTargetLoop(Ref<GameObject> target) {
    while (target) {
        // The wait comes first, so the first order goes out one interval late. The target may
        // vanish during it, which `FollowTarget` checks.
        co_await Seconds{followOrderIntervall};
        FollowTarget(target.Get());
    }
}

}  // namespace Framework::Custom
