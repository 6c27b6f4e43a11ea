#pragma once

#include "engine/math/Rect.h"
#include "engine/tween/Tween.h"
#include "touch/modules/DraggableModuleBase.h"

namespace Engine {
struct Bounds;
}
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
    /// For a thing that a hard throw has carried out of the room, or that found nothing to land on: it is in the air
    /// above the floor again. False where it lies as it should.
    bool BringBack(bool isFalling);
    /// For a kite that was let go where the view only comes on a journey: beside the room, or high above it. A floor up
    /// there can be reached.
    bool FloatsOutOfReach() const;
    /// A touch on what lies behind a button would go to the button: the thing slides out from there.
    void StepOutFromBehindButtons();
    /// A finger or a socket takes it meanwhile.
    void StopStep() { _step.Kill(); }
    /// Before the room is saved.
    void EndStep() { _step.Kill(KillMode::Complete); }
    void TryToPlace(Vector2 position, int pointerID, int pointerIndex, bool isTap);
    /// The surface that the collider is over and that takes it, or none.
    PlacementCollider* RaycastForPlacementCollider(const Collider2D* collider) const;
    /// For a thing that has just come into the room: it rests in its socket, or falls when nothing holds it.
    void SetInitialPlacement();

private:
    bool FloatsFreely() const;
    /// What the child sees of the room when no menu covers it.
    Rect GetView() const;
    /// The button that a finger would touch in place of the thing, if that had its middle there.
    const Collider2D* FindButtonBefore(Vector2 middle) const;
    void StepOutFrom(const Bounds& thing, const Bounds& button);
    void PlaceOn(PlacementCollider& surface, bool isTap);
    void Drop(Draggable* below);
    /// As hard as the finger has flung it. Where nothing pans, as on a roof, it comes down within the view.
    Vector2 GetThrow() const;

    Tween _step;  // out from behind a button
};

}  // namespace Framework::Core::DraggableModules
