#pragma once

#include <string>

#include "engine/math/AnimationCurve.h"
#include "framework/managers/RoomManagerBase.h"

namespace FastSerializer {
class RuntimeAssetDatabase;
}

namespace Framework::Core::Managers {

/// How far the camera may go in a room, and on which way.
struct RoomCameraLimits {
    float LeftLimit = 0, RightLimit = 0, LowerLimit = 0, UpperLimit = 7.65f;
    bool disableSlide = false;
    bool enableVerticalSlide = false;
    /// Moving sideways, the camera follows the curve up and down.
    bool useCurvesForCameraMovement = false;
    const AnimationCurve* cameraMoveCurve = nullptr;
};

/// What carried things ask of the manager that shows the rooms.
class RoomsOfDraggables : public RoomManagerBase {
public:
    /// Finds what stored references point to.
    virtual FastSerializer::RuntimeAssetDatabase* GetAssetDatabase() const = 0;
    /// Empty while no room is shown.
    virtual std::string GetCurrentRoomName() const = 0;
    /// Only while a room is shown.
    virtual RoomCameraLimits GetCameraLimits() const = 0;

    // Things from other rooms that were lost here are sent home when this room is saved.

    virtual bool IsInDestroyList(const GameObject& object) const = 0;
    virtual void AddToDestroyList(int32_t runtimeIdentifier, GameObject& object) = 0;
};

}  // namespace Framework::Core::Managers
