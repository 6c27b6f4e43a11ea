#include "rooms/navigation/RoomNavigatorWithPosition.h"

namespace Framework::Core::Rooms {

void RoomNavigatorWithPosition::Navigate() {
    if (goToRoom) {
        overrideRoomStartLocation = true;
        startLocation = goToRoom->CalculateRealPercentageFromPosition(startLocationXPosition);
    }
    RoomNavigator::Navigate();
}

}  // namespace Framework::Core::Rooms
