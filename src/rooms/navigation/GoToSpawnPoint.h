#pragma once

#include "rooms/Room.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Core::Rooms {

/// Travels with a thing that goes through a door, until it stands in the room behind it.
class GoToSpawnPoint : public Behaviour {
public:
    /// The room that it left.
    Ref<Room> spawnFromRoom;

    /// Sends a thing from its room to another one. False where it stays: its place keeps it, or it could not be written.
    static bool Send(Draggable& thing, Room& from, const std::string& roomName);
};

}  // namespace Framework::Core::Rooms
