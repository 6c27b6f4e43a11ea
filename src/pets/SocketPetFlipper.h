#pragma once

#include "touch/sockets/Socket.h"

namespace Framework::Custom {

/// Turns each pet that comes into a basket or onto a seat to the same side.
class SocketPetFlipper : public Behaviour {
public:
    /// The numbers are stored.
    enum class FacingDirection { Left = 0, Right = 1 };

    /// Without one, that of the same object.
    Ref<Socket> petSocket;
    FacingDirection desiredFacingDirection = FacingDirection::Left;

    void OnStart() override;

private:
    void Socket_onReceivedHandlerBase(SocketBase* socket, SocketHandlerBase* item);
};

}  // namespace Framework::Custom
