/*
 * When a room has loaded, gives each live receiver a self light of one minus the ambient value.
 */
#include "lighting/FlatLightRoomAmbientHandler.h"

namespace Framework::Core::FlatLight {

void FlatLightRoomAmbientHandler::RoomLoaded(Room*) {
    for (const auto& receiver : Live(flatLightReceivers)) receiver->SetSelfLight(1 - GetAmbientValue());
}

}  // namespace Framework::Core::FlatLight
