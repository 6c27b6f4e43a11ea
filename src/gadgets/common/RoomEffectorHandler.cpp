#include "gadgets/common/RoomEffectorHandler.h"

#include "framework/managers/ManagerBase.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void RoomEffectorHandler::OnCreate() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &RoomEffectorHandler::HandleRoomLoaded);
}

void RoomEffectorHandler::HandleRoomLoaded(Room* room) {
    if (!room) return;
    if (leftEffector) leftEffector->SetPosition({room->LeftLimit, leftEffector->GetPosition().y, 0});
    if (rightEffector) rightEffector->SetPosition({room->RightLimit, rightEffector->GetPosition().y, 0});
}

}  // namespace Framework::Custom
