#pragma once

#include "engine/math/Rect.h"
#include "engine/math/Vector.h"

namespace Engine {

/// The way from the world onto a picture: x and y run from -1 to 1 over it, and what lies outside -1 to 1 in depth is
/// cut away. Column by column, as shaders take it.
struct Projection {
    float values[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    /// Shows this area and depth. A negative height turns the picture over.
    static constexpr Projection Flat(Rect area, float nearest, float farthest) {
        const float depth = farthest - nearest;
        return {{2 / area.width, 0, 0, 0, 0, 2 / area.height, 0, 0, 0, 0, 2 / depth, 0,
                 -(2 * area.x + area.width) / area.width, -(2 * area.y + area.height) / area.height,
                 -(nearest + farthest) / depth, 1}};
    }
    /// Seen from the origin along z; `halfHeight` is what is seen at a distance of 1.
    static constexpr Projection Perspective(float halfHeight, float aspect, float nearest, float farthest) {
        const float depth = farthest - nearest;
        return {{1 / (halfHeight * aspect), 0, 0, 0, 0, 1 / halfHeight, 0, 0, 0, 0, (farthest + nearest) / depth, 1, 0,
                 0, -2 * farthest * nearest / depth, 0}};
    }

    /// Applies the other one first.
    constexpr Projection operator*(const Projection& first) const {
        Projection product;
        for (int column = 0; column < 4; ++column)
            for (int row = 0; row < 4; ++row) {
                float sum = 0;
                for (int i = 0; i < 4; ++i) sum += values[i * 4 + row] * first.values[column * 4 + i];
                product.values[column * 4 + row] = sum;
            }
        return product;
    }
    /// The place on the picture, with the divisor of perspective in w.
    constexpr Vector4 operator*(Vector3 p) const {
        const float* m = values;
        return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
                m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14], m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15]};
    }
};

}  // namespace Engine
