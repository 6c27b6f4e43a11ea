#pragma once

#include "engine/core/Component.h"
#include "framework/core/Tags.h"
#include "rooms/Room.h"

namespace Framework::Core::Managers {
class RoomManager;
}

namespace Framework::Core::Rooms {

/// Takes in an object of the shared folder, such as a vehicle that another app has sent here.
class IntergameRoomTransferHandler : public Behaviour {
public:
    /// The name of what is expected.
    Ref<ShareableRoomTag> shareable;
    /// Tells what stands here now: the one that came, or the room's own.
    Event<GameObject*> OnShareableFound;

    void OnCreate() override;

private:
    void RoomManager_OnRoomLoaded(Room* room);

    Ref<RoomManager> _roomManager;
};

}  // namespace Framework::Core::Rooms
