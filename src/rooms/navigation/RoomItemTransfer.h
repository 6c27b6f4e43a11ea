#pragma once

#include "rooms/RoomManager.h"
#include "touch/Draggable.h"
#include "touch/sockets/Socket.h"

// Things change rooms without a door: what is put into a chute here comes out of another one there, in whichever app
// opens that room next.

namespace Framework::Core::Rooms {

/// Travels with a thing that was sent, until it stands in the other room.
class RoomItemTransferTagHolder : public Behaviour {
public:
    std::string originalRoomName;
    std::string goToRoomName;
};

class RoomItemTransfer : public Behaviour {
public:
    Ref<Sockets::Socket> socket;

    void OnStart() override;

protected:
    Ref<RoomManager> roomManager;
};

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

/// Where things come out that were sent from a certain room.
class RoomItemReceiver : public RoomItemTransfer {
public:
    enum class ReceiveBehaviour { SetPosition = 0, AddToSocket = 1, Nothing = 2 };

    std::string originalRoomName;
    ReceiveBehaviour receiveBehaviour = ReceiveBehaviour::SetPosition;
    /// Off: what arrives stays exactly here.
    bool beginFall = true;
    FrameworkEventTransform ItemSpawned;
    Event<Draggable*> OnItemSpawned;

    /// The first receiver for the room that it left takes it. False where there is none.
    static bool TryToSpawn(RoomItemTransferTagHolder& holder);
    void Spawn(RoomItemTransferTagHolder& holder);

    void OnCreate() override;
    void OnDestroy() override;
};

}  // namespace Framework::Core::Rooms
