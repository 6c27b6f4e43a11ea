#include "testtools/TransferDraggablesTestModule.h"

#include "framework/core/ComeToRest.h"
#include "rooms/RoomSaver.h"
#include "rooms/navigation/GoToSpawnPoint.h"

namespace Framework::FrameworkTests {

void TransferDraggablesTestModule::TransferEveryDraggableAndGoToRoom(Room& room) {
    draggableIdentifiers.clear();
    for (const Ref<Draggable>& item : GetEveryLegitDraggableFromScene()) {
        // What lay in a bag has gone with it.
        if (!item || !item->IsOriginallyFromThisRoom() || !IsDisposable(*item)) continue;
        const DraggableIdentifier identifier{
            item->GetName(), roomManager->GetAssetDatabase()->GetIdentifier(item->GetGameObject().GetInstanceId())};
        if (Transfer(*item, room)) draggableIdentifiers.push_back(identifier);
    }
    roomManager->SaveUnloadAndGoToRoom(&room, -1);
}

/// No: it stays here.
bool TransferDraggablesTestModule::Transfer(Draggable& item, Room& room) {
    GameObject& object = item.GetGameObject();
    if (!item.GetComponent<DraggableSocketHandler>()->DiscardFromCurrentSocket(true)) return false;
    Room* here = roomManager->GetCurrentRoom();
    const Ref<GoToSpawnPoint> way = &object.AddComponent<GoToSpawnPoint>();
    way->spawnFromRoom = here;
    KillTweens(object.GetTransform());
    BringToRest(object);
    const bool isSent = Guarded(&object, "A thing could not be carried to another room",
                                [&] { here->GetRoomSaver().MoveGameObjectToRoom(object, room); });
    if (!isSent && way) Object::DestroyNow(way.Get());
    return isSent;
}

}  // namespace Framework::FrameworkTests
