#pragma once

#include <cstdint>

#include "engine/math/Vector.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

/// What a finger can touch. A component that implements it needs to be an `IBlocker` too, to be found under a finger.
///
/// Positions are in the world. A finger keeps its `pointerID` while it is down; `pointerIndex` is its place among the
/// fingers of this frame.
class IInput {
public:
    virtual ~IInput() = default;

    /// A finger came down on it, or was handed over to it.
    virtual void PointerDown(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) = 0;
    /// The finger left. `discarded` means that it did not lift but was taken away: the position is (0, 0) then.
    virtual void PointerUp(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex, bool discarded) = 0;
    /// Each frame in which the finger is down, moving or resting.
    virtual void PointerHold(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) = 0;
    /// Asked before each hold. With no the finger's move goes to the background and pans the room.
    virtual bool ShouldIgnoreBackground(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) = 0;
};

}  // namespace Framework::Core
