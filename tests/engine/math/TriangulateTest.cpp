/*
 * Cuts outlines into triangles and checks their count and the area they cover. Each outline is
 * tried in both directions.
 */
#include "engine/math/Triangulate.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Engine {
namespace {

// Adds up the signed areas of the triangles. A positive part means counterclockwise, so the check
// inside also refuses flat or flipped triangles. The loop adds 2 to the index because size() - 2
// would wrap round for an empty list.
float CoveredArea(const std::vector<Vector2>& outline, const std::vector<uint16_t>& triangles) {
    float area = 0;
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const Vector2 a = outline[triangles[i]], b = outline[triangles[i + 1]], c = outline[triangles[i + 2]];
        const float part = Cross(b - a, c - a).z / 2;
        EXPECT_GT(part, 0);
        area += part;
    }
    return area;
}

TEST(Triangulate, CoversTheOutlineWhicheverWayItRuns) {
    // An outline of n points gives n - 2 triangles, and one without area gives none. The second
    // outline is a 4 by 4 square less a notch of 4 * 3 / 2, which leaves 10.
    const struct {
        std::vector<Vector2> outline;
        size_t triangles;
        float area;
    } cases[] = {
        {{{0, 0}, {1, 0}, {1, 1}, {0, 1}}, 2, 1},
        {{{0, 0}, {4, 0}, {4, 4}, {2, 1}, {0, 4}}, 3, 10},                         // bends inwards
        {{{0, 0}, {3, 0}, {3, 3}, {2, 3}, {2, 1}, {1, 1}, {1, 3}, {0, 3}}, 6, 7},  // a U
        {{{0, 0}, {1, 0}, {2, 0}, {2, 2}, {0, 2}}, 3, 4},                          // a point on an edge
        {{{0, 0}, {1, 1}}, 0, 0},
        {{{0, 0}, {1, 1}, {2, 2}, {3, 3}}, 0, 0},
    };
    // Taken by copy, because the outline is reversed in place after its first pass.
    for (auto c : cases) {
        for (int way = 0; way < 2; ++way) {
            const auto triangles = Triangulate(c.outline);
            EXPECT_EQ(triangles.size() / 3, c.triangles);
            EXPECT_FLOAT_EQ(CoveredArea(c.outline, triangles), c.area);
            std::reverse(c.outline.begin(), c.outline.end());
        }
    }
}

}  // namespace
}  // namespace Engine
