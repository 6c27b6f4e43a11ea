#include "lighting/AmbientRecords.h"

#include "rooms/saving/SaveManager.h"

namespace Framework::Core::Managers {

void AmbientRecords::SetJsonRoomAmbient(const FlatLightRoomAmbientInfo& info) {
    if (auto* known = FindEntry(Common().roomAmbients, &FlatLightRoomAmbientInfo::roomName, info.roomName))
        known->roomAmbient = info.roomAmbient;
    else
        Common().roomAmbients.push_back(info);
}
bool AmbientRecords::IsRoomAmbientInJson(const std::string& roomName) const {
    return FindEntry(Common().roomAmbients, &FlatLightRoomAmbientInfo::roomName, roomName);
}
void AmbientRecords::SetRoomAmbients(std::vector<FlatLightRoomAmbientInfo> ambients) {
    Common().roomAmbients = std::move(ambients);
}
void AmbientRecords::DeleteJsonRoomAmbient(const FlatLightRoomAmbientInfo& info) {
    RemoveEntries(Common().roomAmbients, &FlatLightRoomAmbientInfo::roomName, info.roomName);
}

}  // namespace Framework::Core::Managers
