#pragma once

#include "engine/core/Component.h"
#include "framework/events/FrameworkEvent.h"
#include "rooms/Room.h"

namespace Framework::Custom {

/// Tells when the child comes to one room, and when to another one.
class SceneChangeDetector : public Behaviour {
public:
    Ref<Room> triggerRoom;
    FrameworkEvent LoadedDesiredRoom, LoadedDifferentRoom;

    void OnStart() override;

private:
    void HandleRoomLoaded(Room* room);
};

}  // namespace Framework::Custom
