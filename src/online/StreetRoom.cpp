#include "online/StreetRoom.h"

#include "rooms/RoomManager.h"

namespace Framework::Core::Rooms {

void StreetRoom::InitializeRoom(RoomManager& roomManager) {
    Room::InitializeRoom(roomManager);
    _roomManager = &roomManager;
    roomManager.GetManagerRunner()->FillManager(_appManager);
    roomManager.OnBeforeRoomLoaded.Remove(this, &StreetRoom::RoomBeforeLoad);
    roomManager.OnBeforeRoomLoaded.Add(this, &StreetRoom::RoomBeforeLoad);
}

/// The last entry for this app, or none.
const StreetRoom::RoomSettingOverride* StreetRoom::FindOwn() const {
    for (auto setting = roomSettingOverrides.rbegin(); setting != roomSettingOverrides.rend(); ++setting)
        if (_appManager && _appManager->IsActiveGame(setting->gameId)) return &*setting;
    return nullptr;
}

void StreetRoom::RoomBeforeLoad(Room* room) {
    if (room != this || !_appManager) return;
    const RoomSettingOverride* own = FindOwn();
    const float start = own ? CalculatePositionFromPercentage(own->roomLimits, own->cameraPositionInRoom) : 0;
    for (auto last = roomSettingOverrides.rbegin(); last != roomSettingOverrides.rend(); ++last) {
        if (!_appManager->IsAppPublished(last->gameId) && !_appManager->IsAppInstalled(last->gameId)) continue;
        LeftLimit = last->roomLimits.x;
        RightLimit = last->roomLimits.y;
        CameraPositionInRoom = CalculatePercentageFromPosition(start);
        return;
    }
}

float StreetRoom::CalculateRealPositionPercentage(float percentage) const {
    const RoomSettingOverride* own = FindOwn();
    return CalculatePercentageFromPosition(
        CalculatePositionFromPercentage(own ? own->roomLimits : Vector2(), percentage));
}

float StreetRoom::CalculateRealPercentageFromPosition(float worldX) const {
    const RoomSettingOverride* own = FindOwn();
    return own ? (worldX - own->roomLimits.x) / (own->roomLimits.y - own->roomLimits.x) : 0;
}

}  // namespace Framework::Core::Rooms
