#pragma once

#include "engine/physics/BoxCollider2D.h"
#include "touch/Draggable.h"

namespace Framework::Core {

/// Tells whether the carried thing beside it lies completely on the surface that it was put on.
class DraggableInsideColliderChecker : public Behaviour {
public:
    /// Whether the surface is an area or a line.
    enum class ColliderType { PolygonCollider, EdgeCollider };

    ColliderType colliderType = ColliderType::PolygonCollider;
    /// Stands for the thing's touch area.
    Ref<BoxCollider2D> colliderToTest;

    bool CheckIfInsideOrOnCollider();
    bool IsOnPlacementCollider() const { return bool(_currentPlacementCollider); }

    void OnStart() override;
    void OnDestroy() override;

protected:
    Ref<Draggable> draggable;

private:
    bool IsPointInsidePolyCollider(Vector2 point);
    bool IsOnEdgeCollider() const;
    Bounds GetBounds() const;

    void OnPlaced(PlacementCollider* surface) { _currentPlacementCollider = surface; }
    void OnMoved(DragInputData) { _currentPlacementCollider = nullptr; }
    void OnFell(const Collision2D& collision, DraggableBase*);

    SAVED Ref<PlacementCollider> _currentPlacementCollider;
};

/// Tells when the thing is tapped while it lies completely on its surface, and when it is moved.
class DraggablePointerTapOnColliderEventHandler : public DraggableInsideColliderChecker {
public:
    Event<> OnTapped, OnLeftCollider;
    FrameworkEvent Tapped, LeftCollider;
    /// The tested shape is there only from a tap to the next move.
    bool toggleColliderToTest = true;

    void OnStart() override;
    void OnDestroy() override;

private:
    void Draggable_OnPointerTap(UpInputData);
    void Draggable_OnPointerMoved(DragInputData);
    void ToggleColliderToTest(bool active);
};

}  // namespace Framework::Core
