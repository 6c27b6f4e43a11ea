#pragma once

#include "rooms/RoomManager.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// Sends things to another room without the child carrying them there. They arrive at that room's `RoomSpawnPoint` for
/// this one.
class TransferDraggableWithSpawnPoint : public Behaviour {
public:
    /// What the next `TransferDraggablesInRoom` sends.
    std::vector<Ref<Draggable>> draggables;
    /// The name of the room that they go to.
    std::string goToRoom;

    /// False where it stays here: there is no such room, its place keeps it, or it could not be written.
    WIRED bool TransferDraggableInRoom(Draggable* draggable);
    WIRED void TransferDraggablesInRoom();
    /// Follows them.
    WIRED void GoToRoom();

    void OnCreate() override;

protected:
    Ref<ManagerRunner> managerRunner;
    Ref<RoomManager> roomManager;
};

}  // namespace Framework::Custom
