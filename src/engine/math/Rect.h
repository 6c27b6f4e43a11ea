#pragma once

#include <algorithm>
#include <cstdint>

#include "engine/math/Vector.h"

namespace Engine {

/// A rectangle from its lowest corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    /// The lower and left edges belong to the rectangle, the upper and right ones do not.
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
    constexpr bool operator==(const Rect&) const = default;
};

struct RectInt {
    int32_t x = 0, y = 0, width = 0, height = 0;
    constexpr bool operator==(const RectInt&) const = default;
};

/// An upright box in the world, by its centre and half its size.
struct Bounds {
    Vector3 center, extents;

    constexpr Vector3 Min() const { return center - extents; }
    constexpr Vector3 Max() const { return center + extents; }
    constexpr Vector3 Size() const { return extents * 2; }
    constexpr bool Contains(Vector3 p) const {
        const Vector3 low = Min(), high = Max();
        return p.x >= low.x && p.x <= high.x && p.y >= low.y && p.y <= high.y && p.z >= low.z && p.z <= high.z;
    }
    /// The smallest box around both.
    constexpr Bounds Including(const Bounds& b) const {
        const Vector3 low = Min(), high = Max(), otherLow = b.Min(), otherHigh = b.Max();
        const Vector3 newLow(std::min(low.x, otherLow.x), std::min(low.y, otherLow.y), std::min(low.z, otherLow.z));
        const Vector3 newHigh(std::max(high.x, otherHigh.x), std::max(high.y, otherHigh.y),
                              std::max(high.z, otherHigh.z));
        return {(newLow + newHigh) / 2, (newHigh - newLow) / 2};
    }
    constexpr bool operator==(const Bounds& b) const { return center == b.center && extents == b.extents; }
};

}  // namespace Engine
