#include "engine/math/Numbers.h"

#include <algorithm>
#include <limits>

namespace Engine {

float Repeat(float value, float length) {
    if (length <= 0) return 0;
    const float rest = std::fmod(value, length);
    // A tiny negative rest would round up to the length itself.
    const float result = rest < 0 ? rest + length : rest;
    return result < length ? result + 0.0f : 0.0f;
}

float PingPong(float value, float length) {
    return length <= 0 ? 0 : length - std::abs(Repeat(value, length * 2) - length);
}

float DeltaAngle(float from, float to) {
    const float turn = WrapAngle(to - from);
    return turn > 180 ? turn - 360 : turn;
}

bool ApproximatelyEqual(float a, float b) {
    const float largest = std::max(std::abs(a), std::abs(b));
    return std::abs(a - b) < std::max(1e-6f * largest, 8 * std::numeric_limits<float>::denorm_min());
}

int32_t TruncateToInt(double value) {
    constexpr double kLowest = std::numeric_limits<int32_t>::min();
    return value > kLowest - 1 && value < -kLowest ? static_cast<int32_t>(value) : std::numeric_limits<int32_t>::min();
}

int32_t RoundToInt(double value) { return TruncateToInt(std::nearbyint(value)); }

float RoundToDecimals(float value, int decimals) {
    const float power = std::pow(10.0f, static_cast<float>(decimals));
    return std::nearbyint(value * power) / power;
}

}  // namespace Engine
