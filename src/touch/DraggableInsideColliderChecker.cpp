#include "touch/DraggableInsideColliderChecker.h"

#include "engine/physics/EdgeCollider2D.h"
#include "framework/core/Debug.h"
#include "touch/Draggable.h"

namespace Framework::Core {

void DraggableInsideColliderChecker::OnStart() {
    draggable = GetComponent<Draggable>();
    if (!draggable) return Debug::LogWarning(GetType().fullName + " Requires a draggable to work! ", this);
    draggable->OnPlacedOnGround.Add(this, &DraggableInsideColliderChecker::OnPlaced);
    draggable->onPointerMoved.Add(this, &DraggableInsideColliderChecker::OnMoved);
    draggable->OnFellDown.Add(this, &DraggableInsideColliderChecker::OnFell);
}

void DraggableInsideColliderChecker::OnFell(const Collision2D& collision, DraggableBase*) {
    _currentPlacementCollider =
        collision.gameObject ? collision.gameObject->GetComponent<PlacementCollider>() : nullptr;
}

bool DraggableInsideColliderChecker::CheckIfInsideOrOnCollider() {
    if (colliderType == ColliderType::EdgeCollider) return IsOnEdgeCollider();
    const Bounds bounds = GetBounds();
    const Vector3 low = bounds.Min(), high = bounds.Max();
    for (const Vector2 corner : {Vector2(low.x, high.y), Vector2(high), Vector2(low), Vector2(high.x, low.y)})
        if (!IsPointInsidePolyCollider(corner)) return false;
    return true;
}

Bounds DraggableInsideColliderChecker::GetBounds() const {
    if (colliderToTest) return colliderToTest->GetBounds();
    return draggable && draggable->draggableCollider ? draggable->draggableCollider->GetBounds() : Bounds();
}

bool DraggableInsideColliderChecker::IsPointInsidePolyCollider(Vector2 point) {
    const Collider2D* surface = _currentPlacementCollider ? _currentPlacementCollider->GetEventCollider() : nullptr;
    return surface && surface->ContainsPoint(point);
}

bool DraggableInsideColliderChecker::IsOnEdgeCollider() const {
    const Transform* parent = GetTransform().GetParent();
    return parent && parent->GetComponentInParent<EdgeCollider2D>(Include::Inactive);
}

}  // namespace Framework::Core
