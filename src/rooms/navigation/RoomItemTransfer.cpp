#include "rooms/navigation/RoomItemTransfer.h"

namespace Framework::Core::Rooms {

void RoomItemTransfer::OnStart() { roomManager = FindManager<RoomManager>(); }

// Arriving ----------------------------------------------------------------------------------------------------------

}  // namespace Framework::Core::Rooms
