#include "rooms/navigation/GoToSpawnPoint.h"

#include "engine/core/Guard.h"
#include "engine/tween/Tween.h"
#include "framework/core/ComeToRest.h"
#include "rooms/RoomSaver.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Core::Rooms {

bool GoToSpawnPoint::Send(Draggable& thing, Room& from, const std::string& roomName) {
    GameObject& object = thing.GetGameObject();
    auto* handler = object.GetComponent<Sockets::DraggableSocketHandler>();
    if (handler && !handler->DiscardFromCurrentSocket(true)) return false;
    Engine::KillTweens(object.GetTransform());
    BringToRest(object);
    const Ref<GoToSpawnPoint> way = &object.AddComponent<GoToSpawnPoint>();
    way->spawnFromRoom = &from;
    const bool isSent = Guarded(&thing, "A thing could not be sent to another room",
                                [&] { from.GetRoomSaver().MoveGameObjectToRoom(object, roomName); });
    if (!isSent && way) Object::DestroyNow(way.Get());
    return isSent;
}

}  // namespace Framework::Core::Rooms
