#pragma once

#include <vector>

#include "engine/math/Vector.h"
#include "touch/modules/DraggableModuleBase.h"

namespace Engine {
class Collider2D;
struct Collision2D;
}  // namespace Engine

namespace Framework::Core {
class DraggableBase;
class PlacementCollider;
}  // namespace Framework::Core

namespace Framework::Core::DraggableModules {

/// Whether the middle of a foot is above the ground: only then a thing stands there and does not hang beside it.
bool StandsOver(const Collider2D& foot, const Collider2D& ground);
/// Such as the floor above: nobody means to put something there, or to throw it there.
bool IsAboveView(const Collider2D& surface);

/// Chooses where a falling thing lands, and lets it fall through everything before that.
class DraggableFallCollidersModule : public DraggableModuleBase {
public:
    using DraggableModuleBase::DraggableModuleBase;

    void DetermineFallCollider(const std::vector<Collider2D*>& collidersToIgnore);
    /// A ball that rolls against a wall has not landed on it.
    bool HasLandedOn(const Collider2D& ground) const;
    /// Stands the thing exactly on what it has hit.
    void SetYPositionOnCollider(const Collision2D& collision);

    /// The thing rests on the ground and goes where that goes. A chair that is still falling must not be pushed by what
    /// has landed on it.
    void RideOn(Collider2D& ground);
    /// Solid things are solid again.
    void StopIgnoring();

private:
    /// The first surface in that direction that takes the thing. All before it are ignored from now on.
    PlacementCollider* GetPlacementColliderToFallOn(Collider2D& collider, Vector2 direction);
    /// A ball that is let go between two boards would be held there by its middle.
    void RiseOutOfBoards(const Collider2D& support);
    /// A ball that lies on something and touches the end of a low block doesn't belong to the block.
    bool HasRolledAgainst(const Collider2D& ground) const;
    /// Puts a thing that has nothing below it onto the lowest surface there is. None where there is none at all.
    PlacementCollider* MoveToLowestSurface(Collider2D& support);
    /// Stands the thing on the surface, wherever that is below or above it.
    void PlaceOnTopOfCollider(PlacementCollider& surface, float boxSize);
    /// What stands on the thing falls with it, and must not push it.
    void TakeRidersAlong();
    static void Ignore(DraggableBase& thing, Collider2D& collider);
    void Rise(float height);
};

}  // namespace Framework::Core::DraggableModules
