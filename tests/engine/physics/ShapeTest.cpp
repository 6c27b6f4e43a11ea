/*
 * Tests the geometry beneath the colliders without a world: distance, overlap, casts, bounds and
 * the cutting of outlines into convex pieces. Dice draws thousands of shapes from a fixed seed,
 * and the results are held against an independent measure, such as Box2D's distance, a sweep in
 * small steps or a count of border crossings. Counters at the end of the random tests make sure
 * that enough of the interesting cases came up. Smaller tests with fixed numbers cover placement,
 * starting inside a shape and lying inside another.
 */
#include "engine/physics/Shape.h"

#include <box2d/b2_distance.h>
#include <gtest/gtest.h>

#include <numbers>
#include <random>

using namespace Engine;

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

Vector2 Direction(float angle) { return {std::cos(angle), std::sin(angle)}; }

// Takes degrees, while Direction takes radians.
AffineTransform Place(Vector2 position, float degrees = 0, Vector3 scale = {1, 1, 1}) {
    return AffineTransform::Compose(position, Quaternion::AboutZ(degrees), scale);
}

/// Draws shapes of all kinds, mirrored, flattened and turned.
class Dice {
public:
    float Draw(float low, float high) { return std::uniform_real_distribution<float>(low, high)(_engine); }
    int Pick(int count) { return std::uniform_int_distribution<int>(0, count - 1)(_engine); }

    Shape DrawShape() {
        // 1 fills half of the list, so plain shapes stay common. -1 mirrors, and 0 flattens a
        // shape to a line or even a point.
        const float scales[] = {1, -1, 2, 0.3f, 0, 1, 1, 1};
        // One time in three the factor is 0 and the shape isn't turned at all, which brings up
        // parallel sides.
        const AffineTransform place = Place({Draw(-3, 3), Draw(-3, 3)}, static_cast<float>(Pick(3)) * Draw(0, 180),
                                            {scales[Pick(8)], scales[Pick(8)], scales[Pick(8)]});
        const Vector2 center(Draw(-1, 1), Draw(-1, 1)), size(Draw(0.1f, 3), Draw(0.1f, 3));
        switch (Pick(5)) {
            case 0:
                return {MakeBox(center, size, Pick(2) ? 0 : 0.2f, place)};
            case 1:
                return {MakeCircle(center, size.x / 2, place)};
            case 2:
                return {MakeCapsule(center, size, static_cast<CapsuleDirection>(Pick(2)), place)};
            case 3: {
                const Vector2 ends[] = {center, center + size};
                Shape edge;
                MakeEdges(ends, {}, Pick(2) ? 0 : 0.1f, place, edge);
                return edge;
            }
            default: {
                // Seven points on a circle, 1 radian apart. The last gap is only about 0.28, so
                // the outline is convex but uneven. The points pass through the placement first
                // and can therefore arrive mirrored or flat.
                std::vector<Vector2> outline;
                for (int i = 0; i < 7; ++i)
                    outline.push_back(place.Point(center + Direction(static_cast<float>(i)) * (size.x / 2)));
                return {ConvexPiece(outline, 0)};
            }
        }
    }

private:
    // A fixed seed draws the same shapes on each run, so the round number in a failure is enough
    // to find the case again.
    std::mt19937 _engine{12345};
};

// Works on its own copy; the caller's shape stays where it is. Rounded borders move along, since
// only the points carry the place.
Shape Moved(Shape shape, Vector2 way) {
    for (ConvexPiece& piece : shape)
        for (Vector2& point : piece.points) point += way;
    return shape;
}

