#include "engine/graphics/Ribbon.h"

#include <numbers>

namespace Engine {
namespace {

/// Where the band is cut across: its two edges, and how far along the texture it is.
struct Section {
    Vector3 left, right;
    float along;
    Color color;
};

Vector2 Turn(Vector2 v, float angle) {
    const float c = std::cos(angle), s = std::sin(angle);
    return {v.x * c - v.y * s, v.x * s + v.y * c};
}

Section Cut(const Ribbon::Point& point, Vector2 across, float along) {
    const Vector3 half(across * (point.width / 2));
    return {point.position + half, point.position - half, along, point.color};
}

/// A half circle beyond an end: sections that grow narrower. `outward` is -1 at the start and 1 at the end.
void AddCap(std::vector<Section>& sections, const Ribbon::Point& point, Vector2 direction, float outward, float along,
            int vertices) {
    const int steps = vertices / 2 + 1;
    const Vector2 across(-direction.y, direction.x);
    for (int i = 1; i <= steps; ++i) {
        const int step = outward < 0 ? steps + 1 - i : i;
        const float angle = std::numbers::pi_v<float> / 2 * step / steps;
        Ribbon::Point moved = point;
        moved.position += Vector3(direction * (outward * std::sin(angle) * point.width / 2));
        moved.width = point.width * std::cos(angle);
        sections.push_back(Cut(moved, across, along));
    }
}

/// Where two stretches meet. A gentle bend gets one slanting section; a sharp one turns around its inner side.
void AddBend(std::vector<Section>& sections, const Ribbon::Point& point, Vector2 before, Vector2 after, float along,
             int vertices) {
    const Vector2 across(-before.y, before.x);
    const float angle = std::atan2(before.x * after.y - before.y * after.x, Dot(before, after));
    if (std::abs(angle) < 1.7f && vertices == 0) {
        sections.push_back(Cut(point, Turn(across, angle / 2) / std::cos(angle / 2), along));
        return;
    }
    const int steps = std::max(vertices, 1);
    for (int i = 0; i <= steps; ++i) sections.push_back(Cut(point, Turn(across, angle * i / steps), along));
}

}  // namespace

void Ribbon::Build(std::vector<QuadVertex>& quads) const {
    quads.clear();
    static std::vector<Point> path;
    static std::vector<float> distances;
    static std::vector<Section> sections;
    path.clear();
    distances.clear();
    sections.clear();
    for (const Point& point : points) {
        const float step = path.empty() ? 0 : Vector2(point.position - path.back().position).Length();
        if (!path.empty() && step <= kShortestDirection) continue;
        distances.push_back(path.empty() ? 0 : distances.back() + step);
        path.push_back(point);
    }
    if (path.size() < 2) return;
    const bool closes = isLoop && path.size() > 2;
    if (closes) {
        distances.push_back(distances.back() + Vector2(path.front().position - path.back().position).Length());
        path.push_back(path.front());
    }

    const size_t last = path.size() - 1;
    const float length = isTiled ? 1 : distances.back();
    auto directionFrom = [&](size_t i) { return Vector2(path[i + 1].position - path[i].position).Normalized(); };
    const Vector2 first = directionFrom(0), final = directionFrom(last - 1);
    if (closes) {
        AddBend(sections, path[0], final, first, 0, cornerVertices);
    } else {
        if (capVertices > 0) AddCap(sections, path[0], first, -1, 0, capVertices);
        sections.push_back(Cut(path[0], {-first.y, first.x}, 0));
    }
    for (size_t i = 1; i < last; ++i)
        AddBend(sections, path[i], directionFrom(i - 1), directionFrom(i), distances[i] / length, cornerVertices);
    const float end = distances.back() / length;
    if (closes) {
        AddBend(sections, path[last], final, first, end, cornerVertices);
    } else {
        sections.push_back(Cut(path[last], {-final.y, final.x}, end));
        if (capVertices > 0) AddCap(sections, path[last], final, 1, end, capVertices);
    }

    for (size_t i = 1; i < sections.size(); ++i) {
        const Section &from = sections[i - 1], &to = sections[i];
        const Color32 start = ToColor32(from.color), stop = ToColor32(to.color);
        quads.push_back({from.right, {from.along, 0}, start});
        quads.push_back({to.right, {to.along, 0}, stop});
        quads.push_back({to.left, {to.along, 1}, stop});
        quads.push_back({from.left, {from.along, 1}, start});
    }
}

}  // namespace Engine
