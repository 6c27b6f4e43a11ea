#include "engine/math/Triangulate.h"

#include <algorithm>
#include <numeric>

namespace Engine {
namespace {

/// Twice the area; positive when the three run counter-clockwise.
float Area(Vector2 a, Vector2 b, Vector2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

bool Covers(Vector2 a, Vector2 b, Vector2 c, Vector2 point) {
    return Area(a, b, point) >= 0 && Area(b, c, point) >= 0 && Area(c, a, point) >= 0;
}

bool SamePlace(Vector2 a, Vector2 b) { return a.x == b.x && a.y == b.y; }

}  // namespace

/// Cuts off one ear after another: a corner that bends outwards and whose triangle holds no other corner.
std::vector<uint16_t> Triangulate(std::span<const Vector2> outline) {
    std::vector<uint16_t> triangles;
    if (outline.size() < 3) return triangles;
    std::vector<uint16_t> rest(outline.size());
    std::iota(rest.begin(), rest.end(), 0);
    float area = 0;
    for (size_t i = 0; i < outline.size(); ++i) area += Area({}, outline[i], outline[(i + 1) % outline.size()]);
    if (area < 0) std::reverse(rest.begin(), rest.end());

    size_t corner = 0, refused = 0;
    while (rest.size() > 2) {
        const size_t count = rest.size();
        corner %= count;
        const uint16_t before = rest[(corner + count - 1) % count], tip = rest[corner],
                       after = rest[(corner + 1) % count];
        const Vector2 a = outline[before], b = outline[tip], c = outline[after];
        const bool isEar =
            Area(a, b, c) > 0 && std::none_of(rest.begin(), rest.end(), [&](uint16_t other) {
                const Vector2 point = outline[other];
                return !SamePlace(point, a) && !SamePlace(point, b) && !SamePlace(point, c) && Covers(a, b, c, point);
            });
        // An outline that crosses itself or lies in one line can run out of ears: then any corner goes.
        if (!isEar && ++refused <= count) {
            ++corner;
            continue;
        }
        if (Area(a, b, c) > 0) triangles.insert(triangles.end(), {before, tip, after});
        rest.erase(rest.begin() + static_cast<std::ptrdiff_t>(corner));
        refused = 0;
    }
    return triangles;
}

}  // namespace Engine
