/*
 * Passes what happens at a socket or zone on to an action that stands elsewhere. At the start each
 * transmitter finds its socket or zone and subscribes to it. When something comes or goes, the
 * first action wired to the matching event is pointed at that item, and then the event is invoked.
 * If no action is wired, the event isn't invoked at all.
 */
#include "rules/events/ActionTransmiters.h"

#include "framework/core/Debug.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Actions {

/// The first action that the event calls, or none.
static ActionBase* FindWiredAction(const FrameworkEvent& event) {
    // Order matters: with two actions wired, only the first is given the new target, though the
    // event calls both.
    for (const FrameworkEventListener& listener : event.listeners)
        if (auto* action = Cast<ActionBase>(listener.targetObject.Get())) return action;
    return nullptr;
}

// Sockets ------------------------------------------------------------------------------------------------------------

void SocketActionTransmiter::OnStart() {
    if (!socket) socket = GetComponent<Socket>();
    // Nothing is subscribed in this case, so the transmitter stays silent.
    if (!socket) return Debug::LogError(GetType().fullName + " required socket missing from " + GetName(), this);
    socket->onReceivingHandlerBase.Add(this, &SocketActionTransmiter::Receiving);
    socket->onReceivedHandlerBase.Add(this, &SocketActionTransmiter::Received);
    socket->onRemovedHandlerBase.Add(this, &SocketActionTransmiter::Removed);
}

void SocketActionTransmiter::Receiving(SocketBase*, SocketHandlerBase* item, ReceiveData*) {
    Transmit(OnSocketReceiving, *item);
}
void SocketActionTransmiter::Received(SocketBase*, SocketHandlerBase* item) { Transmit(OnSocketReceived, *item); }
void SocketActionTransmiter::Removed(SocketBase*, SocketHandlerBase* item) { Transmit(OnSocketRemoved, *item); }

void SocketActionTransmiter::Transmit(const FrameworkEvent& event, const SocketHandlerBase& item) {
    ActionBase* action = IsEnabled() ? FindWiredAction(event) : nullptr;
    if (!action) return;
    const auto& own = socket->tags;
    // Compares the socket's own tags, not those of the item. One shared tag is enough, and an
    // empty `tags` lets every socket through.
    if (!tags.empty() && std::none_of(own.begin(), own.end(), [&](const Ref<SocketTag>& tag) {
            return std::find(tags.begin(), tags.end(), tag) != tags.end();
        }))
        return;
    // Must be set before the event is invoked, because the action works on its target as soon as
    // it is called. It stays set afterwards.
    action->target = &item.GetTransform();
    event.Invoke();
}

// Zones --------------------------------------------------------------------------------------------------------------

void ZoneActionTransmiter::OnStart() {
    if (!zone) zone = GetComponent<Zone>();
    if (!zone) return Debug::LogError(GetType().fullName + " required zone missing from " + GetName(), this);
    zone->onDraggableEnter.Add(this, &ZoneActionTransmiter::Entered);
    zone->onDraggableExit.Add(this, &ZoneActionTransmiter::Left);
}

// Aims the wired action at the item and says whether the event should follow. Here the item's tags
// are asked, unlike at sockets. On false the action keeps its old target.
bool ZoneActionTransmiter::PointAt(const FrameworkEvent& event, SocketHandlerBase* item) {
    ActionBase* action = item ? FindWiredAction(event) : nullptr;
    if (!action || (!tags.empty() && !item->HasTag(tags))) return false;
    action->target = &item->GetTransform();
    return true;
}

void ZoneActionTransmiter::Entered(ZoneEventData&, DraggableEventData& thing) {
    // While the flag is set, things that enter are passed over; `Left` clears it.
    if (!IsEnabled() || (ignoreAfterRemovedFromSocket && _removingFromSocket)) return;
    auto* item = thing.draggable ? thing.draggable->GetComponent<DraggableSocketHandler>() : nullptr;
    if (!PointAt(OnZoneEnter, item)) return;
    if (ignoreAfterRemovedFromSocket) {
        // An item can enter many times, so the old subscription goes first and one remains.
        item->onRemovedFromSocket.Remove(this, &ZoneActionTransmiter::TakenOut);
        item->onRemovedFromSocket.Add(this, &ZoneActionTransmiter::TakenOut);
    }
    OnZoneEnter.Invoke();
}

void ZoneActionTransmiter::Left(ZoneEventData&, DraggableEventData& thing) {
    if (!IsEnabled()) return;
    // Cleared before the item and its tags are looked at, so whatever leaves makes the next entry
    // count again.
    _removingFromSocket = false;
    auto* item = thing.draggable ? thing.draggable->GetComponent<DraggableSocketHandler>() : nullptr;
    if (PointAt(OnZoneExit, item)) OnZoneExit.Invoke();
}

}  // namespace Framework::Actions
