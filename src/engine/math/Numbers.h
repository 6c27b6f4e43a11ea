#pragma once

#include <cmath>
#include <concepts>
#include <cstdint>
#include <numbers>

#include "engine/math/Vector.h"

namespace Engine {

inline constexpr float kPi = std::numbers::pi_v<float>;
inline constexpr float kRadiansPerDegree = static_cast<float>(std::numbers::pi / 180);
inline constexpr float kDegreesPerRadian = static_cast<float>(180 / std::numbers::pi);

/// Limits a share to 0 to 1.
constexpr float Clamp01(float value) { return value > 0 ? value < 1 ? value : 1 : 0; }

/// The value at a share of the way. Lerp stays between the ends and reaches them exactly; Blend goes on beyond them.
constexpr float Blend(float from, float to, float share) { return from + (to - from) * share; }
template <class T>
requires std::is_class_v<T>
constexpr T Blend(const T& from, const T& to, float share) { return from + (to - from) * share; }
constexpr float Lerp(float from, float to, float share) {
    return share <= 0 ? from : share >= 1 ? to : Blend(from, to, share);
}
template <class T>
requires std::is_class_v<T>
constexpr T Lerp(const T& from, const T& to, float share) {
    return share <= 0 ? from : share >= 1 ? to : Blend(from, to, share);
}
/// Like Lerp, but it sets off and arrives gently.
constexpr float SmoothStep(float from, float to, float share) {
    share = Clamp01(share);
    return Lerp(from, to, share * share * (3 - 2 * share));
}

/// One step towards the target, at most this long; never past it.
constexpr float MoveToward(float current, float target, float step) {
    const float way = target - current;
    if ((way < 0 ? -way : way) <= step) return target;
    return current + (way < 0 ? -step : step);
}
template <class Vector>
requires std::is_class_v<Vector> Vector MoveToward(const Vector& current, const Vector& target, float step) {
    const Vector way = target - current;
    const float length = way.Length();
    return length <= step || length == 0 ? target : current + way / length * step;
}

/// Where a value lands on a ring of this length: 0 <= result < length.
float Repeat(float value, float length);
/// Runs from 0 to the length and back again, without end.
float PingPong(float value, float length);

/// The same direction as an angle from 0 up to 360.
inline float WrapAngle(float degrees) { return Repeat(degrees, 360); }
/// The shortest turn from one angle to another, above -180 and up to 180.
float DeltaAngle(float from, float to);
inline float LerpAngle(float from, float to, float share) { return from + DeltaAngle(from, to) * Clamp01(share); }
/// The angle of a direction, counter-clockwise from the right, above -180 and up to 180; 0 when there is none.
inline float DirectionAngle(Vector2 direction) { return std::atan2(direction.y, direction.x) * kDegreesPerRadian; }

/// Equal but for what single precision loses on the way.
bool ApproximatelyEqual(float a, float b);

/// Drops the fraction. What doesn't fit, infinity included, gives the lowest integer.
int32_t TruncateToInt(double value);
/// The nearest integer; exact halves go to the even one.
int32_t RoundToInt(double value);
/// Rounds to this many decimals; exact halves go to the even neighbour.
float RoundToDecimals(float value, int decimals = 2);

}  // namespace Engine
