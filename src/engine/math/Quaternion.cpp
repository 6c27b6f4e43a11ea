#include "engine/math/Quaternion.h"

#include <numbers>

#include "engine/math/Numbers.h"

namespace Engine {

// Worked out in double precision, so that an angle that is set reads back as that angle.
namespace {

constexpr double kRadians = std::numbers::pi / 180;

float ReadableAngle(double radians) {
    double degrees = radians / kRadians;
    if (degrees < 0) degrees += 360;
    const float angle = static_cast<float>(degrees);
    return angle < 360 ? angle + 0.0f : 0.0f;  // + 0 turns -0 into 0
}

Quaternion Normalize(double x, double y, double z, double w) {
    const double length = std::sqrt(x * x + y * y + z * z + w * w);
    if (length < 1e-12) return {};
    return {static_cast<float>(x / length), static_cast<float>(y / length), static_cast<float>(z / length),
            static_cast<float>(w / length)};
}

}  // namespace

Quaternion Quaternion::FromEuler(Vector3 degrees) {
    const double x = degrees.x * kRadians / 2, y = degrees.y * kRadians / 2, z = degrees.z * kRadians / 2;
    const double sx = std::sin(x), cx = std::cos(x), sy = std::sin(y), cy = std::cos(y), sz = std::sin(z),
                 cz = std::cos(z);
    return {static_cast<float>(cy * sx * cz + sy * cx * sz), static_cast<float>(sy * cx * cz - cy * sx * sz),
            static_cast<float>(cy * cx * sz - sy * sx * cz), static_cast<float>(cy * cx * cz + sy * sx * sz)};
}

Quaternion Quaternion::AboutZ(float degrees) {
    const double half = degrees * kRadians / 2;
    return {0, 0, static_cast<float>(std::sin(half)), static_cast<float>(std::cos(half))};
}

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
    const Vector3 unit = axis.Normalized();
    if (unit.SquaredLength() == 0) return {};
    const double half = degrees * kRadians / 2, sine = std::sin(half);
    return Normalize(unit.x * sine, unit.y * sine, unit.z * sine, std::cos(half));
}

Quaternion Quaternion::FromTo(Vector3 from, Vector3 to) {
    const Vector3 a = from.Normalized(), b = to.Normalized();
    if (a.SquaredLength() == 0 || b.SquaredLength() == 0) return {};
    if ((a + b).SquaredLength() < kEqualSquaredDistance) {
        // A direction along z itself has to tip over another axis.
        return std::abs(a.z) < 0.999f ? Quaternion(0, 0, 1, 0) : Quaternion(1, 0, 0, 0);
    }
    // The half-way direction keeps its precision where the plain sum of the products loses it.
    const Vector3 half = (a + b).Normalized(), axis = Cross(a, half);
    return Normalize(axis.x, axis.y, axis.z, Dot(a, half));
}

Vector3 Quaternion::Euler() const {
    const double x = this->x, y = this->y, z = this->z, w = this->w;
    const double squaredLength = x * x + y * y + z * z + w * w;
    if (squaredLength == 0) return {};
    const double sine = 2 * (w * x - y * z) / squaredLength;
    if (std::abs(sine) > 0.9999999) {
        // Looking straight up or down, y and z turn about the same line: all of it counts as y.
        return {sine > 0 ? 90.0f : 270.0f, ReadableAngle(2 * std::atan2(y, w)), 0};
    }
    return {ReadableAngle(std::asin(sine)),
            ReadableAngle(std::atan2(2 * (x * z + w * y), w * w - x * x - y * y + z * z)),
            ReadableAngle(std::atan2(2 * (x * y + w * z), w * w - x * x + y * y - z * z))};
}

Quaternion Quaternion::Normalized() const { return Normalize(x, y, z, w); }

Quaternion Lerp(Quaternion from, Quaternion to, float factor) {
    const double t = Clamp01(factor);
    const double dot = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w;
    const double a = 1 - t, b = dot < 0 ? -t : t;
    return Normalize(from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b);
}

float AngleBetween(Quaternion a, Quaternion b) {
    const Quaternion turn = a.Inverse() * b;
    const double sine = std::sqrt(static_cast<double>(turn.x) * turn.x + turn.y * turn.y + turn.z * turn.z);
    return static_cast<float>(2 * std::atan2(sine, std::abs(turn.w)) / kRadians);
}

}  // namespace Engine
