#pragma once

#include "engine/content/ResourcesContainer.h"
#include "rooms/Room.h"

namespace Framework::Core::Rooms {

/// All rooms in that folder of content/assets/, by their `PlaceInList`. One that names no container has the town's:
/// "TownContainer".
std::vector<Room*> FindRooms(std::string_view folder);

/// What the things of several rooms are made of: of all rooms in its folder that name it.
class RoomsContainer : public ResourcesContainer {
public:
    DESIGNED std::string roomFolder;

    void OnCreate() override;
};

}  // namespace Framework::Core::Rooms
