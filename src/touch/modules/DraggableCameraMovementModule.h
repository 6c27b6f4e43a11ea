#pragma once

#include "touch/modules/DraggableModuleBase.h"

namespace Framework::Core::DraggableModules {

/// Moves the room along when the thing is carried to the edge of the picture.
class DraggableCameraMovementModule : public DraggableModuleBase {
public:
    using DraggableModuleBase::DraggableModuleBase;

    /// A step of the camera, each frame. Answers whether it moved.
    bool MoveCamera();
};

}  // namespace Framework::Core::DraggableModules
