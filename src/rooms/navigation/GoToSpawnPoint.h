#pragma once

#include "rooms/Room.h"

namespace Framework::Core::Rooms {

/// Travels with a thing that goes through a door, until it stands in the room behind it.
class GoToSpawnPoint : public Behaviour {
public:
    /// The room that it left.
    Ref<Room> spawnFromRoom;
};

}  // namespace Framework::Core::Rooms