TEST(ShapeTest, MeasuresGapsLikeTheLibraryAndDepthsByTheShortestWayOut) {
    Dice dice;
    int overlaps = 0;
    for (int round = 0; round < 4000; ++round) {
        const Shape a = dice.DrawShape(), b = dice.DrawShape();
        const ShapeDistance d = Measure(a, b);
        SCOPED_TRACE(round);
        ASSERT_NEAR(d.normal.Length(), 1, 1e-4f);
        // The normal points from B towards A when there is a gap. Going along it from B's point by
        // the distance, or by the depth when they overlap, must end at A's point.
        ASSERT_TRUE(((d.pointB + d.normal * std::abs(d.distance)) - d.pointA).Length() < 1e-4f);
        ASSERT_NEAR(Measure(b, a).distance, d.distance, 1e-4f);
        // Touching counts as overlapping.
        ASSERT_EQ(Overlap(a, b), d.distance <= 0);
        if (d.distance > 0) {
            b2DistanceInput input;
            // The first piece stands for the whole shape, as the drawn shapes consist of one. Its
            // points are already in world coordinates, so both transforms stay identities.
            input.proxyA.Set(reinterpret_cast<const b2Vec2*>(a[0].points.data()), a[0].count, a[0].radius);
            input.proxyB.Set(reinterpret_cast<const b2Vec2*>(b[0].points.data()), b[0].count, b[0].radius);
            input.transformA.SetIdentity();
            input.transformB.SetIdentity();
            input.useRadii = true;
            b2SimplexCache cache{};
            b2DistanceOutput output;
            b2Distance(&output, &cache, &input);
            ASSERT_NEAR(d.distance, output.distance, 1e-3f);
            // The library's function measures gaps only and reports 0 for any overlap, so depths
            // need the check of their own below.
            continue;
        }
        ++overlaps;
        // The distance is negative here, so A moves against the normal: a depth of 0.3 shifts it
        // by 0.3 and leaves the two just touching.
        ASSERT_NEAR(Measure(Moved(a, d.normal * d.distance), b).distance, 0, 1e-3f) << "That way it comes free";
        for (int i = 0; i < 32; ++i) {
            // 32 directions, a sixteenth of pi apart, go once round the circle, each with 95
            // percent of the depth. If one of them freed the shape, the depth would not be the
            // shortest way out.
            const Vector2 shorter = Direction(static_cast<float>(i) * kPi / 16) * (-d.distance * 0.95f);
            // Overlaps shallower than 0.01 are left out, as 5 percent of so little drowns in
            // rounding.
            ASSERT_TRUE(d.distance > -0.01f || Overlap(Moved(a, shorter), b)) << "No shorter way does";
        }
    }
    EXPECT_GT(overlaps, 500);
}

TEST(ShapeTest, TheNormalTellsWhetherOneLiesInsideTheOther) {
    // A step across the border from either side: who wants to know whether A lies inside B looks there.
    auto isInside = [](const Shape& a, const Shape& b) {
        const ShapeDistance d = Measure(a, b);
        // For an overlap, B's point lies on the border through which A would leave, and A's point
        // is the part of A that is deepest in B. The steps go just past each of them.
        const Vector2 beyondB = d.pointB - d.normal * 0.004f, beyondA = d.pointA + d.normal * 0.004f;
        const bool aReachesOut = Contains(a, beyondB), bGoesOn = Contains(b, beyondA);
        // A square at (1.1, 3) overlaps the arm by 0.1: A reaches past the border and B goes on
        // beyond A, and past the border there is no more of B, so it isn't inside. If the border
        // is only a cut between two pieces, B does go on there and the last condition catches it.
        return d.distance < 0 && (aReachesOut != bGoesOn || (aReachesOut && Contains(b, beyondB)));
    };
    Shape corner;  // an L, cut into pieces
    for (const auto& piece : CutIntoConvex(std::vector<Vector2>{{0, 0}, {4, 0}, {4, 1}, {1, 1}, {1, 4}, {0, 4}}))
        corner.emplace_back(piece, 0);
    // With a single piece there would be no inner cuts to be misled by.
    ASSERT_GT(corner.size(), 1u);
    // Around the L: within either arm, in the corner, across x = 1 where the upright arm ends,
    // half out over a side, in the free space, and half out at the tip.
    const struct {
        Vector2 place;
        bool isInside;
    } cases[] = {{{0.5f, 3}, true},  {{3, 0.5f}, true},  {{0.5f, 0.5f}, true}, {{0.9f, 0.5f}, true},
                 {{1.1f, 3}, false}, {{3, 1.1f}, false}, {{2, 2}, false},      {{4, 0.5f}, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::Message() << c.place.x << ", " << c.place.y);
        EXPECT_EQ(isInside({MakeBox({}, {0.4f, 0.4f}, 0, Place(c.place))}, corner), c.isInside);
        EXPECT_EQ(isInside({MakeCircle({}, 0.2f, Place(c.place))}, corner), c.isInside);
    }
}

