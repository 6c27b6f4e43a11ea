#pragma once

#include "touch/sockets/ReceivingSetting.h"
#include "touch/sockets/SocketBase.h"

namespace Framework::Core::Sockets {

/// A place where a carried thing comes to rest and is held: a seat, a hand, a shelf, a plate. It takes what is let go
/// over its zone, if both sides agree; code may put things in and take them out at any time.
class Socket : public SocketBase {
public:
    // Receiving. Without a setting the usual things happen.

    virtual bool CanReceive(SocketHandlerBase* handler, const ZoneEventData* zoneData,
                            const DraggableEventData* draggableData, const ReceivingSetting* setting);
    /// True when the socket holds it from now on, though it may still be moving into place.
    virtual bool TryToReceive(SocketHandlerBase* handler, const ZoneEventData* zoneData,
                              const DraggableEventData* draggableData, const ReceivingSetting* setting);
    virtual bool TryToReceive(GameObject* object, const ZoneEventData* zoneData,
                              const DraggableEventData* draggableData, const ReceivingSetting* setting);
    WIRED virtual bool TryToReceive(GameObject* object);
    WIRED virtual bool TryToReceive(Transform* transform);
    /// Tells everyone that the object has arrived; without one, the object that was accepted last.
    void DispatchReceivedEvent(SocketHandlerBase* handler);

    // Removing. With `drop` the object leaves the socket's tree and falls in front of the zone.

    virtual bool CanRemove(SocketHandlerBase* handler);
    WIRED virtual bool TryToRemove(GameObject* object, bool drop, bool suppressWarnings);
    virtual bool TryToRemove(Draggable* draggable, bool drop, bool suppressWarnings);
    virtual bool TryToRemove(SocketHandlerBase* handler, bool drop, bool suppressWarnings);
    /// The removed object, or none where nothing may leave. Without checks nobody is asked.
    virtual SocketHandlerBase* TryToRemove(RemoveItemOptions options, bool drop, bool supressErrors, bool skipChecks);
    /// Whether the socket is empty afterwards.
    WIRED virtual bool TryToRemoveAll(bool drop, bool supressErrors);
    /// Forgets the object without telling anyone.
    virtual void ForceRemoveFromElements(SocketHandlerBase* handler);
    void DispatchRemovedEvent(SocketHandlerBase* handler);

    // What kind of place it is.

    bool HasTag(const SocketTag* tag) const;
    /// Whether it is of any of these kinds.
    bool HasTag(const std::vector<Ref<SocketTag>>& anyOf) const;
    /// By a tag's name, or by small letters that it contains.
    bool HasTag(std::string_view name, bool exact) const;

    // A place for things that come back.

    bool CanHold(GameObject* object) override;
    bool IsHoldingMe(GameObject* object) override;
    void HoldMe(GameObject* object) override;
    void HoldMe(GameObject* object, const ReceivingSetting* setting) override;

    void OnDraggableEnter(ZoneEventData& zoneData, DraggableEventData& draggableData) override;
    void OnDraggableExit(ZoneEventData& zoneData, DraggableEventData& draggableData) override;
    void OnDraggableStay(ZoneEventData& zoneData, DraggableEventData& draggableData) override;
    void OnDraggableDrag(ZoneEventData& zoneData, DraggableEventData& draggableData) override;
    void OnDraggableDrop(ZoneEventData& zoneData, DraggableEventData& draggableData) override;

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void Receive(SocketHandlerBase& handler, const ZoneEventData* zoneData, const ReceivingSetting* given);
    void TellOthers(SocketHandlerBase& about, void (SocketHandlerBase::*action)(SocketHandlerBase*));
    void Leave(SocketHandlerBase& handler, SocketHandlerBase& first, ZoneEventData& zoneData,
               DraggableEventData& draggableData);
    SocketHandlerBase* Remove(SocketHandlerBase* handler, bool drop);
    void AdoptChildren();
};

}  // namespace Framework::Core::Sockets

#include "touch/sockets/SocketHandlerBase.h"
