#pragma once

#include "rooms/navigation/RoomUnlinkedHandler.h"

namespace Framework::Core::Rooms {

/// Puts what came through a door where the door says.
class RoomNavigationHandler : public RoomUnlinkedHandler {
public:
    bool HandleUnlinked(GameObject* object, int32_t id, bool fromThisGame);

protected:
    void RoomManager_OnRoomInitialized() override;
    void RoomManager_OnRoomLoaded(Room* room) override;
};

}  // namespace Framework::Core::Rooms
