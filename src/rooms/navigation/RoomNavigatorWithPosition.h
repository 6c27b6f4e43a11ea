#pragma once

#include "rooms/navigation/RoomNavigator.h"

namespace Framework::Core::Rooms {

/// A door that leads to a certain place in the other room.
class RoomNavigatorWithPosition : public RoomNavigator {
public:
    /// In the other room's world.
    float startLocationXPosition = 0;

    void Navigate() override;
};

}  // namespace Framework::Core::Rooms
