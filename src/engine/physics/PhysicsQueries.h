#pragma once

#include <cstddef>
#include <limits>

#include "engine/physics/Layers.h"
#include "engine/physics/Shape.h"

namespace Engine {

class Collider2D;
class Rigidbody2D;

/// One collider that a query found.
struct PhysicsHit {
    Collider2D* collider = nullptr;
    Rigidbody2D* body = nullptr;  // the one that it belongs to, or none
    float distance = 0;           // that the probe moved; 0 when they overlapped before
    Vector2 point, normal;        // on the collider; only casts fill them in
};

/// What a query found: nearest first, and of equally near ones the front-most first. At most 64.
class PhysicsHits {
public:
    static constexpr int kMost = 64;

    const PhysicsHit* begin() const { return reinterpret_cast<const PhysicsHit*>(_hits); }
    const PhysicsHit* end() const { return begin() + _count; }
    size_t size() const { return _count; }
    bool empty() const { return _count == 0; }
    const PhysicsHit& operator[](size_t index) const { return begin()[index]; }
    explicit operator bool() const { return _count > 0; }

private:
    friend class PhysicsProbe;
    alignas(PhysicsHit) std::byte _hits[kMost * sizeof(PhysicsHit)];  // most stay unused, and cost nothing
    size_t _count = 0;
};

/// Whether a query also sees triggers.
enum class Triggers { Include, Exclude };

/// Asks what is where, as everything stands at this moment: a position set a line above counts. Colliders that are
/// switched off and bodies that are not simulated are not found, but may be the probe.
namespace Physics {

inline constexpr float kUnlimited = std::numeric_limits<float>::infinity();

PhysicsHits FindAtPoint(Vector2 point, LayerMask layers = LayerMask::Usual(), Triggers triggers = Triggers::Include);
PhysicsHits FindInCircle(Vector2 center, float radius, LayerMask layers = LayerMask::Usual(),
                         Triggers triggers = Triggers::Include);
PhysicsHits FindInBox(Vector2 center, Vector2 size, float degrees = 0, LayerMask layers = LayerMask::Usual(),
                      Triggers triggers = Triggers::Include);
/// What the collider covers where it stands, without the colliders of its own body.
PhysicsHits FindUnder(const Collider2D& collider, LayerMask layers = LayerMask::Usual(),
                      Triggers triggers = Triggers::Include);

// Everything in the way of something that moves. Without a direction, or with distance 0, they find what it overlaps.

/// Never finds its own body; colliders that it passes through count.
PhysicsHits Cast(const Collider2D& collider, Vector2 direction, float distance = kUnlimited,
                 LayerMask layers = LayerMask::Usual(), Triggers triggers = Triggers::Include);
PhysicsHits CastBox(Vector2 center, Vector2 size, float degrees, Vector2 direction, float distance = kUnlimited,
                    LayerMask layers = LayerMask::Usual(), Triggers triggers = Triggers::Include);
/// Also finds what it starts in.
PhysicsHits CastRay(Vector2 origin, Vector2 direction, float distance = kUnlimited,
                    LayerMask layers = LayerMask::Usual(), Triggers triggers = Triggers::Include);

}  // namespace Physics

}  // namespace Engine
