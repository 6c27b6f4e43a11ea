/*
 * Builds convex pieces from boxes, circles, capsules and edge lines, cuts bent outlines into
 * convex ones, and tells how far shapes are apart, whether they overlap and where a moving one
 * hits. The builders bring their points into the world and hand them to the ConvexPiece
 * constructor, which leaves outlines counter-clockwise; the inside tests and outward normals
 * further down rely on that order. Measure and Cast go through the pairs of pieces, make one
 * Difference outline per pair and ask where the origin lies to it. Overlap does so too, but first
 * drops pairs whose boxes are apart and takes a shorter way for single points.
 */
#include "engine/physics/Shape.h"

#include <numbers>

#include "engine/math/Numbers.h"
#include "engine/math/Triangulate.h"

namespace Engine {
namespace {

float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

Vector2 ToWorld(const AffineTransform& toWorld, Vector2 point) { return toWorld.Point(point); }

/// Below this share of its length a shape's thickness is only rounding.
constexpr float kFlat = 1e-6f;

}  // namespace

// Keeps at most kMostPoints corners, skips a point that repeats the one kept before it, and sums
// up twice the signed area on the way. That sum decides the rest: near zero makes a line, below
// zero a reversal. An empty outline leaves a piece without points, while Difference needs at least
// one.
ConvexPiece::ConvexPiece(std::span<const Vector2> outline, float radius) : radius(radius) {
    float area = 0, length = 0;
    for (const Vector2 point : outline) {
        if (!std::isfinite(point.x + point.y)) {
            // One such point leaves the whole piece without a place.
            points[0] = point;
            count = 1;
            return;
        }
        // Taken from the first point, so that a small piece far from the origin doesn't lose its
        // area to rounding.
        const Vector2 fromFirst = point - outline[0];
        length = std::max(length, std::abs(fromFirst.x) + std::abs(fromFirst.y));
        if (count > 0) area += Cross(points[count - 1] - outline[0], fromFirst);
        if (count == 0 || (point - points[count - 1]).SquaredLength() > 1e-12f) points[count++] = point;
        if (count == kMostPoints) break;
    }
    while (count > 1 && (points[count - 1] - points[0]).SquaredLength() <= 1e-12f) --count;
    if (count < 3) return;
    // Both sides grow with the square of the size, so scale doesn't matter. A square of side 10
    // has an area sum of 200 and a length of 20, far above its limit of 0.0004.
    if (std::abs(area) <= kFlat * length * length) {
        // Flattened into a line: only its ends count.
        const auto before = [](Vector2 a, Vector2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; };
        const auto [first, last] = std::minmax_element(points.begin(), points.begin() + count, before);
        // Copied out first, as both iterators point into the array and writing points[0] could
        // change what the last one reads.
        const Vector2 ends[] = {*first, *last};
        points[0] = ends[0], points[1] = ends[1];
        count = 2;
    } else if (area < 0) {
        std::reverse(points.begin(), points.begin() + count);
    }
}

// The corners are placed one by one, so a turned or skewed box keeps its form, and the constructor
// puts a mirrored one back in order. The edge radius is not scaled.
ConvexPiece MakeBox(Vector2 center, Vector2 size, float edgeRadius, const AffineTransform& toWorld) {
    const Vector2 half = size / 2;
    const Vector2 corners[] = {ToWorld(toWorld, center - half), ToWorld(toWorld, center + Vector2(half.x, -half.y)),
                               ToWorld(toWorld, center + half), ToWorld(toWorld, center + Vector2(-half.x, half.y))};
    return ConvexPiece(corners, edgeRadius);
}

ConvexPiece MakeCircle(Vector2 center, float radius, const AffineTransform& toWorld) {
    const float scale = std::max(Vector2(toWorld.xAxis).Length(), Vector2(toWorld.yAxis).Length());
    return ConvexPiece::Disc(ToWorld(toWorld, center), std::abs(radius) * scale);
}

// The size includes the round ends, so the middle line is shorter by the radius at each end.
// Unscaled, a vertical size of (1, 3) gives a length of 1.5 and a radius of 0.5: the ends lie 1
// from the middle and the caps reach 1.5.
ConvexPiece MakeCapsule(Vector2 center, Vector2 size, CapsuleDirection direction, const AffineTransform& toWorld) {
    Vector2 along = Vector2(toWorld.yAxis) * (size.y / 2), across = Vector2(toWorld.xAxis) * (size.x / 2);
    if (direction == CapsuleDirection::Horizontal) std::swap(along, across);
    const Vector2 middle = ToWorld(toWorld, center);
    const float length = along.Length(), radius = across.Length();
    // Also keeps the division below from a length of zero, since the radius is never negative.
    if (length <= radius) return ConvexPiece::Disc(middle, radius);
    const Vector2 toEnd = along * ((length - radius) / length);
    const Vector2 ends[] = {middle - toEnd, middle + toEnd};
    return ConvexPiece(ends, radius);
}

// Adds to the shape without clearing it, one piece of its own per pair of neighbours: 4 points
// give 3 pieces, and fewer than 2 give none. The offset counts in the object's own space.
void MakeEdges(std::span<const Vector2> points, Vector2 offset, float edgeRadius, const AffineTransform& toWorld,
               Shape& shape) {
    for (size_t i = 1; i < points.size(); ++i) {
        const Vector2 ends[] = {ToWorld(toWorld, points[i - 1] + offset), ToWorld(toWorld, points[i] + offset)};
        shape.emplace_back(ends, edgeRadius);
    }
}

// Cutting -----------------------------------------------------------------------------------------------------------

namespace {

using Corners = std::vector<uint16_t>;

bool IsConvex(const Corners& corners, std::span<const Vector2> outline) {
    const size_t count = corners.size();
    for (size_t i = 0; i < count; ++i) {
        const Vector2 a = outline[corners[i]], b = outline[corners[(i + 1) % count]],
                      c = outline[corners[(i + 2) % count]];
        // Expects counter-clockwise corners. A turn of exactly 0 passes, so corners along a
        // straight side are allowed.
        if (Cross(b - a, c - b) < 0) return false;
    }
    return true;
}

/// Joins two neighbours over the side that they share, if what comes out is convex and small enough.
bool Join(Corners& piece, const Corners& other, std::span<const Vector2> outline) {
    // The two shared corners count once: two pieces of 5 make one of 8, which still fits.
    if (piece.size() + other.size() - 2 > ConvexPiece::kMostPoints) return false;
    for (size_t i = 0; i < piece.size(); ++i) {
        const uint16_t from = piece[i], to = piece[(i + 1) % piece.size()];
        for (size_t k = 0; k < other.size(); ++k) {
            // Neighbours that run the same way round have their common side in opposite
            // directions.
            if (other[k] != to || other[(k + 1) % other.size()] != from) continue;
            Corners joined;
            // Starts behind the shared side, goes once around the piece and then adds what the
            // other has beyond that side. With {0, 1, 2} and {0, 2, 3} the side from 2 to 0 is
            // shared, and 0, 1, 2, 3 comes out. The piece itself changes only on success.
            for (size_t n = 0; n < piece.size(); ++n) joined.push_back(piece[(i + 1 + n) % piece.size()]);
            for (size_t n = 2; n < other.size(); ++n) joined.push_back(other[(k + n) % other.size()]);
            if (!IsConvex(joined, outline)) return false;
            piece = std::move(joined);
            return true;
        }
    }
    return false;
}

}  // namespace

// Starts from single triangles and lets each piece in turn swallow later ones while the result
// stays convex. Pieces hold indices into the outline until the end, so that shared corners are
// found by equal numbers and not by comparing places.
std::vector<std::vector<Vector2>> CutIntoConvex(std::span<const Vector2> outline) {
    const std::vector<uint16_t> triangles = Triangulate(outline);
    std::vector<Corners> pieces;
    for (size_t i = 0; i + 2 < triangles.size(); i += 3)
        pieces.push_back({triangles[i], triangles[i + 1], triangles[i + 2]});
    for (size_t i = 0; i < pieces.size(); ++i)
        for (size_t k = i + 1; k < pieces.size();) {
            if (!Join(pieces[i], pieces[k], outline)) {
                ++k;
                continue;
            }
            // The grown piece may now fit together with one that it didn't fit before.
            pieces.erase(pieces.begin() + static_cast<std::ptrdiff_t>(k));
            k = i + 1;
        }
    std::vector<std::vector<Vector2>> cut;
    for (const Corners& piece : pieces) {
        cut.emplace_back();
        for (const uint16_t corner : piece) cut.back().push_back(outline[corner]);
    }
    return cut;
}

// Measuring ---------------------------------------------------------------------------------------------------------

namespace {

/// All places where B can stand relative to A, as one convex outline: A and B touch where it passes the origin, and
/// overlap where it covers it. Every distance, cast and overlap of two pieces is a question about this outline.
struct Difference {
    struct Corner {
        Vector2 place;
        Vector2 onA, onB;
    };
    // Each round of the walk uses up at least one side of A or B, so there are never more corners
    // than both have sides together.
    std::array<Corner, 2 * ConvexPiece::kMostPoints> corners;
    int count = 0;
    float radiusA, radiusB;

