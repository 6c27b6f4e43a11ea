#include "rooms/navigation/RoomRespawnHandler.h"

#include "framework/core/Debug.h"
#include "rooms/sharing/CloneRespawnDummy.h"
#include "touch/Draggable.h"

namespace Framework::Core::Rooms {
namespace {

Routine RespawnAtEndOfFrame(Ref<Draggable> draggable) {
    co_await EndOfFrame{};
    if (draggable) draggable->TryToRespawn(true);
}

}  // namespace

void RoomRespawnHandler::RoomManager_OnRoomInitialized() {
    AnswerInAllRooms(this, &RoomRespawnHandler::HandleThisRoomUnlinkedObjects,
                     RoomSpawningPriorities::RESPAWN_PRIORITY);
}

void RoomRespawnHandler::RoomManager_OnRoomLoaded(Room* room) {
    for (Draggable* draggable : SceneManager::FindAllIn<Draggable>(room->GetSaveScene(), Include::Inactive))
        if (!draggable->GetGameObject().IsActiveSelf()) draggable->TryToRespawn(false);
}

bool RoomRespawnHandler::HandleThisRoomUnlinkedObjects(GameObject* object, int32_t, bool fromThisGame) {
    // A part of somebody who has lost it elsewhere, such as old hair: it has no place of its own.
    if (fromThisGame && !object->GetComponentInChildren<Draggable>(Include::Inactive)) {
        Object::DestroyNow(object);
        return true;
    }
    if (auto* draggable = object->GetComponent<Draggable>();
        draggable && fromThisGame && !object->GetComponent<Sharing::CloneRespawnDummy>()) {
        if (ManagerRunner* runner = ManagerRunner::FindManagerRunner())
            runner->StartRoutine(RespawnAtEndOfFrame(draggable));
        else
            Debug::LogWarning(GetType().fullName + "No manager runner!", this);
    }
    return fromThisGame;
}

}  // namespace Framework::Core::Rooms
