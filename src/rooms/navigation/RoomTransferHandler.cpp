#include "rooms/navigation/RoomTransferHandler.h"

#include "engine/physics/Rigidbody2D.h"
#include "framework/core/Debug.h"
#include "rooms/navigation/RoomItemReceiver.h"
#include "rooms/navigation/RoomItemTransferTagHolder.h"
#include "touch/Draggable.h"

namespace Framework::Core::Rooms {

void RoomTransferHandler::RoomManager_OnRoomInitialized() {
    AnswerInAllRooms(this, &RoomTransferHandler::HandleUnlinked, RoomSpawningPriorities::TRASFER_PRIORITY);
}

bool RoomTransferHandler::HandleUnlinked(GameObject* object, int32_t, bool) {
    auto* holder = object->GetComponent<RoomItemTransferTagHolder>();
    if (!holder) return false;
    if (auto* body = object->GetComponent<Rigidbody2D>()) body->SetBodyType(BodyType::Dynamic);
    if (!RoomItemReceiver::TryToSpawn(*holder)) {
        Debug::LogErrorCat(GetType().fullName, "## No spawn point for ", object->ToText());
        // It was meant for this room, and what was made in play has no other home.
        if (auto* draggable = object->GetComponent<Draggable>()) draggable->BeginFall();
    }
    if (object->IsAlive()) Object::DestroyNow(holder);
    return true;
}

void RoomTransferHandler::RoomManager_OnRoomLoaded(Room* room) {
    for (auto* left : SceneManager::FindAllIn<RoomItemTransferTagHolder>(room->GetSaveScene(), Include::Inactive))
        Object::DestroyNow(left);
}

}  // namespace Framework::Core::Rooms
