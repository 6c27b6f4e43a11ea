#pragma once

#include "engine/core/GameObject.h"
#include "rooms/navigation/RoomUnlinkedHandler.h"

namespace Framework::Core::Rooms {

/// Puts what an old copy of somebody held into the entrance of the town, in the middle of the view.
class RoomClonesHandler : public RoomUnlinkedHandler {
public:
    bool HandleThisRoomUnlinkedObjects(GameObject* object, int32_t id, bool fromThisGame);

protected:
    void RoomManager_OnRoomInitialized() override;
};

}  // namespace Framework::Core::Rooms
