/*
 * Finds the room manager on creation or at first need, and names the object's file after its
 * identifier in the manager's asset database.
 */
#include "rooms/sharing/Shareable.h"

#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Core::Sharing {

void Shareable::OnCreate() { GetRoomManager(); }

RoomManager* Shareable::GetRoomManager() {
    // Searches again on later calls as long as none was found.
    if (!_roomManager) _roomManager = FindManager<RoomManager>();
    return _roomManager.Get();
}

std::string Shareable::GetNameAndExtensionOnDisk() {
    RoomManager* roomManager = GetRoomManager();
    if (!roomManager) throw std::logic_error("Without a room manager, " + ToText() + " has no name on disk");
    return std::to_string(roomManager->GetAssetDatabase()->GetIdentifier(GetGameObject().GetInstanceId())) +
           SaveManager::ShareablesExtension;
}

}  // namespace Framework::Core::Sharing
