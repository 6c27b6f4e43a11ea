#pragma once

#include "framework/events/FrameworkEvent.h"
#include "rooms/Room.h"
#include "rooms/navigation/GoToSpawnPoint.h"

namespace Framework::Core {
class Draggable;
}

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

    /// The first point for the room that it left takes it, but one beyond the end of this room only where there is no
    /// other. False without any.
    static bool TryToSpawn(GoToSpawnPoint& item);
    virtual void Spawn(GoToSpawnPoint& item);

    void OnCreate() override;
    void OnDestroy() override;

private:
    bool IsReached() const;
};

}  // namespace Framework::Core::Rooms