TEST(ShapeTest, CastsStopAtTheFirstTouch) {
    Dice dice;
    int hits = 0;
    for (int round = 0; round < 4000; ++round) {
        const Shape moving = dice.DrawShape(), standing = dice.DrawShape();
        const Vector2 direction = Direction(dice.Draw(0, 2 * kPi));
        const auto hit = Cast(moving, direction, 10, standing);
        SCOPED_TRACE(round);
        // A cast that starts in an overlap reports a hit at distance 0, and the checks below would
        // not apply to it.
        if (Overlap(moving, standing)) {
            ASSERT_TRUE(hit);
            ASSERT_EQ(hit->distance, 0);
            continue;
        }
        // Without a hit the whole length of 10 has to be free.
        const float reach = hit ? hit->distance : 10;
        // Samples the way in 50 places, the last at 98 percent, to show that no earlier touch was
        // passed over.
        for (int i = 0; i < 50; ++i) {
            const float step = reach * static_cast<float>(i) / 50;
            ASSERT_GT(Measure(Moved(moving, direction * step), standing).distance, -1e-4f);
        }
        if (!hit) continue;
        ++hits;
        const ShapeDistance there = Measure(Moved(moving, direction * hit->distance), standing);
        ASSERT_NEAR(there.distance, 0, 1e-3f);
        // A disc of radius 0 is a point, so this says that the reported point lies on the border
        // of the standing shape.
        ASSERT_NEAR(Measure({{ConvexPiece::Disc(hit->point, 0)}}, standing).distance, 0, 1e-3f);
        // The normal faces back against the motion, or at most stands square to it when the shapes
        // graze.
        ASSERT_LE(Dot(hit->normal, direction), 1e-3f);
    }
    EXPECT_GT(hits, 300);
}

TEST(ShapeTest, ARayFindsWhatItStartsIn) {
    const Shape box = {MakeBox({}, {2, 2}, 0, Place({0, 0}))};
    const ConvexPiece inside = ConvexPiece::Disc({0.5f, 0.5f}, 0), above = ConvexPiece::Disc({0.5f, 4}, 0);
    // The box reaches from -1 to 1, so the first point lies in it, and the second at y = 4 is 3
    // above its top.
    EXPECT_EQ(Cast({&inside, 1}, {0, -1}, 0.01f, box)->distance, 0);
    const auto hit = Cast({&above, 1}, {0, -1}, 100, box);
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->distance, 3, 1e-4f);
    EXPECT_NEAR(hit->point.y, 1, 1e-4f);
    EXPECT_TRUE(hit->normal == Vector2(0, 1));
    EXPECT_FALSE(Cast({&above, 1}, {0, -1}, 2.9f, box)) << "Too short";
    EXPECT_FALSE(Cast({&above, 1}, {0, 1}, 100, box)) << "Away from it";
}