    Difference(const ConvexPiece& a, const ConvexPiece& b) : radiusA(a.radius), radiusB(b.radius) {
        // Both outlines are walked once around, always along the side that turns less, from the lowest point of B and
        // the highest of A, which is the lowest of A turned upside down.
        const int sidesA = a.count > 1 ? a.count : 0, sidesB = b.count > 1 ? b.count : 0;
        int startA = 0, startB = 0;
        for (int i = 1; i < a.count; ++i)
            if (IsLower(a.points[startA], a.points[i])) startA = i;
        for (int i = 1; i < b.count; ++i)
            if (IsLower(b.points[i], b.points[startB])) startB = i;
        int i = 0, k = 0;
        // The body runs at least once, so two single points still give their one corner.
        do {
            const Vector2 onA = a.points[(startA + i) % a.count], onB = b.points[(startB + k) % b.count];
            corners[count++] = {onB - onA, onA, onB};
            float turn = 0;
            if (i == sidesA)
                turn = -1;
            else if (k == sidesB)
                turn = 1;
            else
                turn = Turn(onA - a.points[(startA + i + 1) % a.count], b.points[(startB + k + 1) % b.count] - onB);
            // Written so that even a turn that is no number comes to an end.
            if (!(turn < 0)) ++i;
            // Parallel sides turn by 0 and both move on, which melts them into one: two upright
            // boxes give 4 corners, not 8.
            if (!(turn > 0)) ++k;
        } while (i < sidesA || k < sidesB);
    }

