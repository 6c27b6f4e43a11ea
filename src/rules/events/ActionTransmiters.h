#pragma once

#include "rules/ActionBase.h"
#include "touch/sockets/Socket.h"

// They let one action work on whatever comes: its target becomes the thing that was put into the socket, or carried into
// the zone. Only the first action of those that are wired gets it, and keeps it. Where none is wired, nobody is told.

namespace Framework::Actions {

/// For the socket on its own object, unless another is given.
class SocketActionTransmiter final : public Behaviour {
public:
    Ref<Socket> socket;
    /// When there are any, only a socket of these kinds counts.
    std::vector<Ref<SocketTag>> tags;
    FrameworkEvent OnSocketReceiving, OnSocketReceived, OnSocketRemoved;

    void OnStart() override;

private:
    void Receiving(SocketBase* socket, SocketHandlerBase* item, ReceiveData* data);
    void Received(SocketBase* socket, SocketHandlerBase* item);
    void Removed(SocketBase* socket, SocketHandlerBase* item);
    void Transmit(const FrameworkEvent& event, const SocketHandlerBase& item);
};

/// For the zone on its own object, unless another is given.
class ZoneActionTransmiter final : public Behaviour {
public:
    Ref<Zone> zone;
    /// When there are any, only things that fit one of these kinds count.
    std::vector<Ref<SocketTag>> tags;
    /// A thing that was just taken out of a socket doesn't come in, until something leaves.
    bool ignoreAfterRemovedFromSocket = true;
    FrameworkEvent OnZoneEnter, OnZoneExit;

    void OnStart() override;

private:
    void Entered(ZoneEventData& zone, DraggableEventData& thing);
    void Left(ZoneEventData& zone, DraggableEventData& thing);
    bool PointAt(const FrameworkEvent& event, SocketHandlerBase* item);
    void TakenOut(Socket*) { _removingFromSocket = true; }

    bool _removingFromSocket = false;
};

}  // namespace Framework::Actions
