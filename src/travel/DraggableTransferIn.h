#pragma once

#include "touch/sockets/Socket.h"
#include "travel/TransferDraggableWithSpawnPoint.h"

namespace Framework::Custom {

/// The upper end of a chute: what is put into its socket slides away, and the child follows it to the other room. There
/// a `DraggableTransferOut` has it behind a hatch.
class DraggableTransferIn final : public TransferDraggableWithSpawnPoint {
public:
    /// Stands behind the name of all that is on its way to a hatch.
    static constexpr std::string_view TransferSufix = "_DraggableTransfered";

    Ref<Socket> socket;
    /// Seconds that a thing slides.
    int32_t moveSpeed = 1;
    /// Where it slides to, from the socket.
    Vector2 moveOffset;
    /// What is sliding, the first one first.
    std::vector<Ref<Draggable>> draggablesInSocket;
    /// Where the view starts in the other room, from 0 at its left to 1 at its right limit; below 0 that room says.
    float roomPosition = 0;

    /// Sends one thing, and the child after it. What can't be sent falls out again.
    void EnableAndTransferDraggable(Draggable& draggable);

    void OnStart() override;

private:
    void Received(SocketBase* from, SocketHandlerBase* item);
    void Removed(SocketBase* from, SocketHandlerBase* item);
    void SendAll();
};

}  // namespace Framework::Custom