    // Equal heights are decided by x, so that a level side is the first one walked: B starts at
    // the left end of its bottom, A at the right end of its top.
    static bool IsLower(Vector2 p, Vector2 q) { return p.y != q.y ? p.y < q.y : p.x < q.x; }
    /// Above 0 when a turn from the right reaches the first direction before the second.
    static float Turn(Vector2 first, Vector2 second) {
        // The cross product orders only directions less than half a turn apart, so the half that
        // each lies in is compared first.
        const bool firstIsBack = first.y < 0 || (first.y == 0 && first.x < 0);
        const bool secondIsBack = second.y < 0 || (second.y == 0 && second.x < 0);
        if (firstIsBack != secondIsBack) return secondIsBack ? 1 : -1;
        return Cross(first, second);
    }

    ShapeDistance MeasureOrigin() const;
    std::optional<ShapeHit> CastFromOrigin(Vector2 direction, float farthest) const;
};

// Looks for the point of the outline nearest to the origin and mixes the points on A and B by the
// same share. The radii come in only at the end: two discs of radius 1 whose centres are 1.5 apart
// have a distance of -0.5.
ShapeDistance Difference::MeasureOrigin() const {
    float nearest = std::numeric_limits<float>::infinity();
    Vector2 place, onA, onB, side;
    bool isInside = count > 2;
    for (int i = 0; i < count; ++i) {
        const Corner &from = corners[i], &to = corners[i + 1 < count ? i + 1 : 0];
        const Vector2 way = to.place - from.place;
        const float length = way.SquaredLength(), along = -Dot(from.place, way);
        // The foot of the origin on this side, held between its ends. From (1, -1) to (1, 3) it is
        // 4 / 16 = 0.25, which is the place (1, 0). A side without length stays at its start.
        const float share = length > 0 ? Clamp01(along / length) : 0;
        const Vector2 here = from.place + way * share;
        // The origin lies to the right of this side, thus outside. This has to come before the
        // skip below, since even a far side can rule out the inside.
        if (Cross(way, from.place) > 0) isInside = false;
        if (here.SquaredLength() >= nearest) continue;
        nearest = here.SquaredLength();
        place = here, side = way;
        onA = from.onA + (to.onA - from.onA) * share;
        onB = from.onB + (to.onB - from.onB) * share;
    }
    const float length = std::sqrt(nearest);
    // Outwards, so that A comes free when it moves that way. On the very border only the side still tells it.
    Vector2 outwards = length > 1e-6f ? place * ((isInside ? 1 : -1) / length) : Vector2(side.y, -side.x).Normalized();
    // Without a usable direction, as with two discs on the same centre, up is taken so that the
    // normal still has a length.
    if (outwards.SquaredLength() < 0.5f) outwards = {0, 1};

    ShapeDistance result;
    result.distance = (isInside ? -length : length) - radiusA - radiusB;
    result.pointA = onA - outwards * radiusA;
    result.pointB = onB + outwards * radiusB;
    // Once the borders have passed each other, pointA and pointB have changed places along the
    // line, and so the way from B to A turns round.
    result.normal = result.distance < 0 ? -outwards : outwards;
    return result;
}

// Moving A by some distance touches B just when the origin, moved as far, meets the outline grown
// by both radii. So the cast is a ray from the origin against fixed sides and arcs, and the
// nearest meeting wins.
std::optional<ShapeHit> Difference::CastFromOrigin(Vector2 direction, float farthest) const {
    const ShapeDistance start = MeasureOrigin();
    // Measure's normal is flipped for overlaps; turning it back makes it point towards the moving
    // shape, as in every other hit.
    if (start.distance <= 0) return ShapeHit{0, start.pointB, start.distance < 0 ? -start.normal : start.normal};
    // With a direction of length 1 the gap can't shrink by more than the distance moved.
    if (start.distance > farthest) return std::nullopt;

    // The border is made of the sides, moved outwards by the radius, and of an arc around each corner. A trace of
    // radius closes the cracks that rounding leaves at bare corners.
    const float radius = std::max(radiusA + radiusB, 1e-5f);
    std::optional<ShapeHit> hit;
    auto take = [&](float distance, Vector2 onB, Vector2 normal) {
        if (distance >= 0 && distance <= farthest && (!hit || distance < hit->distance))
            hit = ShapeHit{distance, onB + normal * radiusB, normal};
    };
    for (int i = 0; i < count; ++i) {
        const Corner &from = corners[i], &to = corners[i + 1 < count ? i + 1 : 0];
        // Meeting the arc: direction * distance lies at the radius from the corner.
        const float along = Dot(from.place, direction), aside = Cross(direction, from.place);
        // Below 0 the ray passes the arc. For a corner at (10, 3), direction (1, 0) and radius 5,
        // reach is 25 - 9 = 16 and the first meeting lies at 10 - 4 = 6.
        if (const float reach = radius * radius - aside * aside; reach >= 0) {
            const float distance = along - std::sqrt(reach);
            take(distance, from.onB, (direction * distance - from.place) / radius);
        }
        const Vector2 way = to.place - from.place;
        const Vector2 normal = Vector2(way.y, -way.x).Normalized();
        const float towards = Dot(direction, normal);
        // Only a side that the ray runs against can be entered. An outline of two corners has its
        // side there and back, so a line can be hit from both faces.
        if (towards >= 0) continue;
        const float distance = (Dot(from.place, normal) + radius) / towards;
        // The meeting must lie between the two ends; beyond them the arcs take over.
        const float share = Dot(direction * distance - from.place, way) / way.SquaredLength();
        if (share >= 0 && share <= 1) take(distance, from.onB + (to.onB - from.onB) * share, normal);
    }
    return hit;
}

/// The upright rectangle around a piece, as its lowest and highest corner.
struct Box {
    Vector2 low, high;
    explicit Box(const ConvexPiece& piece) : low(piece.points[0]), high(piece.points[0]) {
        for (int i = 1; i < piece.count; ++i) {
            low = {std::min(low.x, piece.points[i].x), std::min(low.y, piece.points[i].y)};
            high = {std::max(high.x, piece.points[i].x), std::max(high.y, piece.points[i].y)};
        }
        const Vector2 radius(piece.radius, piece.radius);
        low = low - radius;
        high = high + radius;
    }
    // Boxes that only touch do meet, just as a distance of 0 counts as overlap.
    bool Meets(const Box& b) const {
        return low.x <= b.high.x && low.y <= b.high.y && b.low.x <= high.x && b.low.y <= high.y;
    }
};

}  // namespace

Rect GetBounds(ShapeView shape) {
    if (shape.empty()) return {};
    Box all(shape[0]);
    for (const ConvexPiece& piece : shape.subspan(1)) {
        const Box box(piece);
        all.low = {std::min(all.low.x, box.low.x), std::min(all.low.y, box.low.y)};
        all.high = {std::max(all.high.x, box.high.x), std::max(all.high.y, box.high.y)};
    }
    return {all.low.x, all.low.y, all.high.x - all.low.x, all.high.y - all.low.y};
}

// Adds to the bare outline a strip of the radius along its sides and one full disc for all corners
// together. A line of length 4 with radius 1 is walked there and back: 8 * 1 + pi.
float GetArea(ShapeView shape) {
    float area = 0;
    for (const ConvexPiece& piece : shape) {
        float twice = 0, around = 0;
        for (int i = 0; i < piece.count; ++i) {
            const Vector2 from = piece.points[i], to = piece.points[i + 1 < piece.count ? i + 1 : 0];
            twice += Cross(from - piece.points[0], to - piece.points[0]);
            around += (to - from).Length();
        }
        area += twice / 2 + around * piece.radius + std::numbers::pi_v<float> * piece.radius * piece.radius;
    }
    return area;
}

// Among overlapping pairs the deepest one wins, as its distance is lowest. If either shape is
// empty, the distance stays infinite.
ShapeDistance Measure(ShapeView a, ShapeView b) {
    ShapeDistance nearest;
    for (const ConvexPiece& pieceA : a)
        for (const ConvexPiece& pieceB : b) {
            const ShapeDistance distance = Difference(pieceA, pieceB).MeasureOrigin();
            if (distance.distance < nearest.distance) nearest = distance;
        }
    return nearest;
}

/// Points and discs are asked for most often, and need no more than this.
static bool ReachesPoint(const ConvexPiece& piece, Vector2 point, float radius) {
    // One radius stands for both: a disc reaches the piece when its centre lies within the sum of
    // the two.
    radius += piece.radius;
    bool isInside = piece.count > 2;
    for (int i = 0; i < piece.count; ++i) {
        const Vector2 from = piece.points[i], way = piece.points[i + 1 < piece.count ? i + 1 : 0] - from;
        const Vector2 toPoint = point - from;
        if (Cross(way, toPoint) < 0) isInside = false;
        const float length = way.SquaredLength();
        const float share = length > 0 ? Clamp01(Dot(toPoint, way) / length) : 0;
        if ((toPoint - way * share).SquaredLength() <= radius * radius) return true;
    }
    // Reached only when the point is farther from each side than the radius, as deep inside a
    // large piece.
    return isInside;
}

bool Overlap(ShapeView a, ShapeView b) {
    for (const ConvexPiece& pieceA : a) {
        const Box box(pieceA);
        for (const ConvexPiece& pieceB : b) {
            if (!box.Meets(Box(pieceB))) continue;
            if (pieceA.count == 1   ? ReachesPoint(pieceB, pieceA.points[0], pieceA.radius)
                : pieceB.count == 1 ? ReachesPoint(pieceA, pieceB.points[0], pieceB.radius)
                                    : Difference(pieceA, pieceB).MeasureOrigin().distance <= 0)
                return true;
        }
    }
    return false;
}

bool Contains(ShapeView shape, Vector2 point) {
    // As the first shape, its single point sends Overlap straight to ReachesPoint. With radius 0,
    // points on the border still count.
    const ConvexPiece probe = ConvexPiece::Disc(point, 0);
    return Overlap(ShapeView(&probe, 1), shape);
}

// The moving piece goes in as A, since CastFromOrigin reports point and normal on B. Of equally
// near hits the first one found stays.
std::optional<ShapeHit> Cast(ShapeView moving, Vector2 direction, float farthest, ShapeView standing) {
    std::optional<ShapeHit> first;
    for (const ConvexPiece& movingPiece : moving)
        for (const ConvexPiece& piece : standing) {
            const auto hit = Difference(movingPiece, piece).CastFromOrigin(direction, farthest);
            if (hit && (!first || hit->distance < first->distance)) first = hit;
        }
    return first;
}

}  // namespace Engine
