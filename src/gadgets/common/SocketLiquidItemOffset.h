#pragma once

#include "engine/core/Component.h"
#include "touch/sockets/SocketBase.h"
#include "touch/sockets/SocketHandlerBase.h"

namespace Framework::Custom {

/// Puts a container that is received right under the socket: its own socket below this one.
class SocketLiquidItemOffset : public Behaviour {
public:
    void OnStart() override;

private:
    void HandleReceived(SocketBase* socket, SocketHandlerBase* item);
};

}  // namespace Framework::Custom
