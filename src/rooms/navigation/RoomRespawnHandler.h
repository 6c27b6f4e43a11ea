#pragma once

#include "engine/core/GameObject.h"
#include "rooms/Room.h"
#include "rooms/navigation/RoomUnlinkedHandler.h"

namespace Framework::Core::Rooms {

/// Lets things that belong to the room, but were lost, come back to their place.
class RoomRespawnHandler : public RoomUnlinkedHandler {
public:
    bool HandleThisRoomUnlinkedObjects(GameObject* object, int32_t id, bool fromThisGame);

protected:
    void RoomManager_OnRoomInitialized() override;
    /// What was on its way back when the room was saved goes on.
    void RoomManager_OnRoomLoaded(Room* room) override;
};

}  // namespace Framework::Core::Rooms
