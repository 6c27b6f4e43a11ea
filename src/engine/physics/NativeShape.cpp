/*
 * Turns our shapes into what Box2D takes. A shape is first moved into its body's own frame, then
 * compared with the one used before, and only then made into polygons. Weight works out mass,
 * middle and inertia apart from the library, from the same pieces.
 */
#include "engine/physics/NativeShape.h"

namespace Engine {
namespace {

Vector2 Turn(Vector2 v, float sine, float cosine) { return {v.x * cosine - v.y * sine, v.x * sine + v.y * cosine}; }

}  // namespace

// Undoes the body's placement: the shift first, then the turn backwards. With the body at (2, 0)
// turned by 90 degrees, the point (2, 1) becomes (1, 0).
Shape Relative(Shape shape, Vector2 position, float angle) {
    const float sine = std::sin(-angle), cosine = std::cos(-angle);
    for (ConvexPiece& piece : shape)
        for (int i = 0; i < piece.count; ++i) piece.points[i] = Turn(piece.points[i] - position, sine, cosine);
    return shape;
}

/// Far below the skin: what somebody wears while breathing keeps its shape.
constexpr float kUnfelt = 0.0025f;

bool AreSame(const Shape& a, const Shape& b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](const ConvexPiece& p, const ConvexPiece& q) {
        // Counts are compared first, so that the points are only walked where both pieces have
        // equally many.
        return p.count == q.count && std::abs(p.radius - q.radius) < 1e-5f &&
               std::equal(p.points.begin(), p.points.begin() + p.count, q.points.begin(),
                          [](Vector2 a, Vector2 b) { return (a - b).SquaredLength() < kUnfelt * kUnfelt; });
    });
}

b2PolygonShape MakePolygon(const ConvexPiece& piece) {
    // Filled in by hand: the piece is in order already, and two points, which make a line or a capsule, are welcome.
    b2PolygonShape polygon;
    polygon.m_count = piece.count;
    polygon.m_radius = std::max(piece.radius, kSkin);
    polygon.m_centroid.SetZero();
    for (int i = 0; i < piece.count; ++i) {
        const Vector2 from = piece.points[i], to = piece.points[i + 1 < piece.count ? i + 1 : 0];
        // The lower bound keeps two points that coincide from dividing by zero. Corners run
        // counterclockwise, so a side along (1, 0) gets the outward normal (0, -1).
        const Vector2 side = (to - from) / std::max((to - from).Length(), 1e-9f);
        polygon.m_vertices[i] = ToNative(from);
        polygon.m_normals[i] = {side.y, -side.x};
        polygon.m_centroid += (1.f / static_cast<float>(piece.count)) * polygon.m_vertices[i];
    }
    return polygon;
}

Weight::Weight(const ConvexPiece& piece) : mass(GetArea({&piece, 1})) {
    const Vector2 first = piece.points[0], second = piece.points[1];
    const float thickness = 2 * piece.radius;
    if (piece.count == 1) {
        center = first;
        inertia = mass * piece.radius * piece.radius / 2;
    } else if (piece.count == 2) {
        const float length = (second - first).Length() + thickness;
        center = (first + second) / 2;
        // A capsule counts as a box: points 2 apart with radius 0.5 make 3 by 1, so the inertia is
        // mass * 10 / 12.
        inertia = mass * (length * length + thickness * thickness) / 12;
    } else {
        float area = 0, spread = 0;
        Vector2 sum;
        // Cuts the piece into triangles that share the first corner and sums their moments about
        // it. A unit square gets spread 2/3; its middle is 1/2 away squared, which leaves 1/6
        // about the middle.
        for (int i = 2; i < piece.count; ++i) {
            const Vector2 a = piece.points[i - 1] - first, b = piece.points[i] - first;
            const float triangle = (a.x * b.y - a.y * b.x) / 2;
            area += triangle;
            sum += (a + b) * (triangle / 3);
            spread += triangle * (Dot(a, a) + Dot(a, b) + Dot(b, b)) / 6;
        }
        if (area <= 0) {  // so thin that rounding leaves nothing
            center = first;
            return;
        }
        const Vector2 middle = sum / area;
        center = first + middle;
        inertia = mass * std::max(spread / area - middle.SquaredLength(), 0.f);
    }
}

}  // namespace Engine
