/*
 * Subscribes to the loading of rooms and looks up the saved ambient value of the room it refers
 * to; derived classes apply it in RoomLoaded.
 */
#include "lighting/RoomAmbientReader.h"

#include "framework/core/Debug.h"
#include "rooms/RoomManager.h"
#include "rooms/saving/SaveManager.h"

namespace Framework::Core::FlatLight {

void RoomAmbientReader::OnCreate() {
    if (!room && roomName.empty()) {
        Debug::LogWarning(GetType().fullName +
                              " no room or room name reference. Flatlight receivers will not be overiden for " +
                              GetName(),
                          this);
        // Leaves without subscribing, so the room manager won't call RoomLoaded.
        return;
    }
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &RoomAmbientReader::RoomLoaded);
}

float RoomAmbientReader::GetAmbientValue() const {
    // The first entry with a matching name counts. A room reference goes before roomName.
    if (const auto* saves = FindManager<SaveManager>())
        for (const FlatLightRoomAmbientInfo& known : saves->commonJson.roomAmbients)
            if (known.roomName == (room ? room->GetName() : roomName)) return known.roomAmbient;
    return 0;
}

}  // namespace Framework::Core::FlatLight
