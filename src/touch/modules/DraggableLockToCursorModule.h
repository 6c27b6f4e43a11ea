#pragma once

#include "touch/modules/DraggableModuleBase.h"

namespace Framework::Core::DraggableModules {

/// Lets the thing follow the finger that carries it, at the distance at which it was taken.
class DraggableLockToCursorModule : public DraggableModuleBase {
public:
    using DraggableModuleBase::DraggableModuleBase;

    /// The carry begins: remembers the way from the finger to the thing.
    void HandlePositionLockPointerDown(Vector2 position, int pointerIndex);
    void HandlePositionLockPointerHold(Vector2 position, int pointerIndex);
    void HandlePositionLocPointerkUp();
};

}  // namespace Framework::Core::DraggableModules
