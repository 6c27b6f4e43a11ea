#pragma once

#include "rooms/navigation/RoomItemTransfer.h"
#include "rooms/navigation/RoomItemTransferTagHolder.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Core::Rooms {

class RoomItemTransferTagHolder;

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
