#pragma once

#include "engine/core/Component.h"
#include "rooms/Room.h"

namespace Framework::Custom {

/// Puts one object at each end of the room.
class RoomEffectorHandler : public Behaviour {
public:
    Ref<Transform> leftEffector, rightEffector;

    void OnCreate() override;

private:
    void HandleRoomLoaded(Room* room);
};

}  // namespace Framework::Custom
