#pragma once

#include "engine/core/Event.h"
#include "framework/managers/ManagerBase.h"

namespace Framework::Core::Managers {

/// What the framework asks of the manager that shows the rooms. While no room has been entered, all answers are no.
class RoomManagerBase : public ManagerBase {
public:
    int32_t GetOrder() const override { return ManagerOrder::ROOM_MANAGER; }

    /// The room is about to be saved: whoever listens brings its things into a state that can be kept.
    Event<> OnBeforeSave;
    /// The app is used again, and no other one has saved or reset anything meanwhile.
    Event<> OnSimpleUnfocusFocus;

    /// There the back key closes the app.
    virtual bool IsInMainMenu() const = 0;

    /// Whether a finger on the background leaves this room where it is.
    virtual bool IsSlideDisabled() const = 0;
    /// Whether the room can be panned up and down too.
    virtual bool IsVerticalSlideEnabled() const = 0;
    /// Whether an open menu needs the camera where it is now.
    virtual bool IsCameraHeld() const = 0;
    /// Moves the camera there at once, as far as the room's limits let it, and tells those who follow it.
    virtual void MoveCamera(float worldXTarget, float worldYTarget) = 0;
};

}  // namespace Framework::Core::Managers
