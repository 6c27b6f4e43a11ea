#pragma once

#include "engine/math/Vector.h"

namespace Engine {

/// A rotation in space. Angles are degrees; a positive turn about z runs counter-clockwise on the screen.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;

    constexpr Quaternion() = default;
    constexpr Quaternion(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}

    /// Turns about z first, then about x, then about y.
    static Quaternion FromEuler(Vector3 degrees);
    static Quaternion AboutZ(float degrees);
    static Quaternion AngleAxis(float degrees, Vector3 axis);
    /// The shortest turn of one direction onto another; onto its exact opposite it is half a turn about z.
    static Quaternion FromTo(Vector3 from, Vector3 to);

    /// The angles that FromEuler takes, each 0 <= a < 360.
    Vector3 Euler() const;

    /// `a * b` turns by b first, then by a.
    constexpr Quaternion operator*(Quaternion q) const {
        return {w * q.x + x * q.w + y * q.z - z * q.y, w * q.y + y * q.w + z * q.x - x * q.z,
                w * q.z + z * q.w + x * q.y - y * q.x, w * q.w - x * q.x - y * q.y - z * q.z};
    }
    constexpr Vector3 operator*(Vector3 v) const {
        const Vector3 axis(x, y, z);
        const Vector3 t = Cross(axis, v) * 2;
        return v + t * w + Cross(axis, t);
    }
    /// True for the same rotation, however it is written: q and -q turn alike.
    constexpr bool operator==(Quaternion q) const {
        const Vector4 a(x, y, z, w), b(q.x, q.y, q.z, q.w);
        return a == b || a == b * -1;
    }

    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;
    /// This rotation as it looks inside a parent of this scale: an odd number of negative axes turns it the other way.
    constexpr Quaternion Mirrored(Vector3 scale) const {
        const float sx = scale.x < 0 ? -1 : 1, sy = scale.y < 0 ? -1 : 1, sz = scale.z < 0 ? -1 : 1;
        return {x * sy * sz, y * sx * sz, z * sx * sy, w};
    }
};

/// Blends the short way round, linearly and normalised: a little faster in the middle. The factor is clamped.
Quaternion Lerp(Quaternion from, Quaternion to, float factor);

/// The angle between two rotations, 0 to 180.
float AngleBetween(Quaternion a, Quaternion b);

}  // namespace Engine
