#pragma once

#include <array>
#include <limits>
#include <optional>
#include <span>
#include <vector>

#include "engine/math/AffineTransform.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector.h"

namespace Engine {

/// A convex outline in the world, counter-clockwise and thickened by a radius. One point makes a disc, two make a
/// capsule or a bare line.
struct ConvexPiece {
    static constexpr int kMostPoints = 8;

    std::array<Vector2, kMostPoints> points;
    int count = 0;
    float radius = 0;

    ConvexPiece() = default;
    /// Puts the points in order: whichever way round they run, however flat their scale has made them.
    ConvexPiece(std::span<const Vector2> outline, float radius);
    static ConvexPiece Disc(Vector2 center, float radius) { return ConvexPiece(std::span(&center, 1), radius); }
};

/// The area that convex pieces cover together. All measuring below works on such areas where they stand in the world;
/// a shape without pieces meets nothing.
using Shape = std::vector<ConvexPiece>;
using ShapeView = std::span<const ConvexPiece>;

// Shapes as designers describe them, in an object's own space, brought into the world. A placement may mirror and
// flatten them. A disc and a capsule stay round: they take the larger scale.

ConvexPiece MakeBox(Vector2 center, Vector2 size, float edgeRadius, const AffineTransform& toWorld);
ConvexPiece MakeCircle(Vector2 center, float radius, const AffineTransform& toWorld);
enum class CapsuleDirection { Vertical, Horizontal };
ConvexPiece MakeCapsule(Vector2 center, Vector2 size, CapsuleDirection direction, const AffineTransform& toWorld);
/// A line through all points, open at both ends.
void MakeEdges(std::span<const Vector2> points, Vector2 offset, float edgeRadius, const AffineTransform& toWorld,
               Shape& shape);

/// Cuts an outline, which may bend inwards, into convex ones of at most ConvexPiece::kMostPoints points.
std::vector<std::vector<Vector2>> CutIntoConvex(std::span<const Vector2> outline);

/// The smallest upright rectangle around it. Without pieces it lies at the origin and has no size.
Rect GetBounds(ShapeView shape);

/// What all pieces cover, each for itself.
float GetArea(ShapeView shape);

/// How far two shapes are from each other.
struct ShapeDistance {
    /// Below 0 when they overlap: how far one must move to come free.
    float distance = std::numeric_limits<float>::infinity();
    Vector2 pointA, pointB;  // on the borders, where the distance was measured
    Vector2 normal;          // from pointB to pointA, of length 1
};
ShapeDistance Measure(ShapeView a, ShapeView b);

bool Overlap(ShapeView a, ShapeView b);
bool Contains(ShapeView shape, Vector2 point);

/// Where a moving shape first touches a standing one.
struct ShapeHit {
    float distance = 0;     // 0 when they overlapped before the move
    Vector2 point, normal;  // on the standing shape; the normal looks towards the moving one
};
/// Moves a shape along a direction of length 1. A single point without radius is a ray, which thus also finds the shape
/// that it starts in.
std::optional<ShapeHit> Cast(ShapeView moving, Vector2 direction, float farthest, ShapeView standing);

}  // namespace Engine
