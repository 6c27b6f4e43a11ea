#pragma once

#include <box2d/b2_math.h>
#include <box2d/b2_polygon_shape.h>

#include "engine/physics/Shape.h"

namespace Engine {

// What the physics library is given: our shapes, relative to their body, in its own terms.

/// The library rests bare polygons a little less than two of these apart. More would show; less keeps its search for
/// fast things busy, and nothing ever falls asleep.
inline constexpr float kSkin = 0.0075f;

inline b2Vec2 ToNative(Vector2 v) { return {v.x, v.y}; }
inline Vector2 FromNative(b2Vec2 v) { return {v.x, v.y}; }

/// The shape as it lies relative to a body at this position, turned by this many radians.
Shape Relative(Shape shape, Vector2 position, float angle);
/// Equal but for what rounding does to a shape that travels with its body.
bool AreSame(const Shape& a, const Shape& b);

b2PolygonShape MakePolygon(const ConvexPiece& piece);

/// What a piece weighs where each square unit weighs 1, where its middle lies, and how hard it is to turn about that.
struct Weight {
    float mass = 0, inertia = 0;
    Vector2 center;

    explicit Weight(const ConvexPiece& piece);
};

}  // namespace Engine