TEST(ShapeTest, MirroredAndFlattenedPlacementsKeepTheirBounds) {
    // Unscaled, the box covers 0 to 2 by 0 to 4 from the place at (5, 10). Scale comes before the
    // turn: -2 makes x run from -4 to 0, and the quarter turn lays that along y, from 6 to 10, and
    // the height along x, from 1 to 5.
    const struct {
        Vector3 scale;
        float degrees;
        Rect expected;
    } cases[] = {
        {{1, 1, 1}, 0, {5, 10, 2, 4}},  {{-1, 1, 1}, 0, {3, 10, 2, 4}}, {{1, 1, 0}, 0, {5, 10, 2, 4}},
        {{0, 1, 1}, 0, {5, 10, 0, 4}},  {{0, 0, 0}, 0, {5, 10, 0, 0}},  {{1, 1, 1}, 90, {1, 10, 4, 2}},
        {{-2, 1, 1}, 90, {1, 6, 4, 4}},
    };
    for (const auto& c : cases) {
        const Rect bounds = GetBounds({{MakeBox({1, 2}, {2, 4}, 0, Place({5, 10}, c.degrees, c.scale))}});
        EXPECT_NEAR(bounds.x, c.expected.x, 1e-4f);
        EXPECT_NEAR(bounds.y, c.expected.y, 1e-4f);
        EXPECT_NEAR(bounds.width, c.expected.width, 1e-4f);
        EXPECT_NEAR(bounds.height, c.expected.height, 1e-4f);
    }
    // Round shapes take the larger scale.
    EXPECT_NEAR(GetBounds({{MakeCircle({}, 1, Place({}, 0, {-3, 1, 1}))}}).height, 6, 1e-4f);
    // The capsule's width follows the scale along x, 1 * 2, and its length the scale along y, 4 *
    // 1.
    const Rect capsule = GetBounds({{MakeCapsule({}, {1, 4}, CapsuleDirection::Vertical, Place({}, 0, {2, 1, 1}))}});
    EXPECT_NEAR(capsule.width, 2, 1e-4f);
    EXPECT_NEAR(capsule.height, 4, 1e-4f);
}

TEST(ShapeTest, OutlinesThatBendInwardsAreCutWithoutGaps) {
    Dice dice;
    std::vector<std::vector<Vector2>> outlines = {
        {{0, 0}, {4, 0}, {4, 4}, {3, 4}, {3, 1}, {1, 1}, {1, 4}, {0, 4}},  // a cup
        {{0, 4}, {1, 4}, {1, 1}, {3, 1}, {3, 4}, {4, 4}, {4, 0}, {0, 0}},  // the other way round
        {{0, 0}, {2, 0}, {4, 0}, {4, 2}, {4, 4}, {2, 4}, {0, 4}, {0, 2}},  // points within the sides
    };
    for (int star = 0; star < 20; ++star) {
        outlines.emplace_back();
        const int count = 5 + dice.Pick(30);
        // The angle only grows and the distance from (2, 2) varies, so the star bends inwards in
        // many places but never crosses itself.
        for (int i = 0; i < count; ++i)
            outlines.back().push_back(Vector2(2, 2) +
                                      Direction(static_cast<float>(i) * 2 * kPi / static_cast<float>(count)) *
                                          dice.Draw(0.3f, 2));
    }
    for (const auto& outline : outlines) {
        Shape shape;
        for (const auto& piece : CutIntoConvex(outline)) {
            ASSERT_LE(piece.size(), static_cast<size_t>(ConvexPiece::kMostPoints));
            shape.emplace_back(piece, 0);
        }
        for (int i = 0; i < 500; ++i) {
            // The field is a little larger than the outlines, so that points outside come up too.
            const Vector2 p(dice.Draw(-0.1f, 4.1f), dice.Draw(-0.1f, 4.1f));
            bool isInside = false;  // a ray to the right crosses the border an odd number of times
            for (size_t k = 0; k < outline.size(); ++k) {
                const Vector2 from = outline[k], to = outline[(k + 1) % outline.size()];
                // A side counts if exactly one end lies above the point, so a corner at the same
                // height isn't counted twice. Level sides fail that test first, which keeps the
                // division below from dividing by 0.
                if ((from.y > p.y) != (to.y > p.y) && p.x < from.x + (to.x - from.x) * (p.y - from.y) / (to.y - from.y))
                    isInside = !isInside;
            }
            // So close to a border rounding may decide either way, and the two methods may differ.
            if (std::abs(Measure({{ConvexPiece::Disc(p, 0)}}, shape).distance) < 1e-4f) continue;
            // A gap between pieces would fail here as a point within the outline that no piece
            // contains, and a piece across a hollow as the opposite.
            ASSERT_EQ(Contains(shape, p), isInside) << p.x << ", " << p.y;
        }
    }
}

}  // namespace
