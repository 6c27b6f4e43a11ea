#include "touch/modules/DraggablePlacementFallModule.h"

#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/OrderByHeight.h"
#include "engine/physics/PhysicsQueries.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/tween/TweenTrack.h"
#include "framework/extensions/ComponentExtensions.h"
#include "touch/ColliderMaterialEntity.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"
#include "touch/StandsInFront.h"
#include "touch/Zone.h"
#include "touch/modules/DraggableFallCollidersModule.h"
#include "touch/sockets/Socket.h"

namespace Framework::Core::DraggableModules {

void DraggablePlacementFallModule::TryToPlace(Vector2 position, int pointerID, int pointerIndex, bool isTap) {
    draggable.CompleteTransforms();  // on something small it would go on to that one's size, and lift its foot
    PlacementCollider* surface = RaycastForPlacementCollider(draggable.supportCollider.Get());
    BlockerHits hits = draggable.GetZonesModule().GetBlockersUnderMe(position, pointerID, pointerIndex, false, {});
    std::vector<Draggable*> below = GetSortedBlockers<Draggable>(std::move(hits.blockers));
    std::erase_if(below,
                  [&](const Draggable* other) { return other->GetTransform().IsBelow(draggable.GetTransform()); });
    if (surface && below.empty())
        PlaceOn(*surface, isTap);
    else
        Drop(below.empty() ? nullptr : below.front());
}

Rect DraggablePlacementFallModule::GetView() const {
    Rect view = CalculateMainCameraBounds();
    const RoomsOfDraggables* rooms = draggable.GetRoomManager();
    const Vector2 offset = rooms ? rooms->GetViewOffset() : Vector2();
    view.x -= offset.x;
    view.y -= offset.y;
    return view;
}

void DraggablePlacementFallModule::BringIntoView() {
    if (!Camera::GetMain() || !draggable.draggableCollider) return;
    const Rect view = GetView();
    // On a journey the view shows a landscape far beside the room, where nobody would ever find it.
    const RoomsOfDraggables* rooms = draggable.GetRoomManager();
    const Rect room = rooms ? rooms->GetRoomArea() : Rect();
    if (room.width > 0 && (view.x >= room.Max().x || view.Max().x <= room.x)) return;
    const Bounds thing = draggable.draggableCollider->GetBounds();
    auto wayInside = [](float middle, float half, float start, float length) {
        half = std::min(half, length / 2);
        return std::clamp(middle, start + half, start + length - half) - middle;
    };
    Transform& transform = draggable.GetTransform();
    const Vector3 place = transform.GetPosition();
    transform.SetX(place.x + wayInside(thing.center.x, thing.extents.x, view.x, view.width));
    // Others come down by themselves.
    if (draggable.ignoreGravity)
        transform.SetY(place.y + wayInside(thing.center.y, thing.extents.y, view.y, view.height));
}

/// On a floor further up, as on a roof.
static bool StandsAbove(const Rect& room, const Transform& thing) {
    const Vector2 place = thing.GetPosition();
    if (!thing.GetParent() || place.y < room.Max().y) return false;
    std::vector<Collider2D*> areas;
    thing.GetParent()->GetGameObject().GetComponents(areas);
    return std::ranges::any_of(areas, [=](auto* area) { return area->IsTrigger() && area->ContainsPoint(place); });
}

bool DraggablePlacementFallModule::FloatsOutOfReach() const {
    const RoomsOfDraggables* rooms = draggable.GetRoomManager();
    const Rect room = rooms ? rooms->GetRoomArea() : Rect();
    if (!FloatsFreely() || room.width <= 0 || !Camera::GetMain()) return false;
    const Vector2 place = draggable.draggableCollider->GetBounds().center;
    if (place.x < room.x || place.x > room.Max().x || place.y < room.y) return true;
    const float height = place.y - room.y - GetView().height;
    if (height <= 0) return false;
    const LayerMask layers =
        World::Get().GetSystem<PhysicsWorld>().GetMeetingLayers(draggable.GetGameObject().GetLayer());
    return std::ranges::none_of(Physics::CastRay(place, {0, -1}, height, layers), [](const PhysicsHit& hit) {
        return hit.collider->GetComponent<PlacementCollider>() != nullptr;
    });
}

bool DraggablePlacementFallModule::FloatsFreely() const {
    return draggable.ignoreGravity && !draggable.GetTransform().GetParent() && draggable.draggableCollider;
}

bool DraggablePlacementFallModule::BringBack(bool isFalling) {
    const RoomsOfDraggables* rooms = draggable.GetRoomManager();
    const Rect room = rooms ? rooms->GetRoomArea() : Rect();
    if (room.width <= 0) return false;
    const Bounds thing = draggable.draggableCollider->GetBounds();
    // What is in view can be taken, also on a roof. There things wait for a child that has gone down.
    const bool isInView = Camera::GetMain() && GetView().Contains(thing.center);
    Transform& transform = draggable.GetTransform();
    const bool isWithinReach =
        FloatsFreely() ? !FloatsOutOfReach() : room.Contains(thing.center) || StandsAbove(room, transform);
    if (!isFalling && (isInView || isWithinReach)) return false;
    const float half = std::min(thing.extents.x, room.width / 2);
    // A room may be higher than the view, which a cable car takes up there.
    const float height = Camera::GetMain() ? std::min(room.height, GetView().height) : room.height;
    const Vector2 middle(std::clamp(thing.center.x, room.x + half, room.Max().x - half), room.y + height / 2);
    transform.SetPosition(transform.GetPosition() + Vector3(middle - Vector2(thing.center)));
    if (Rigidbody2D* body = draggable.draggableRigidbody2D.Get()) {
        body->SetVelocity({});
        body->WakeUp();  // where it has lain asleep there was something below it
    }
    return true;
}

void DraggablePlacementFallModule::StepOutFromBehindButtons() {
    if (!draggable.draggableCollider) return;
    const Bounds thing = draggable.draggableCollider->GetBounds();
    if (const Collider2D* button = FindButtonBefore(thing.center)) StepOutFrom(thing, button->GetBounds());
}

const Collider2D* DraggablePlacementFallModule::FindButtonBefore(Vector2 middle) const {
    std::vector<IBlocker*> found = PointCastForBlockers(middle, DraggableZonesModule::GetTouchedLayers()).blockers;
    if (std::ranges::find(found, &draggable) == found.end()) found.push_back(&draggable);
    for (IInput* touched : GetSortedBlockers<IInput>(std::move(found))) {
        if (touched == &draggable) return nullptr;
        if (dynamic_cast<Draggable*>(touched)) continue;  // can be carried away
        return dynamic_cast<IBlocker&>(*touched).GetCollider();
    }
    return nullptr;
}

void DraggablePlacementFallModule::StepOutFrom(const Bounds& thing, const Bounds& button) {
    // As far as what it stands on goes, and the room.
    const Transform* parent = draggable.GetTransform().GetParent();
    const Collider2D* ground = parent ? parent->GetComponent<Collider2D>() : nullptr;
    constexpr float kFar = 1e5f;  // weightless things need no ground
    float first = ground ? ground->GetBounds().Min().x : -kFar, last = ground ? ground->GetBounds().Max().x : kFar;
    const RoomsOfDraggables* rooms = draggable.GetRoomManager();
    if (const Rect room = rooms ? rooms->GetRoomArea() : Rect(); room.width > 0) {
        first = std::max(first, room.x + thing.extents.x);
        last = std::min(last, room.Max().x - thing.extents.x);
    }
    const float foot = draggable.supportCollider ? draggable.supportCollider->GetBounds().center.x : thing.center.x;
    const float left = button.Min().x - thing.Max().x, right = button.Max().x - thing.Min().x;
    std::vector<float> ways = {left, right};
    if (-left > right) std::swap(ways[0], ways[1]);
    std::erase_if(ways, [&](float way) { return foot + way < first || foot + way > last; });
    if (ways.empty()) return;
    // Behind the next button it would be as lost as here.
    const auto visible =
        std::ranges::find_if(ways, [&](float way) { return !FindButtonBefore(thing.center + Vector3(way, 0)); });
    const float way = visible == ways.end() ? ways[0] : *visible;
    StopStep();
    // Bit by bit from wherever it is: what it stands on may be carried away meanwhile, and takes it along.
    const auto slide = [done = 0.f](Transform& thing, float x) mutable {
        thing.SetX(thing.GetPosition().x + x - std::exchange(done, x));
    };
    _step = TweenNumber(draggable.GetTransform(), 0, way, 0.25f, slide);
}

Vector2 DraggablePlacementFallModule::GetThrow() const {
    const Vector2 flick = draggable.smoothedDelta;
    Vector2 force = flick * std::min(flick.Length() * 250, 500.f);
    const Rigidbody2D& body = *draggable.draggableRigidbody2D;
    const float gravity = -World::Get().GetSystem<PhysicsWorld>().gravity.y * body.GetGravityScale();
    const RoomsOfDraggables* rooms = draggable.GetRoomManager();
    if (!rooms || !rooms->IsSlideDisabled() || !Camera::GetMain() || !draggable.draggableCollider || gravity <= 0)
        return force;
    const Rect view = GetView();
    const Bounds thing = draggable.draggableCollider->GetBounds();
    // It flies no longer than until it has fallen to the lower edge.
    const float forceToSpeed = Clock::kFixedStep / body.GetMass(), rise = force.y * forceToSpeed;
    const float height = std::max(0.f, thing.Min().y - view.y);
    const float seconds = (rise + std::sqrt(rise * rise + 2 * gravity * height)) / gravity;
    const float left = std::min(0.f, view.x - thing.Min().x), right = std::max(0.f, view.Max().x - thing.Max().x);
    force.x = std::clamp(force.x, left / seconds / forceToSpeed, right / seconds / forceToSpeed);
    return force;
}

void DraggablePlacementFallModule::Drop(Draggable* below) {
    Rigidbody2D& body = *draggable.draggableRigidbody2D;
    body.SetBodyType(BodyType::Dynamic);
    body.SetVelocity({});
    if (draggable.smoothedDelta.Length() > 0.2f && draggable.smoothedDelta.y > 0) {
        body.AddForce(GetThrow());
        draggable.smoothedDelta = {};
    }
    draggable.OnDroppedInAir(&draggable);
    if (!below)
        draggable.BeginFall();
    else if (const Zone* zone = below->GetComponent<Zone>())
        draggable.BeginFall(draggable.GetCollidersToIgnore(zone, 10, "L_FLOOR"));
    else if (below->draggableCollider)
        draggable.BeginFall({below->draggableCollider.Get()});
}

void DraggablePlacementFallModule::PlaceOn(PlacementCollider& surface, bool isTap) {
    Rigidbody2D& body = *draggable.draggableRigidbody2D;
    body.SetBodyType(BodyType::Kinematic);
    body.SetVelocity({});
    draggable.GetTransform().SetParent(&surface.GetTransform());
    // A tilted thing may have touched its area with a corner only: upright again, it would stand below or above.
    const float y = draggable.GetTransform().GetPosition().y, foot = y + draggable.supportCollider->GetOffset().y;
    float top = -std::numeric_limits<float>::max();
    std::vector<Collider2D*> areas;
    surface.GetGameObject().GetComponents(areas);
    for (const Collider2D* area : areas) {
        if (!area->IsTrigger()) continue;
        const Bounds bounds = area->GetBounds();
        if (foot < bounds.Min().y) draggable.GetTransform().SetY(y + bounds.Min().y - foot);
        top = std::max(top, bounds.Max().y);
    }
    const bool isTilted = std::abs(draggable.GetTransform().GetRight().y) > 0.01f;
    if (isTilted && foot > top) draggable.GetTransform().SetY(y + top - foot);
    surface.UpdateOrder(draggable);
    if (auto* material = surface.GetComponent<ColliderMaterialEntity>())
        material->TriggerPlaced(draggable.GetTransform(), &draggable, 0.3f);
    if (!isTap) draggable.PlayDropSound(&surface.GetTransform(), 0.2f);
    StepOutFromBehindButtons();
    draggable.OnPlacedOnGround(&surface);
}

/// Furniture is drawn in front of all that stands above its own point, also where its area begins a little higher.
static bool IsBehind(const Collider2D& foot, const Collider2D& front) {
    const auto* furniture = front.GetComponentInParent<OrderByHeight>();
    const float start = front.GetBounds().Min().y;
    return foot.GetBounds().Min().y > (furniture ? std::min(start, furniture->GetTransform().GetPosition().y) : start);
}

PlacementCollider* DraggablePlacementFallModule::RaycastForPlacementCollider(const Collider2D* collider) const {
    if (!collider) return nullptr;
    const LayerMask layers =
        World::Get().GetSystem<PhysicsWorld>().GetMeetingLayers(collider->GetGameObject().GetLayer());
    const PhysicsHits hits = Physics::Cast(*collider, {}, 0, layers);
    for (const PhysicsHit& hit : hits)
        if (hit.collider->GetComponent<StandsInFront>() && IsBehind(*collider, *hit.collider)) return nullptr;
    for (const PhysicsHit& hit : hits) {
        if (!hit.collider->IsTrigger() || IsAboveView(*hit.collider)) continue;
        auto* surface = hit.collider->GetComponent<PlacementCollider>();
        if (surface && surface->CanHoldCollider(collider) && StandsOver(*collider, *hit.collider)) return surface;
    }
    return nullptr;
}

void DraggablePlacementFallModule::SetInitialPlacement() {
    Rigidbody2D* body = draggable.draggableRigidbody2D.Get();
    if (!body) return;
    if (draggable.GetComponentInParent<Sockets::Socket>(Include::Inactive)) {
        body->SetBodyType(BodyType::Kinematic);
    } else if (FloatsFreely()) {
        BringBack(false);  // it may have been lost on a journey
    } else if (!draggable.GetTransform().GetParent() && !draggable.ignoreGravity) {
        body->SetBodyType(BodyType::Dynamic);
        body->SetSimulated(true);
        draggable.BeginFall();
    } else if (body->GetBodyType() == BodyType::Dynamic && draggable.kinematicWhenDown) {
        draggable.BeginFall();  // the room was left in the middle of its fall
    }
}

}  // namespace Framework::Core::DraggableModules
