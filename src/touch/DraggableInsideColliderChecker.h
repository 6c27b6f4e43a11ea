#pragma once

#include "engine/physics/BoxCollider2D.h"
#include "touch/DraggableBase.h"
#include "touch/PlacementCollider.h"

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

}  // namespace Framework::Core
