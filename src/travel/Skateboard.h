#pragma once

#include "engine/physics/BoxCollider2D.h"
#include "gadgets/common/DraggableSlideOnCollider.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

/// A board on wheels with a place for somebody on its deck. While that is taken no hand and no shelf takes the board.
class Skateboard final : public DraggableSlideOnCollider {
public:
    /// The size of its rider when it looks to the left.
    Vector3 socketScale{1, 1, 1};

    void FlipX() override;
    void ResetScale() override;
    void OnStart() override;

private:
    void ReceivedBySocket(Socket*) { SetDeckOpen(false); }
    void RemovedFromSocket(Socket*) { SetDeckOpen(true); }
    void SocketReceived() { SetCarriable(false); }
    void SocketRemoved(SocketBase*, SocketHandlerBase* rider);
    void SetDeckOpen(bool isOpen);
    void SetCarriable(bool isCarriable);

    Ref<Socket> _socket;
    Ref<DraggableSocketHandler> _socketHandler;
    Ref<BoxCollider2D> _socketCollider;
};

}  // namespace Framework::Custom
