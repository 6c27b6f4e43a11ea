/*
 * Cuts an outline into convex pieces once, when the points are set, and places the stored pieces
 * in the world whenever a shape is made.
 */
#include "engine/physics/PolygonCollider2D.h"

namespace Engine {

void PolygonCollider2D::SetPoints(std::vector<Vector2> points) {
    _points = std::move(points);
    _pieces = CutIntoConvex(_points);
    Reshape();
}

void PolygonCollider2D::MakeShape(const AffineTransform& toWorld, Shape& shape) const {
    std::array<Vector2, ConvexPiece::kMostPoints> placed;
    for (const std::vector<Vector2>& piece : _pieces) {
        // The offset is added before the transform, so it turns and scales with the object.
        for (size_t i = 0; i < piece.size(); ++i) placed[i] = toWorld.Point(piece[i] + GetOffset());
        shape.emplace_back(std::span(placed).first(piece.size()), 0);
    }
}

}  // namespace Engine
