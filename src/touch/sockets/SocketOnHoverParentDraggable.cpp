/*
 * Makes draggables with a matching key tag children of this object while they hover over the
 * neighbouring socket, and detaches them when they leave. The socket's entering and exiting events
 * drive it from OnStart on. hoveringDraggables remembers who was taken along, so that
 * UnParentCurrentDraggables can release them all at once.
 */
#include "touch/sockets/SocketOnHoverParentDraggable.h"

#include <algorithm>

#include "framework/core/Debug.h"
#include "touch/Draggable.h"

namespace Framework::Core::Sockets {

void SocketOnHoverParentDraggable::OnStart() {
    _socket = GetComponent<Socket>();
    if (!_socket)
        return Debug::LogWarning(
            "In order to work, SocketOnHoverParentDraggable needs to be next to a Socket component", this);
    _socket->onEnteringOverSocket.Add(this, &SocketOnHoverParentDraggable::Socket_Entering);
    _socket->onExitingFromSocket.Add(this, &SocketOnHoverParentDraggable::Socket_Exiting);
}

// An empty keyTags list matches nothing, so no draggable is taken along then.
bool SocketOnHoverParentDraggable::KeyTagMatches(const KeyTag* tag) const {
    return std::find(keyTags.begin(), keyTags.end(), tag) != keyTags.end();
}

void SocketOnHoverParentDraggable::Socket_Entering(SocketBase*, SocketHandlerBase* item, const ZoneEventData*,
                                                   const DraggableEventData*) {
    auto* draggable = item->GetComponent<Draggable>();
    if (!draggable || !draggable->keyTag || !KeyTagMatches(draggable->keyTag.Get())) return;
    draggable->GetTransform().SetParent(&GetTransform());
    // A repeated entering event sets the parent again, but adds no second entry and sends no
    // second DraggableBecameChild.
    if (std::find(hoveringDraggables.begin(), hoveringDraggables.end(), draggable) != hoveringDraggables.end()) return;
    hoveringDraggables.push_back(draggable);
    DraggableBecameChild.Invoke(&draggable->GetTransform());
}

void SocketOnHoverParentDraggable::Socket_Exiting(SocketBase*, SocketHandlerBase* item, const ZoneEventData*,
                                                  const DraggableEventData*) {
    auto* draggable = item->GetComponent<Draggable>();
    if (draggable && draggable->keyTag && KeyTagMatches(draggable->keyTag.Get())) RemoveDraggableFromChilds(*draggable);
}

// The draggable ends up without a parent; an earlier one isn't restored. Entries whose draggable
// no longer exists are dropped on the way, and listeners hear of it once the list is up to date.
void SocketOnHoverParentDraggable::RemoveDraggableFromChilds(Draggable& draggable) {
    draggable.GetTransform().SetParent(nullptr);
    std::erase_if(hoveringDraggables, [&](const auto& other) { return !other || other == &draggable; });
    DraggableLeft.Invoke(&draggable.GetTransform());
}

void SocketOnHoverParentDraggable::UnParentCurrentDraggables() {
    // The list is emptied before the loop because RemoveDraggableFromChilds erases from
    // hoveringDraggables, which would upset a loop over that same vector.
    for (const auto& draggable : Live(std::exchange(hoveringDraggables, {}))) RemoveDraggableFromChilds(*draggable);
}

}  // namespace Framework::Core::Sockets
