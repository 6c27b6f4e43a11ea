#include "touch/modules/DraggableFallCollidersModule.h"

#include "engine/graphics/Camera.h"
#include "engine/physics/PhysicsQueries.h"
#include "engine/physics/PhysicsWorld.h"
#include "framework/extensions/ComponentExtensions.h"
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

bool IsWall(const Collider2D& collider) { return collider.GetBounds().extents.x < 0.01f; }

float GetTop(const Collider2D& ground) { return ground.GetBounds().Max().y + ground.GetEdgeRadius(); }

}  // namespace

bool StandsOver(const Collider2D& foot, const Collider2D& ground) {
    const float middle = foot.GetBounds().center.x;
    return middle >= ground.GetBounds().Min().x && middle <= ground.GetBounds().Max().x;
}

bool IsAboveView(const Collider2D& surface) {
    return Camera::GetMain() && surface.GetBounds().Min().y >= CalculateMainCameraBounds().Max().y;
}

void DraggableFallCollidersModule::DetermineFallCollider(const std::vector<Collider2D*>& collidersToIgnore) {
    Rigidbody2D& body = *draggable.draggableRigidbody2D;
    body.SetBodyType(BodyType::Dynamic);
    Collider2D* support = draggable.supportCollider.Get();
    if (!support) return;
    StopIgnoring();  // of a fall that a finger has ended
    TakeRidersAlong();
    for (Collider2D* collider : collidersToIgnore) Ignore(draggable, *collider);

    RiseOutOfBoards(*support);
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

void DraggableFallCollidersModule::RiseOutOfBoards(const Collider2D& support) {
    const float foot = draggable.GetLowestPoint();
    float top = foot;
    std::vector<Collider2D*> own;
    draggable.GetGameObject().GetComponents(own);
    for (const Collider2D* round : own) {
        if (round->IsTrigger() || round == &support) continue;
        for (const PhysicsHit& hit : CastSolid(*round, {})) {
            const bool isBoard = hit.collider->GetBounds().extents.y < 0.01f;
            const auto* surface = hit.collider->GetComponent<PlacementCollider>();
            if (isBoard && surface && surface->CanHoldCollider(&support) && StandsOver(support, *hit.collider))
                top = std::max(top, GetTop(*hit.collider));
        }
    }
    Rise(top - foot);
}

PlacementCollider* DraggableFallCollidersModule::GetPlacementColliderToFallOn(Collider2D& collider, Vector2 direction) {
    const PhysicsWorld& physics = World::Get().GetSystem<PhysicsWorld>();
    for (const PhysicsHit& hit : CastSolid(collider, direction)) {
        // Walls stay walls.
        if (IsWall(*hit.collider)) continue;
        // What stands on the thing is no place to stand on, and at the end of a board it would hang in the air.
        auto* surface = hit.collider->GetComponent<PlacementCollider>();
        if (!surface || !surface->CanHoldCollider(&collider) || !StandsOver(collider, *hit.collider) ||
            surface->GetTransform().IsBelow(draggable.GetTransform()))
            Ignore(draggable, *hit.collider);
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
        if (hit.collider->GetComponent<PlacementCollider>() == surface) {
            Rise(-hit.distance);
            return surface;
        }
    PlaceOnTopOfCollider(*surface, 0.5f);
    return surface;
}

void DraggableFallCollidersModule::PlaceOnTopOfCollider(PlacementCollider& surface, float boxSize) {
    Rise(kOutside);
    const Vector2 foot(draggable.GetTransform().GetPosition().x, draggable.GetLowestPoint());
    // On what carries it, not on the area where things are set down: that of a floor is as high as a child.
    for (const PhysicsHit& hit : Physics::CastBox(foot, {boxSize, boxSize}, 0, kDown, Physics::kUnlimited,
                                                  LayerMask::Usual(), Triggers::Exclude))
        if (hit.collider->GetComponent<PlacementCollider>() == &surface) return Rise(-hit.distance);
    Rise(-kOutside);
}

bool DraggableFallCollidersModule::HasLandedOn(const Collider2D& ground) const {
    if (IsWall(ground) || IsAboveView(ground) || HasRolledAgainst(ground)) return false;
    // A fast thing may be a little below the top when it is stopped.
    return !draggable.supportCollider || draggable.GetLowestPoint() > GetTop(ground) - 0.3f;
}

bool DraggableFallCollidersModule::HasRolledAgainst(const Collider2D& ground) const {
    const Collider2D* foot = draggable.supportCollider.Get();
    const Transform* parent = draggable.GetTransform().GetParent();
    if (draggable.kinematicWhenDown || !foot || !parent || StandsOver(*foot, ground)) return false;
    std::vector<Collider2D*> floors;
    parent->GetGameObject().GetComponents(floors);
    return std::ranges::any_of(floors, [&](const Collider2D* floor) {
        return floor != &ground && !floor->IsTrigger() && StandsOver(*foot, *floor) &&
               std::abs(draggable.GetLowestPoint() - GetTop(*floor)) < 0.05f;
    });
}

void DraggableFallCollidersModule::SetYPositionOnCollider(const Collision2D& collision) {
    Collider2D& ground = *collision.collider;
    Transform& transform = draggable.GetTransform();
    const Vector3 position = transform.GetPosition();
    const float foot = draggable.supportCollider ? draggable.GetLowestPoint() : position.y;
    // It may have drifted to the end of a board, from where only a ball rolls down. Floors go on a little beyond the
    // room, but their areas don't.
    auto* surface = ground.GetComponent<PlacementCollider>();
    const Collider2D& place = surface ? *surface->GetEventCollider() : ground;
    float x = position.x;
    if (draggable.kinematicWhenDown || place.IsTrigger()) {
        const Bounds area = place.GetBounds();
        const float middle = draggable.supportCollider ? draggable.supportCollider->GetBounds().center.x : x;
        x += std::clamp(middle, area.Min().x, area.Max().x) - middle;
    }
    // At the end of a board a ball finds its own height: lifted, it would come down on it for ever.
    const bool rollsOverEnd =
        !draggable.kinematicWhenDown && draggable.supportCollider && !StandsOver(*draggable.supportCollider, ground);
    transform.SetPosition({x, rollsOverEnd ? position.y : GetTop(ground) + position.y - foot});
    // The surface looks at its place to tell what is in front.
    transform.SetParent(&ground.GetTransform());
}

void DraggableFallCollidersModule::RideOn(Collider2D& ground) {
    if (ground.GetComponentInParent<Draggable>()) Ignore(draggable, ground);
}

void DraggableFallCollidersModule::TakeRidersAlong() {
    std::vector<Collider2D*> own = draggable.GetGameObject().GetComponentsInChildren<Collider2D>();
    std::erase_if(own, [&](const Collider2D* collider) {
        return collider->IsTrigger() || collider->GetBody() != draggable.draggableRigidbody2D.Get();
    });
    for (Draggable* rider : draggable.GetGameObject().GetComponentsInChildren<Draggable>())
        for (Collider2D* collider : own)
            if (rider != &draggable) Ignore(*rider, *collider);
}

void DraggableFallCollidersModule::Ignore(DraggableBase& thing, Collider2D& collider) {
    PhysicsWorld& physics = World::Get().GetSystem<PhysicsWorld>();
    if (!thing.supportCollider || physics.IsIgnored(*thing.supportCollider, collider)) return;
    physics.SetIgnored(*thing.supportCollider, collider, true);
    thing.ignoredColliders.push_back(&collider);
}

void DraggableFallCollidersModule::StopIgnoring() {
    for (const Ref<Collider2D>& collider : Live(std::exchange(draggable.ignoredColliders, {})))
        if (draggable.supportCollider)
            World::Get().GetSystem<PhysicsWorld>().SetIgnored(*draggable.supportCollider, *collider, false);
}

void DraggableFallCollidersModule::Rise(float height) {
    Transform& transform = draggable.GetTransform();
    transform.SetPosition(transform.GetPosition() + Vector3(0, height));
}

}  // namespace Framework::Core::DraggableModules
