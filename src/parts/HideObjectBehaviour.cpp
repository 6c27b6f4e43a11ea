/*
 * Judges a loaded room by whether it is the main menu, and passes the result, under its own
 * handle, to the counted hide behaviour beside it.
 */
#include "parts/HideObjectBehaviour.h"

#include "framework/core/Debug.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void HideObjectBehaviour::OnStart() {
    _refCountedHideBehaviour = GetComponent<RefCountedHideBehaviour>();
    if (!_refCountedHideBehaviour) {
        Debug::LogErrorFormat("Could not get {0} on {1}", "RefCountedHideBehaviour", &GetGameObject());
        return;
    }
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &HideObjectBehaviour::HandleRoomLoaded);
}

void HideObjectBehaviour::HandleRoomLoaded(Room* room) {
    if (IsEnabled()) UpdateState(room);
}

void HideObjectBehaviour::UpdateState(Room* room) {
    if (!room || HideIn == HideMoment::None) return;
    const bool isMainMenu = room->RoomType == Room::RoomTypes::MainMenu;
    // With `HideInGame` the main menu gives true and other rooms false; with `HideInMain` it is
    // the reverse.
    SetActive(isMainMenu == (HideIn == HideMoment::HideInGame));
}

void HideObjectBehaviour::SetActive(bool active) {
    if (_refCountedHideBehaviour) _refCountedHideBehaviour->SetActive(_handle, active);
}

}  // namespace Framework::Custom
