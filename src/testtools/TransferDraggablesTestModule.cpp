#include "testtools/TransferDraggablesTestModule.h"

#include "rooms/navigation/GoToSpawnPoint.h"

namespace Framework::FrameworkTests {

void TransferDraggablesTestModule::TransferEveryDraggableAndGoToRoom(Room& room) {
    draggableIdentifiers.clear();
    for (const Ref<Draggable>& item : GetEveryLegitDraggableFromScene()) {
        // What lay in a bag has gone with it.
        if (!item || !item->IsOriginallyFromThisRoom() || !IsDisposable(*item)) continue;
        const DraggableIdentifier identifier{
            item->GetName(), _roomManager->GetAssetDatabase()->GetIdentifier(item->GetGameObject().GetInstanceId())};
        if (GoToSpawnPoint::Send(*item, *_roomManager->GetCurrentRoom(), room.GetName()))
            draggableIdentifiers.push_back(identifier);
    }
    _roomManager->SaveUnloadAndGoToRoom(&room, -1);
}

}  // namespace Framework::FrameworkTests
