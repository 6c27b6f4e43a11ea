#include "gadgets/common/SceneChangeDetector.h"

#include "framework/managers/ManagerBase.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void SceneChangeDetector::OnStart() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &SceneChangeDetector::HandleRoomLoaded);
}

void SceneChangeDetector::HandleRoomLoaded(Room* room) {
    (triggerRoom && triggerRoom == room ? LoadedDesiredRoom : LoadedDifferentRoom).Invoke();
}

}  // namespace Framework::Custom
