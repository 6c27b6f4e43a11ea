#include "travel/TransferDraggableWithSpawnPoint.h"

#include "rooms/navigation/GoToSpawnPoint.h"

namespace Framework::Custom {

void TransferDraggableWithSpawnPoint::OnCreate() {
    managerRunner = ManagerRunner::FindManagerRunner();
    if (managerRunner) managerRunner->FillManager(roomManager);
}

bool TransferDraggableWithSpawnPoint::TransferDraggableInRoom(Draggable* draggable) {
    // What lies in the file of a room that doesn't exist is never seen again.
    return draggable && roomManager && roomManager->GetCurrentRoom() && roomManager->RoomExists(goToRoom) &&
           Rooms::GoToSpawnPoint::Send(*draggable, *roomManager->GetCurrentRoom(), goToRoom);
}

void TransferDraggableWithSpawnPoint::TransferDraggablesInRoom() {
    for (const Ref<Draggable>& draggable : std::exchange(draggables, {})) TransferDraggableInRoom(draggable.Get());
}

void TransferDraggableWithSpawnPoint::GoToRoom() {
    if (roomManager) roomManager->SaveUnloadAndGoToRoom(goToRoom, -1);
}

}  // namespace Framework::Custom
