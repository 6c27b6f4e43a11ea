#include "rooms/navigation/RoomNavigationHandler.h"

#include "engine/physics/Rigidbody2D.h"
#include "framework/core/Debug.h"
#include "rooms/navigation/GoToSpawnPoint.h"
#include "rooms/navigation/RoomSpawnPoint.h"

namespace Framework::Core::Rooms {

void RoomNavigationHandler::RoomManager_OnRoomInitialized() {
    AnswerInAllRooms(this, &RoomNavigationHandler::HandleUnlinked, RoomSpawningPriorities::NAVIGATION_PRIORITY);
}

bool RoomNavigationHandler::HandleUnlinked(GameObject* object, int32_t, bool) {
    auto* traveller = object->GetComponent<GoToSpawnPoint>();
    if (!traveller) return false;
    if (auto* body = object->GetComponent<Rigidbody2D>()) body->SetBodyType(BodyType::Dynamic);
    if (!RoomSpawnPoint::TryToSpawn(*traveller)) {
        Debug::LogErrorCat(GetType().fullName, "## No spawn point for ", object->ToText());
        return false;
    }
    if (object->IsAlive()) Object::DestroyNow(traveller);
    return true;
}

void RoomNavigationHandler::RoomManager_OnRoomLoaded(Room* room) {
    for (GoToSpawnPoint* left : SceneManager::FindAllIn<GoToSpawnPoint>(room->GetSaveScene(), Include::Inactive))
        Object::DestroyNow(left);
}

}  // namespace Framework::Core::Rooms
