#pragma once

#include "engine/Marks.h"
#include "engine/core/GameObject.h"
#include "rooms/navigation/RoomItemTransfer.h"

namespace Framework::Core::Rooms {

/// Sends what its socket receives to another room.
class RoomItemSender : public RoomItemTransfer {
public:
    std::string goToRoomName;
    /// Off: things wait in the socket until somebody calls `TranferItem`.
    bool autoTransfer = true;

    /// Sends everything that is in the socket.
    WIRED void TranferItem();

    void OnStart() override;

private:
    void Socket_onReceived(Sockets::SocketBase*, Sockets::SocketHandlerBase*);
    void Send(GameObject& object);
};

}  // namespace Framework::Core::Rooms
