#pragma once

#include "touch/InputData.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core {

class PlacementCollider;

/// Base of what reacts to the fate of one carried thing: food that is eaten, clothes that are put on. It stands on the
/// thing or below it; override the hooks that you need. They are called while the component is enabled.
class DraggableEventSubscriber : public Behaviour {
public:
    /// Lets the next happening through even while the component is disabled.
    UNSAVED bool forceNextEvent = false;

    /// The thing on its own object or the nearest one above.
    Draggable* GetOwner();
    void SetOwner(Draggable* owner);
    Sockets::DraggableSocketHandler* GetHandler();
    void SetHandler(Sockets::DraggableSocketHandler* handler) { _handler = handler; }

    void ToggleEvents(bool subscribe);

    // Derived classes that override these call them.
    void OnCreate() override { ToggleEvents(true); }
    void OnDestroy() override { ToggleEvents(false); }
    void OnCollisionEnter(const Collision2D& collision) override;

protected:
    virtual void OnPointerDown(DownInputData) {}
    virtual void OnPointerUp(UpInputData) {}
    virtual void OnPointerTap(UpInputData) {}
    virtual void OnPointerHold(HoldInputData) {}
    virtual void OnPointerDrag(DragInputData) {}
    virtual void OnPointerMoved(DragInputData) {}

    virtual void OnZoneEnter(ZoneEventData&, DraggableEventData&) {}
    virtual void OnZoneExit(ZoneEventData&, DraggableEventData&) {}
    virtual void OnZoneStay(ZoneEventData&, DraggableEventData&) {}
    virtual void OnZoneDrag(ZoneEventData&, DraggableEventData&) {}
    virtual void OnZoneDrop(ZoneEventData&, DraggableEventData&) {}

    // Sockets. The records are none when no finger is involved.
    virtual void OnSocketEnter(Sockets::SocketBase*, const ZoneEventData*, const DraggableEventData*) {}
    virtual void OnSocketExit(Sockets::SocketBase*, const ZoneEventData*, const DraggableEventData*) {}
    virtual void OnSocketReceiving(Sockets::Socket*) {}
    virtual void OnSocketReceived(Sockets::Socket*) {}
    virtual void OnSocketRemove(Sockets::Socket*) {}
    virtual void OnSnappedToSocket(Transform*) {}
    virtual void OnTryBeforeReceiving(Sockets::Socket*) {}
    virtual void OnTryAfterReceiving(Sockets::Socket*) {}

    virtual void OnGroundDropped(const Collision2D&) {}
    virtual void OnGroundPlaced(PlacementCollider*) {}
    virtual void OnDroppedInAir() {}
    virtual void OnBegunFall() {}

private:
    /// Whether this happening is let through.
    bool TakesEvent();
    template <class... Arguments, class... Taken>
    void Toggle(bool subscribe, Event<Arguments...>& event, void (DraggableEventSubscriber::*hook)(Taken...));

    Ref<Draggable> _owner;
    Ref<Sockets::DraggableSocketHandler> _handler;
};

}  // namespace Framework::Core
