#pragma once

#include "engine/math/Quaternion.h"
#include "engine/math/Vector.h"

namespace Engine {

/// Moves points from one space into another, such as from an object's own space into the world: three axes, as long as
/// the scale, and an origin. `parent * child` applies the child's first.
///
/// There is no general inversion: flat objects (z scale 0) are ordinary here, and only the single placements still know
/// which axis lost its length. The way back is the product of their inverses in reverse order:
/// `worldToLocal = AffineTransform::Inverse(position, rotation, scale) * parent.worldToLocal`.
struct AffineTransform {
    Vector3 xAxis{1, 0, 0}, yAxis{0, 1, 0}, zAxis{0, 0, 1}, origin;

    /// Scales, then rotates, then moves.
    static constexpr AffineTransform Compose(Vector3 position, Quaternion rotation, Vector3 scale) {
        return {rotation * Vector3(scale.x, 0, 0), rotation * Vector3(0, scale.y, 0), rotation * Vector3(0, 0, scale.z),
                position};
    }

    /// Undoes Compose. A scale of 0 counts as 1.
    static constexpr AffineTransform Inverse(Vector3 position, Quaternion rotation, Vector3 scale) {
        const Vector3 x = rotation * Vector3(1, 0, 0) / (scale.x == 0 ? 1 : scale.x);
        const Vector3 y = rotation * Vector3(0, 1, 0) / (scale.y == 0 ? 1 : scale.y);
        const Vector3 z = rotation * Vector3(0, 0, 1) / (scale.z == 0 ? 1 : scale.z);
        return {{x.x, y.x, z.x},
                {x.y, y.y, z.y},
                {x.z, y.z, z.z},
                {-Dot(x, position), -Dot(y, position), -Dot(z, position)}};
    }

    constexpr Vector3 Direction(Vector3 v) const { return xAxis * v.x + yAxis * v.y + zAxis * v.z; }
    constexpr Vector3 Point(Vector3 v) const { return Direction(v) + origin; }

    constexpr AffineTransform operator*(const AffineTransform& child) const {
        return {Direction(child.xAxis), Direction(child.yAxis), Direction(child.zAxis), Point(child.origin)};
    }
    constexpr bool operator==(const AffineTransform&) const = default;
};

}  // namespace Engine
