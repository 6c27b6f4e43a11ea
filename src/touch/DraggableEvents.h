#pragma once

#include "engine/core/Component.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Core {

class Draggable;

/// Lets designers wire what happens to the carried thing beside it.
class DraggableEvents : public Behaviour {
public:
    FrameworkEvent pointerHold, pointerDrag, pointerMoved;
    FrameworkEvent zoneDrag, zoneDrop, zoneEnter, zoneExit, zoneStay;
    /// It landed after a fall, and it was set down.
    FrameworkEvent fell, placed;
    FrameworkEvent droppedInAir, inAir, inAirEnd;
    FrameworkEvent destroyed, beforeRespawned, respawned;

    void OnStart() override;

private:
    /// Calls `visit` with each happening of the thing and the event that passes it on.
    template <class Visit>
    void ForEachEvent(const Visit& visit);

    Ref<Draggable> _draggable;
};

}  // namespace Framework::Core
