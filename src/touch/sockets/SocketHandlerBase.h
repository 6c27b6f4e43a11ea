#pragma once

#include "framework/core/Interogation.h"
#include "framework/events/FrameworkEvent.h"
#include "touch/sockets/ReceiveData.h"
#include "touch/sockets/SocketHandlerTagData.h"

namespace Framework::Core {
class Zone;
struct DraggableEventData;
struct ZoneEventData;
}  // namespace Framework::Core

namespace Framework::Core::Sockets {

class Socket;
class SocketBase;

/// What an object needs to be received by sockets: it says where it fits, places itself, and tells others how it fares.
/// Records of zones and fingers are none when code puts the object into a socket.
class SocketHandlerBase : public Behaviour {
public:
    struct RECORD FrameworkSocketDelegate : FrameworkEventOf<Socket*> {};

    /// The kinds of sockets that it fits into.
    std::vector<SocketHandlerTagData> tagData;

    /// Everyone must agree to a receive, and to a removal.
    Interogation<Socket*, const ZoneEventData*, const DraggableEventData*> shouldBeReceivedBySocket;
    Interogation<Socket*> shouldBeRemovedFromSocket;

    // Another object comes into its socket, or leaves it.
    Event<SocketHandlerBase*> onSocketReceivingAction, onSocketReceivedAction;
    Event<SocketHandlerBase*> onSocketRemovingAction, onSocketRemovedAction;

    Event<Socket*> onBeforeRecevingTry, onAfterRecevingTry;
    Event<Socket*> onReceivingBySocket, onReceivedBySocket, onRemovedFromSocket;
    Event<SocketBase*, const ZoneEventData*, const DraggableEventData*> onOverSocketEnter, onOverSocketExit,
        onOverSocketStay, onOverSocketDrag;

    FrameworkSocketDelegate socketEnter, socketExit, socketReceiving, socketReceived, socketRemove;
    // They tell where the socket is.
    FrameworkEventTransform SendEnterExitTarget, SendReceiveRemoveTarget;

    /// The socket that holds it, or none.
    Socket* GetCurrentSocket() const { return _currentSocket.Get(); }
    void SetCurrentSocket(Socket* socket);
    bool InSocket() const { return GetCurrentSocket() != nullptr; }

    // Questions of a socket -------------------------------------------------------------------------------------

    /// It hovers over the socket, but is never received.
    virtual bool OnlyHoverAndDontReceive(Socket* socket);
    virtual bool ShouldBeReceivedBySocket(SocketBase* socket, const ZoneEventData* zoneData,
                                          const DraggableEventData* draggableData);
    virtual bool ShouldBeRemovedFromSocket(Socket* socket);

    // Steps of a receive and of a removal, called by the socket ---------------------------------------------------

    void OnBeforeRecevingTry(Socket* socket) { onBeforeRecevingTry(socket); }
    void OnAfterRecevingTry(Socket* socket) { onAfterRecevingTry(socket); }
    virtual void ReceivingBySocket(SocketBase* socket, const ZoneEventData* zoneData, ReceiveData* animationData);
    /// Places the object. It calls `Socket::DispatchReceivedEvent` once it has arrived.
    virtual void ReceivedBySocket(SocketBase* socket, const ZoneEventData* zoneData, ReceiveData* animationData);
    virtual void SocketReceivingAction(SocketHandlerBase* other);
    virtual void SocketReceivedAction(SocketHandlerBase* other);
    virtual void RemovingFromSocket(Socket* socket);
    virtual void RemovedFromSocket(SocketBase* socket, bool setNullParent);
    virtual void SocketRemovingAction(SocketHandlerBase* other);
    virtual void SocketRemovedAction(SocketHandlerBase* other);

    // It is carried over a socket that would take it ------------------------------------------------------------

    virtual void OnOverSocketEnter(SocketBase* socket, const ZoneEventData* zoneData,
                                   const DraggableEventData* draggableData);
    virtual void OnOverSocketExit(SocketBase* socket, const ZoneEventData* zoneData,
                                  const DraggableEventData* draggableData);
    virtual void OnOverSocketStay(SocketBase* socket, const ZoneEventData* zoneData,
                                  const DraggableEventData* draggableData);
    virtual void OnOverSocketDrag(SocketBase* socket, const ZoneEventData* zoneData,
                                  const DraggableEventData* draggableData);

    /// Leaves its socket, if it is in one. False where the socket keeps it.
    virtual bool DiscardFromCurrentSocket(bool drop) = 0;
    /// Falls, in front of the zone.
    virtual void DropInFront(Zone* zone) = 0;

    // Tag data ----------------------------------------------------------------------------------------------------

    /// The first entry for one of the socket's kinds, also a disabled one.
    SocketHandlerTagData* GetTagData(const Socket* socket);
    SocketHandlerTagData* GetTagData(const SocketTag* tag);
    /// The first entry for the first of the tags that has any, also a disabled one.
    SocketHandlerTagData* HasTag(const std::vector<Ref<SocketTag>>& tags);
    SocketHandlerTagData* HasTag(const SocketTag* tag, bool includeDisabled);
    /// By the tag's name, or by small letters that it contains.
    SocketHandlerTagData* HasTag(std::string_view name, bool exact);
    /// Lets the object fit that kind of socket, or not.
    WIRED void SetActiveTagData(SocketTag* tag, bool active);

private:
    SAVED Ref<Socket> _currentSocket;
};

}  // namespace Framework::Core::Sockets

#include "touch/sockets/Socket.h"
