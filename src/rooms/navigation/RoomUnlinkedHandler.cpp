#include "rooms/navigation/RoomUnlinkedHandler.h"

#include "framework/core/Debug.h"

namespace Framework::Core::Rooms {

void RoomUnlinkedHandler::OnCreate() {
    if (!managerRunner) {
        Debug::LogError(GetType().fullName + " No manager runner refference set on " + GetName() +
                            "! Items might be lost during room transition/respawn/room transfer.",
                        this);
        return;
    }
    if (!managerRunner->FillManager(roomManager)) return;
    roomManager->OnRoomsInitialized.Add(this, &RoomUnlinkedHandler::RoomManager_OnRoomInitialized);
    roomManager->OnRoomLoaded.Add(this, &RoomUnlinkedHandler::RoomManager_OnRoomLoaded);
}

// What old copies held ------------------------------------------------------------------------------------------------

}  // namespace Framework::Core::Rooms
