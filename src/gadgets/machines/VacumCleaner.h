#pragma once

#include "engine/physics/Layers.h"
#include "framework/core/Tags.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Core {
class Draggable;
}

namespace Framework::Custom {

/// Eats the litter that lies on the floor below its nozzle, a piece at a time. What it has eaten comes back to where it
/// belongs after a while.
class VacumCleaner : public Behaviour {
public:
    /// The nozzle.
    Ref<Transform> target;
    /// Itself, which it never eats. Its own object unless another is given.
    Ref<Transform> vaccumSelf;
    float radius = 0.1f;
    bool started = false;
    /// Seconds from one look to the next.
    float delay = 3;
    LayerMask whatToHit;
    /// What fits there is litter...
    Ref<SocketTag> trashTag;
    /// ...unless it fits there too.
    std::vector<Ref<SocketTag>> socketTagIgnore;
    FrameworkEvent onSucc, OnStarted, OnStopped;

    WIRED void SetStarted(bool start);

    void OnStart() override;

private:
    void UpdateStarted();
    void UpdateSucc();
    /// The first piece of litter below the nozzle, or none. A button there shields everything.
    Draggable* FindLitter() const;

    bool _firstStart = false;
};

}  // namespace Framework::Custom
