#pragma once

#include "rooms/RoomManager.h"
#include "rooms/RoomSaver.h"

namespace Framework::Core::Rooms {

/// Who is asked first about a thing that came with a room without standing in it.
namespace RoomSpawningPriorities {
inline constexpr int NAVIGATION_PRIORITY = 0;
inline constexpr int TRASFER_PRIORITY = 1;
inline constexpr int RESPAWN_PRIORITY = 2;
inline constexpr int CLONES_PRIORITY = 3;
}  // namespace RoomSpawningPriorities

/// Takes care of some of the things that come with a room without standing in it: sent through a door, or lost. It
/// lives in the game's own scene.
class RoomUnlinkedHandler : public Behaviour {
public:
    DESIGNED Ref<ManagerRunner> managerRunner;

    void OnCreate() override;

protected:
    /// Here it adds its answer to the rooms that it serves.
    virtual void RoomManager_OnRoomInitialized() = 0;
    virtual void RoomManager_OnRoomLoaded(Room* /*room*/) {}

    /// The same answer for every room.
    template <class Handler>
    void AnswerInAllRooms(Handler* self, bool (Handler::*answer)(GameObject*, int32_t, bool), int order) {
        for (const Ref<Room>& room : Live(roomManager->Rooms))
            room->GetRoomSaver().handledUnlinked.AddListener(self, answer, order);
    }

    Ref<RoomManager> roomManager;
};

}  // namespace Framework::Core::Rooms
