#include "rooms/navigation/RoomClonesHandler.h"

#include "engine/graphics/Camera.h"
#include "rooms/sharing/CloneRespawnDummy.h"
#include "touch/Draggable.h"

namespace Framework::Core::Rooms {

void RoomClonesHandler::RoomManager_OnRoomInitialized() {
    for (const Ref<Room>& room : Live(roomManager->Rooms))
        if (room->RoomType == Room::RoomTypes::Entrance)
            room->GetRoomSaver().handledUnlinked.AddListener(this, &RoomClonesHandler::HandleThisRoomUnlinkedObjects,
                                                             RoomSpawningPriorities::CLONES_PRIORITY);
}

bool RoomClonesHandler::HandleThisRoomUnlinkedObjects(GameObject* object, int32_t, bool) {
    auto* marker = object->GetComponent<Sharing::CloneRespawnDummy>();
    if (!marker || !object->GetComponent<Draggable>()) return false;
    Object::DestroyNow(marker);
    const Camera* camera = Camera::GetMain();
    object->GetTransform().SetPosition({camera ? camera->GetTransform().GetPosition().x : 0, 0, 0});
    return true;
}

}  // namespace Framework::Core::Rooms
