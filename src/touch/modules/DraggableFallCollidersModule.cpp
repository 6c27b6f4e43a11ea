#include "touch/modules/DraggableFallCollidersModule.h"

#include "engine/physics/PhysicsQueries.h"
#include "engine/physics/PhysicsWorld.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"

namespace Framework::Core::DraggableModules {
namespace {

/// Farther than any room is high.
constexpr float kOutside = 9999;
constexpr Vector2 kDown{0, -1}, kUp{0, 1};

PhysicsHits CastSolid(const Collider2D& collider, Vector2 direction) {
    const LayerMask layers =
        World::Get().GetSystem<PhysicsWorld>().GetMeetingLayers(collider.GetGameObject().GetLayer());
    return Physics::Cast(collider, direction, Physics::kUnlimited, layers, Triggers::Exclude);
}

float GetTop(const Collider2D& ground) { return ground.GetBounds().Max().y + ground.GetEdgeRadius(); }

}  // namespace

void DraggableFallCollidersModule::DetermineFallCollider(const std::vector<Collider2D*>& collidersToIgnore) {
    Rigidbody2D& body = *draggable.draggableRigidbody2D;
    body.SetBodyType(BodyType::Dynamic);
    Collider2D* support = draggable.supportCollider.Get();
    if (!support) return;
    for (Collider2D* collider : collidersToIgnore) Ignore(*support, *collider);

    PlacementCollider* surface = GetPlacementColliderToFallOn(*support, kDown);
    if (!surface || draggable.GetLowestPoint() <= 0) surface = MoveToLowestSurface(*support);
    if (surface && !surface->IsHoldingMe(&draggable.GetGameObject())) {
        draggable.GetTransform().SetParent(&surface->GetTransform());
        int highest = -1;
        for (const Transform* child : surface->GetTransform().GetChildren())
            if (const auto* group = child->GetComponent<SortingGroup>())
                highest = std::max(highest, group->GetSortingOrder());
        if (highest >= 0 && draggable.sortingGroup) draggable.sortingGroup->SetSortingOrder(highest);
    }
    if (body.IsAsleep()) body.SetBodyType(BodyType::Kinematic);
}

PlacementCollider* DraggableFallCollidersModule::GetPlacementColliderToFallOn(Collider2D& collider, Vector2 direction) {
    const PhysicsWorld& physics = World::Get().GetSystem<PhysicsWorld>();
    for (const PhysicsHit& hit : CastSolid(collider, direction)) {
        auto* surface = hit.collider->GetComponent<PlacementCollider>();
        if (!surface || !surface->CanHoldCollider(&collider))
            Ignore(collider, *hit.collider);
        else if (!physics.IsIgnored(collider, *hit.collider))
            return surface;
    }
    return nullptr;
}

PlacementCollider* DraggableFallCollidersModule::MoveToLowestSurface(Collider2D& support) {
    Rise(-kOutside);
    PlacementCollider* surface = GetPlacementColliderToFallOn(support, kUp);
    Rise(kOutside);
    if (!surface) return nullptr;
    for (const PhysicsHit& hit : CastSolid(support, kDown))
        if (hit.collider == surface->GetEventCollider()) {
            Rise(-hit.distance);
            return surface;
        }
    PlaceOnTopOfCollider(*surface, 0.5f);
    return surface;
}

void DraggableFallCollidersModule::PlaceOnTopOfCollider(PlacementCollider& surface, float boxSize) {
    Rise(kOutside);
    const Vector2 foot(draggable.GetTransform().GetPosition().x, draggable.GetLowestPoint());
    for (const PhysicsHit& hit : Physics::CastBox(foot, {boxSize, boxSize}, 0, kDown))
        if (hit.collider == surface.GetEventCollider()) return Rise(-hit.distance);
    Rise(-kOutside);
}

bool DraggableFallCollidersModule::HasLandedOn(const Collider2D& ground) const {
    // A fast thing may be a little below the top when it is stopped.
    return !draggable.supportCollider || draggable.GetLowestPoint() > GetTop(ground) - 0.3f;
}

void DraggableFallCollidersModule::SetYPositionOnCollider(const Collision2D& collision) {
    Collider2D& ground = *collision.collider;
    Transform& transform = draggable.GetTransform();
    const Vector3 position = transform.GetPosition();
    const float foot = draggable.supportCollider ? draggable.GetLowestPoint() : position.y;
    transform.SetPosition({position.x, GetTop(ground) + position.y - foot});
    // The surface looks at its place to tell what is in front.
    transform.SetParent(&ground.GetTransform());
}

void DraggableFallCollidersModule::Ignore(Collider2D& support, Collider2D& collider) {
    World::Get().GetSystem<PhysicsWorld>().SetIgnored(support, collider, true);
    draggable.ignoredColliders.push_back(&collider);
}

void DraggableFallCollidersModule::Rise(float height) {
    Transform& transform = draggable.GetTransform();
    transform.SetPosition(transform.GetPosition() + Vector3(0, height));
}

}  // namespace Framework::Core::DraggableModules
