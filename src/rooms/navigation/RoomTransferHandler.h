#pragma once

#include "rooms/navigation/RoomUnlinkedHandler.h"

namespace Framework::Core::Rooms {

/// Hands what was sent from another room to the receiver for it. Without one it falls where it is.
class RoomTransferHandler : public RoomUnlinkedHandler {
public:
    bool HandleUnlinked(GameObject* object, int32_t id, bool fromThisGame);

protected:
    void RoomManager_OnRoomInitialized() override;
    void RoomManager_OnRoomLoaded(Room* room) override;
};

}  // namespace Framework::Core::Rooms
