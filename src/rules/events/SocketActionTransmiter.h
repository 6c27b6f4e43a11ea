#pragma once

#include "touch/sockets/Socket.h"

namespace Framework::Actions {

/// Lets one action work on whatever comes: its target becomes the thing that was put into the socket. Only the first
/// action of those that are wired gets it, and keeps it. Where none is wired, nobody is told. For the socket on its own
/// object, unless another is given.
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

}  // namespace Framework::Actions
