#include "framework/extensions/Physics2DExtensions.h"

#include "engine/physics/BoxCollider2D.h"

namespace Framework::Extensions {

bool BoundsIsEncapsulated(const Bounds& encapsulator, const Bounds& encapsulating) {
    const Vector3 low = encapsulator.Min(), high = encapsulator.Max();
    const Vector3 innerLow = encapsulating.Min(), innerHigh = encapsulating.Max();
    return innerLow.x >= low.x && innerLow.y >= low.y && innerHigh.x <= high.x && innerHigh.y <= high.y;
}

bool IsInsideCollider(const Collider2D& a, const Collider2D& b) {
    if (!BoundsIsEncapsulated(b.GetBounds(), a.GetBounds())) return false;
    if (Cast<BoxCollider2D>(&b)) return true;
    const ShapeDistance nearest = a.GetDistance(b);
    if (nearest.distance >= 0) return false;
    // A step beyond each border, along the shortest way apart. Where A lies inside, the one at B's border is outside of
    // both; where it stands out, A still covers it.
    constexpr float kStep = 0.004f;
    const Vector2 beyondB = nearest.pointB - nearest.normal * kStep;
    const Vector2 beyondA = nearest.pointA + nearest.normal * kStep;
    const bool doesACover = a.ContainsPoint(beyondB), doesBCover = b.ContainsPoint(beyondA);
    return doesACover != doesBCover || (doesACover && b.ContainsPoint(beyondB));
}

bool IsColliderAInsideColliders(const Collider2D& a, const std::vector<Collider2D*>& colliders) {
    return std::any_of(colliders.begin(), colliders.end(), [&](const Collider2D* collider) {
        return collider->IsActiveAndEnabled() && IsInsideCollider(a, *collider);
    });
}

bool AreCollidersAInsideCollidersB(const std::vector<Collider2D*>& collidersA,
                                   const std::vector<Collider2D*>& collidersB) {
    return std::all_of(collidersA.begin(), collidersA.end(), [&](const Collider2D* collider) {
        return !collider->IsActiveAndEnabled() || IsColliderAInsideColliders(*collider, collidersB);
    });
}

}  // namespace Framework::Extensions
