#pragma once

#include "engine/core/Component.h"

namespace Framework::Core::Rooms {

/// Travels with a thing that was sent, until it stands in the other room.
class RoomItemTransferTagHolder : public Behaviour {
public:
    std::string originalRoomName;
    std::string goToRoomName;
};

}  // namespace Framework::Core::Rooms
