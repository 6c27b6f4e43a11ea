/*
 * Stamps a copy with the current time before a room is saved, by listening to the room manager
 * from its creation on.
 */
#include "rooms/sharing/ShareableClone.h"

#include "engine/device/Device.h"
#include "framework/core/Debug.h"
#include "rooms/RoomManager.h"

namespace Framework::Core::Sharing {

void ShareableClone::OnCreate() {
    _bundleId = Device::Get().GetPackage().identifier;
    if (!ManagerRunner::FindManagerRunner()) return;
    auto* rooms = FindManager<RoomManager>();
    if (!rooms)
        return Debug::LogErrorFormat("{0} no room manager found on {1}. Component will not work!", GetType().fullName,
                                     this);
    rooms->OnRoomBeforeSave.Add(this, &ShareableClone::RoomManager_OnRoomBeforeSave);
}

void ShareableClone::RoomManager_OnRoomBeforeSave(Rooms::Room* room) {
    // A save without a room counts too; only one of the main menu leaves the time as it was.
    if (!room || room->RoomType != Rooms::Room::RoomTypes::MainMenu) UpdateLastSaved();
}

// In UTC, so that a change of time zone doesn't make an older copy look newer.
void ShareableClone::UpdateLastSaved() { _lastSaved = Device::Get().GetTime().ToUtc().ticks; }

}  // namespace Framework::Core::Sharing
