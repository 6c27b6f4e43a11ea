#pragma once

#include "touch/DraggableInsideColliderChecker.h"

namespace Framework::Core {

/// Tells when the thing is tapped while it lies completely on its surface, and when it is moved.
class DraggablePointerTapOnColliderEventHandler : public DraggableInsideColliderChecker {
public:
    Event<> OnTapped, OnLeftCollider;
    FrameworkEvent Tapped, LeftCollider;
    /// The tested shape is there only from a tap to the next move.
    bool toggleColliderToTest = true;

    void OnStart() override;

private:
    void Draggable_OnPointerTap(UpInputData);
    void Draggable_OnPointerMoved(DragInputData);
    void ToggleColliderToTest(bool active);
};

}  // namespace Framework::Core
