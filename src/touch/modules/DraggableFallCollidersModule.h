#pragma once

#include "engine/physics/PhysicsQueries.h"
#include "touch/modules/DraggableModuleBase.h"

namespace Framework::Core {
class PlacementCollider;
}

namespace Framework::Core::DraggableModules {

/// Chooses where a falling thing lands, and lets it fall through everything before that.
class DraggableFallCollidersModule : public DraggableModuleBase {
public:
    using DraggableModuleBase::DraggableModuleBase;

    void DetermineFallCollider(const std::vector<Collider2D*>& collidersToIgnore);
    /// Stands the thing on the surface below or above it, looking with a box of that size.
    void PlaceOnTopOfCollider(PlacementCollider& surface, float boxSize);
    /// Stands the thing exactly on what it has hit.
    void SetYPositionOnCollider(const Collision2D& collision);

private:
    PlacementCollider* GetPlacementColliderToFallOn(Collider2D& collider, Vector2 direction);
    /// For a thing without a surface below it, or below the room: puts it on the lowest one there is.
    PlacementCollider* RescueToLowestSurface(Collider2D& support);
    void Ignore(Collider2D& collider);
    void Move(float up);
};

}  // namespace Framework::Core::DraggableModules
