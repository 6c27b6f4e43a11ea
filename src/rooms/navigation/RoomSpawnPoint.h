#pragma once

#include "rooms/Room.h"
#include "rooms/navigation/GoToSpawnPoint.h"
#include "touch/Draggable.h"

namespace Framework::Core::Rooms {

class GoToSpawnPoint;

/// Where things arrive that were carried here from a certain other room.
class RoomSpawnPoint : public Behaviour {
public:
    Ref<Room> originalRoom;
    /// Off: what arrives stays exactly here.
    bool beginFall = true;
    FrameworkEventTransform ItemSpawned;
    Event<Draggable*> OnItemSpawned;

    /// The first point for the room that it left takes it. False where there is none.
    static bool TryToSpawn(GoToSpawnPoint& item);
    virtual void Spawn(GoToSpawnPoint& item);

    void OnCreate() override;
    void OnDestroy() override;
};

}  // namespace Framework::Core::Rooms
