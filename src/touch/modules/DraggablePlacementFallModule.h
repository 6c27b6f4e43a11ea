#pragma once

#include "touch/modules/DraggableModuleBase.h"

namespace Framework::Core {
class PlacementCollider;
}

namespace Framework::Core::DraggableModules {

/// Decides what becomes of a thing that was let go: it is set down on the surface under it, or falls.
class DraggablePlacementFallModule : public DraggableModuleBase {
public:
    using DraggableModuleBase::DraggableModuleBase;

    /// What lies outside the picture could not be taken again.
    void BringIntoView();
    void TryToPlace(Vector2 position, int pointerID, int pointerIndex, bool isTap);
    /// The surface that the collider is over and that takes it, or none.
    PlacementCollider* RaycastForPlacementCollider(const Collider2D* collider) const;
    /// For a thing that has just come into the room: it rests in its socket, or falls when nothing holds it.
    void SetInitialPlacement();

private:
    void PlaceOn(PlacementCollider& surface, bool isTap);
    void Drop(Draggable* below);
};

}  // namespace Framework::Core::DraggableModules
