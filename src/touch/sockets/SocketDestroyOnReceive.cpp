/*
 * Destroys what a socket receives, along with the draggables below it. Each receive puts them in a
 * queue, which is either emptied on the spot or worked off by a routine, one entry per interval.
 * Both ways go through DestroyItem, which takes a thing out of the socket and tells the listeners
 * before destroying it. The queue is saved, so OnStart can carry on with what was left.
 */
#include "touch/sockets/SocketDestroyOnReceive.h"

#include <algorithm>

#include "framework/core/Debug.h"
#include "touch/Draggable.h"
#include "touch/sockets/ItemTraits.h"

namespace Framework::Core::Sockets {

void SocketDestroyOnReceive::OnStart() {
    if (!socket) socket = GetComponentInChildren<Socket>();
    if (!socket) return Debug::LogError(GetType().fullName + " missing socket component on " + GetName(), this);
    socket->onReceivingHandlerBase.Add(this, &SocketDestroyOnReceive::Socket_ReceivingHandler);
    socket->onReceivedHandlerBase.Add(this, &SocketDestroyOnReceive::Socket_ReceivedHandler);
    StartDestroying();  // the room may have been left before all were gone
}

void SocketDestroyOnReceive::Socket_ReceivedHandler(SocketBase*, SocketHandlerBase* handler) {
    // Those that still wait keep their turn.
    for (Draggable* draggable : handler->GetGameObject().GetComponentsInChildren<Draggable>(Include::Inactive))
        if (std::find(draggables.begin(), draggables.end(), draggable) == draggables.end())
            draggables.push_back(draggable);
    if (!destroyInstant) {
        StartDestroying();
        return;
    }
    for (const auto& draggable : Live(std::exchange(draggables, {}))) DestroyItem(*draggable);
}

void SocketDestroyOnReceive::StartDestroying() {
    // One routine is enough, as it looks at the queue again after each thing and so finds late
    // arrivals.
    if (!draggables.empty() && !_destroying.IsRunning()) _destroying = StartRoutine(IE_DestroyChildren());
}

Routine SocketDestroyOnReceive::IE_DestroyChildren() {
    while (!draggables.empty()) {
        co_await Seconds{childrenDestroyInterval};
        // The wait may outlast the queue: if destroyInstant is switched on meanwhile, the next
        // receive empties it. Three things at 0.5 seconds go after 0.5, 1.0 and 1.5.
        if (draggables.empty()) break;
        const Ref<Draggable> next = draggables.front();
        draggables.erase(draggables.begin());
        if (next) DestroyItem(*next);
    }
}

void SocketDestroyOnReceive::DestroyItem(Draggable& draggable) {
    if (!draggable.GetGameObject().IsActiveInHierarchy() && draggable.destroyOnlyIfActive) return;
    if (socket) socket->TryToRemove(&draggable, false, true);
    Transform& transform = draggable.GetTransform();
    // A nested thing moves directly under the root, away from a carrier that may be destroyed too.
    // A root can't become its own parent.
    if (Transform& root = transform.GetRoot(); &root != &transform) transform.SetParent(&root);
    DispatchDestroyEvents(draggable);
    RemoveActionTargets(draggable);
    draggable.DestroyMe(destroyForever, true, true);
}

void SocketDestroyOnReceive::DispatchDestroyEvents(Draggable& draggable) {
    OnItemBeforeDestroyed(&draggable);
    ItemBeforeDestroyed.Invoke(&draggable.GetTransform());
}

void SocketDestroyOnReceive::RemoveActionTargets(Draggable& draggable) {
    if (!socket) return;
    for (auto* action : draggable.GetGameObject().GetComponentsInChildren<ITargetingAction>(Include::Inactive))
        action->ForgetTarget(socket->GetTransform());
}

}  // namespace Framework::Core::Sockets
