#pragma once

#include "framework/managers/RoomManagerBase.h"

namespace Framework::Core::Managers {

/// Shows one room beside the game's own scene. It saves nothing, and leads nowhere else.
class SingleRoomManager : public RoomManagerBase {
public:
    /// The name of its scene. A camera that the room brings along, to be looked at alone, is removed.
    std::string room;
    // The ends of the room, in units.
    float LeftLimit = 0;
    float RightLimit = 0;

    bool IsInMainMenu() const override { return false; }
    bool IsSlideDisabled() const override { return false; }
    bool IsVerticalSlideEnabled() const override { return false; }
    bool IsCameraHeld() const override { return false; }
    void MoveCamera(float worldXTarget, float worldYTarget) override;

    void HandleStart(ManagerRunner& runner) override;
};

}  // namespace Framework::Core::Managers
