#include "rooms/navigation/RoomItemTransfer.h"

#include "framework/managers/ManagerBase.h"
#include "rooms/RoomManager.h"

namespace Framework::Core::Rooms {

void RoomItemTransfer::OnStart() { roomManager = FindManager<RoomManager>(); }

// Arriving ----------------------------------------------------------------------------------------------------------

}  // namespace Framework::Core::Rooms
