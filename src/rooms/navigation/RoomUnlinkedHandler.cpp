#include "rooms/navigation/RoomUnlinkedHandler.h"

#include "engine/graphics/Camera.h"
#include "framework/core/Debug.h"
#include "rooms/sharing/ClonesHandler.h"
#include "touch/Draggable.h"

namespace Framework::Core::Rooms {

void RoomUnlinkedHandler::OnCreate() {
    if (!managerRunner) {
        Debug::LogError(GetType().fullName + " No manager runner refference set on " + GetName() +
                            "! Items might be lost during room transition/respawn/room transfer.",
                        this);
        return;
    }
    if (!managerRunner->FillManager(roomManager)) return;
    roomManager->OnRoomsInitialized.Add(this, &RoomUnlinkedHandler::RoomManager_OnRoomInitialized);
    roomManager->OnRoomLoaded.Add(this, &RoomUnlinkedHandler::RoomManager_OnRoomLoaded);
}

// Lost things come back ---------------------------------------------------------------------------------------------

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
    if (auto* draggable = object->GetComponent<Draggable>();
        draggable && fromThisGame && !object->GetComponent<CloneRespawnDummy>()) {
        if (ManagerRunner* runner = ManagerRunner::FindManagerRunner())
            runner->StartRoutine(RespawnAtEndOfFrame(draggable));
        else
            Debug::LogWarning(GetType().fullName + "No manager runner!", this);
    }
    return fromThisGame;
}

// What old copies held ------------------------------------------------------------------------------------------------

void RoomClonesHandler::RoomManager_OnRoomInitialized() {
    for (const Ref<Room>& room : roomManager->Rooms)
        if (room && room->RoomType == Room::RoomTypes::Entrance)
            room->GetRoomSaver().handledUnlinked.AddListener(this, &RoomClonesHandler::HandleThisRoomUnlinkedObjects,
                                                             RoomSpawningPriorities::CLONES_PRIORITY);
}

bool RoomClonesHandler::HandleThisRoomUnlinkedObjects(GameObject* object, int32_t, bool) {
    auto* marker = object->GetComponent<CloneRespawnDummy>();
    if (!marker || !object->GetComponent<Draggable>()) return false;
    Object::DestroyNow(marker);
    const Camera* camera = Camera::GetMain();
    object->GetTransform().SetPosition({camera ? camera->GetTransform().GetPosition().x : 0, 0, 0});
    return true;
}

}  // namespace Framework::Core::Rooms
