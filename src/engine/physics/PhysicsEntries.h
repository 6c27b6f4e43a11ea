#pragma once

#include <vector>

#include "engine/core/Transform.h"
#include "engine/math/Rect.h"
#include "engine/physics/Shape.h"

class b2Body;
class b2Fixture;

namespace Engine {

class Collider2D;
class GameObject;
class PhysicsWorld;
class Rigidbody2D;
struct BodyEntry;
struct ColliderOverlap;
struct Meeting;

/// What lies farther out takes no part: single precision can't tell neighbours apart there, and a place that is no
/// number, from some division by zero, is nowhere at all.
inline bool IsInReach(Vector2 place) {
    constexpr float kFarthest = 1e6f;
    return std::abs(place.x) < kFarthest && std::abs(place.y) < kFarthest;
}

/// What the physical world keeps about a collider that takes part in it.
struct ColliderEntry final : TransformWatcher {
    ColliderEntry(PhysicsWorld& world, Collider2D& collider);

    PhysicsWorld& world;
    Collider2D& collider;
    BodyEntry* body = nullptr;  // none: it is a part of the room
    int layer = 0;

    int32_t leaf = -1;  // its place in the search tree, while queries find it
    bool isTriggerLeaf = false;
    Rect area;  // what it covered when it got there

    /// Its place, shape or kind changed: the search tree has to follow before the next query.
    bool isMoved = false;
    /// All that happened is that a step moved its body, so that it still sits on it as before.
    bool isCarried = false;
    /// The search tree has followed, but the overlaps with triggers have not, and maybe not the solid parts.
    bool isChanged = false;
    bool isSolidStale = false;

    std::vector<b2Fixture*> fixtures;  // its solid parts
    Shape solid;                       // the shape that these were made from, relative to the body
    float friction = 0, bounciness = 0;

    std::vector<ColliderOverlap*> overlaps;

    void OnPlaceChanged() override;
};

/// What the physical world keeps about a body on an active object.
struct BodyEntry final : TransformWatcher {
    BodyEntry(PhysicsWorld& world, Rigidbody2D& body);

    PhysicsWorld& world;
    Rigidbody2D& body;
    b2Body* native = nullptr;  // while it is simulated
    std::vector<ColliderEntry*> colliders;
    std::vector<Meeting*> meetings;

    bool isChanged = false;
    bool needsMass = true;

    /// The object's place when it was last read or written here: whatever differs now was moved by code.
    Vector2 position;
    Quaternion rotation;
    float angle = 0;  // of the body, in radians
    Quaternion tilt;  // what of the object's rotation is not about z
    /// The body's own place before and after the last step; the object may be shown somewhere between.
    Vector2 stepFrom, stepTo;
    float angleFrom = 0, angleTo = 0;

    /// Whether code moved the object since.
    bool HasMoved() const;
    void ReadPlace();
    void OnPlaceChanged() override;
};

}  // namespace Engine
