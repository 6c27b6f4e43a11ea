#pragma once

#include <vector>

#include "engine/core/Ref.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Vector.h"
#include "engine/physics/Collider2D.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

class Draggable;
class Zone;

/// What a carried thing remembers of a zone that it is over, from the moment it came in until it leaves or is let go.
struct ZoneEventData {
    Ref<Framework::Core::Zone> Zone;
    /// Game time at which the thing came in.
    float EnterTime = 0;
    Vector3 EnterDraggableWorldPosition;
    Quaternion EnterDraggableRotation{0, 0, 0, 0};
    /// All colliders that the thing was over when it last looked, those of other zones too.
    std::vector<Ref<Collider2D>> OverlapingColliders;

    float GetStayTime() const;

    /// For code that puts a thing into a socket without a finger. The colliders are those of the zone where none are
    /// given. Empty without a zone.
    static ZoneEventData CreateZoneEventData(Framework::Core::Zone* zone,
                                             const std::vector<Ref<Collider2D>>* overlapingColliders = nullptr);
};

/// Which thing a zone hears of, and where the finger is that carries it.
struct DraggableEventData {
    Ref<Draggable> draggable;
    Vector2 worldPointerPosition;
    Vector2 worldPointerDelta;

    /// For things that no finger holds.
    static DraggableEventData CreateDraggableEventData(Draggable* draggable);
};

}  // namespace Framework::Core
