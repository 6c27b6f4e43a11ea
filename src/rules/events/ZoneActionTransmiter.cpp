/*
 * Runs a wired action on whatever is carried into or out of a zone. OnStart listens to the zone,
 * and Entered and Left let PointAt aim the action at the thing before they invoke the event.
 * TakenOut sets `_removingFromSocket`, which keeps Entered silent until Left clears it.
 */
#include "rules/events/ZoneActionTransmiter.h"

#include "framework/core/Debug.h"
#include "rules/ActionBase.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Actions {

void ZoneActionTransmiter::OnStart() {
    if (!zone) zone = GetComponent<Zone>();
    if (!zone) return Debug::LogError(GetType().fullName + " required zone missing from " + GetName(), this);
    zone->onDraggableEnter.Add(this, &ZoneActionTransmiter::Entered);
    zone->onDraggableExit.Add(this, &ZoneActionTransmiter::Left);
}

// False when the thing has no socket handler, no action is wired, or no tag fits; the event then
// isn't invoked.
bool ZoneActionTransmiter::PointAt(const FrameworkEvent& event, SocketHandlerBase* item) {
    ActionBase* action = item ? ActionBase::FindWired(event) : nullptr;
    if (!action || (!tags.empty() && !item->HasTag(tags))) return false;
    action->target = &item->GetTransform();
    return true;
}

void ZoneActionTransmiter::Entered(ZoneEventData&, DraggableEventData& thing) {
    if (!IsEnabled() || (ignoreAfterRemovedFromSocket && _removingFromSocket)) return;
    auto* item = thing.draggable ? thing.draggable->GetComponent<DraggableSocketHandler>() : nullptr;
    if (!PointAt(OnZoneEnter, item)) return;
    if (ignoreAfterRemovedFromSocket) {
        // Removing first keeps a thing that enters repeatedly from being listened to twice.
        item->onRemovedFromSocket.Remove(this, &ZoneActionTransmiter::TakenOut);
        item->onRemovedFromSocket.Add(this, &ZoneActionTransmiter::TakenOut);
    }
    OnZoneEnter.Invoke();
}

void ZoneActionTransmiter::Left(ZoneEventData&, DraggableEventData& thing) {
    if (!IsEnabled()) return;
    // Cleared before the tags are checked, so anything that leaves ends the waiting.
    _removingFromSocket = false;
    auto* item = thing.draggable ? thing.draggable->GetComponent<DraggableSocketHandler>() : nullptr;
    if (PointAt(OnZoneExit, item)) OnZoneExit.Invoke();
}

}  // namespace Framework::Actions
