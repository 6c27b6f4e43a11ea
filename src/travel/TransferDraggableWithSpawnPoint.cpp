#include "travel/TransferDraggableWithSpawnPoint.h"

#include "engine/core/Guard.h"
#include "framework/core/ComeToRest.h"
#include "rooms/RoomSaver.h"
#include "rooms/navigation/GoToSpawnPoint.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

void TransferDraggableWithSpawnPoint::OnCreate() {
    managerRunner = ManagerRunner::FindManagerRunner();
    if (managerRunner) managerRunner->FillManager(roomManager);
}

bool TransferDraggableWithSpawnPoint::TransferDraggableInRoom(Draggable* draggable) {
    // What lies in the file of a room that doesn't exist is never seen again.
    if (!draggable || !roomManager || !roomManager->GetCurrentRoom() || !roomManager->RoomExists(goToRoom))
        return false;
    GameObject& object = draggable->GetGameObject();
    auto* handler = object.GetComponent<DraggableSocketHandler>();
    if (handler && !handler->DiscardFromCurrentSocket(true)) return false;
    KillTweens(object.GetTransform());
    BringToRest(object);
    auto& marker = object.AddComponent<GoToSpawnPoint>();
    marker.spawnFromRoom = roomManager->GetCurrentRoom();
    const Ref<GoToSpawnPoint> left = &marker;
    if (Guarded(draggable, "A thing could not be sent to another room", [&] {
            roomManager->GetCurrentRoom()->GetRoomSaver().MoveGameObjectToRoom(object, goToRoom);
        }))
        return true;
    if (left) Object::DestroyNow(left.Get());
    return false;
}

void TransferDraggableWithSpawnPoint::TransferDraggablesInRoom() {
    for (const Ref<Draggable>& draggable : std::exchange(draggables, {})) TransferDraggableInRoom(draggable.Get());
}

void TransferDraggableWithSpawnPoint::GoToRoom() {
    if (roomManager) roomManager->SaveUnloadAndGoToRoom(goToRoom, -1);
}

}  // namespace Framework::Custom
