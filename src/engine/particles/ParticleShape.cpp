/*
 * Draws a random starting point and direction for a particle. Draw picks the formula by type and
 * scales the point at the end, but not the direction. For a mesh it asks ParticleMesh, whose
 * constructor sums the triangle areas once, so that GetPoint can choose a triangle by its area
 * with a binary search.
 */
#include "engine/particles/ParticleShape.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/math/Numbers.h"

namespace Engine {
namespace {

constexpr float kRadians = std::numbers::pi_v<float> / 180;

Vector3 Direction(float degrees) { return {std::cos(degrees * kRadians), std::sin(degrees * kRadians)}; }

}  // namespace

ParticleMesh::ParticleMesh(std::vector<Vector3> vertices, std::vector<uint16_t> triangles)
    : _vertices(std::move(vertices)), _triangles(std::move(triangles)) {
    // Drops an incomplete last triangle: 7 indices become 6.
    _triangles.resize(_triangles.size() / 3 * 3);
    // A single index out of range discards all triangles; GetPoint then falls back to the
    // vertices.
    if (std::ranges::any_of(_triangles, [this](uint16_t index) { return index >= _vertices.size(); }))
        _triangles.clear();
    float sum = 0;
    for (size_t i = 0; i < _triangles.size(); i += 3) {
        const Vector3 a = _vertices[_triangles[i]], b = _vertices[_triangles[i + 1]], c = _vertices[_triangles[i + 2]];
        // Twice the area, which is enough because only proportions count. Doubled areas of 1 and 3
        // are stored as 1 and 4, and a draw of 2 then finds the second triangle.
        _areas.push_back(sum += Cross(b - a, c - a).Length());
    }
}

Vector3 ParticleMesh::GetPoint(ParticleMeshPlace place, Random& random) const {
    if (_vertices.empty()) return {};
    if (_triangles.empty() || place == ParticleMeshPlace::Vertex) return random.Pick(_vertices);
    const auto found = std::ranges::lower_bound(_areas, random.Share() * _areas.back());
    // Rounding must not lead past the last triangle.
    const size_t first = std::min<size_t>(found - _areas.begin(), _areas.size() - 1) * 3;
    Vector3 corners[3];
    for (int i = 0; i < 3; ++i) corners[i] = _vertices[_triangles[first + i]];
    float u = random.Share(), v = random.Share();
    if (place == ParticleMeshPlace::Edge) {
        const int start = random.Integer(0, 3);
        return corners[start] + (corners[(start + 1) % 3] - corners[start]) * u;
    }
    // Folds the far half of the parallelogram back onto the triangle: 0.8 and 0.5 become 0.2 and
    // 0.5.
    if (u + v > 1) {
        u = 1 - u;
        v = 1 - v;
    }
    return corners[0] + (corners[1] - corners[0]) * u + (corners[2] - corners[0]) * v;
}

ParticleShape::Start ParticleShape::Draw(Random& random) const {
    const Vector3 up(0, 1, 0);
    if (!isOn) return {{}, up};
    Start start{{}, up};
    switch (type) {
        case ParticleShapeType::Sphere:
        case ParticleShapeType::Circle: {
            start.direction = Direction(random.Share() * (type == ParticleShapeType::Circle ? arc : 360));
            // The root spreads them evenly over the area.
            const float inner = 1 - Clamp01(radiusThickness);
            // A thickness of 0.5 draws from 0.25 to 1, whose roots span 0.5 to 1 of the radius.
            start.position = start.direction * (radius * std::sqrt(random.Between(inner * inner, 1)));
            break;
        }
        case ParticleShapeType::Cone: {
            const float place = random.Between(-1, 1);
            start.position = {place * radius, 0};
            start.direction = Direction(90 - place * angle);
            break;
        }
        case ParticleShapeType::Box:
            start.position = {random.Between(-0.5f, 0.5f), random.Between(-0.5f, 0.5f)};
            break;
        case ParticleShapeType::Donut: {
            start.direction = Direction(random.Share() * 360);
            start.position =
                Direction(random.Share() * arc) * radius + start.direction * (donutRadius * std::sqrt(random.Share()));
            break;
        }
        case ParticleShapeType::Mesh:
            // Without a direction the start speed has no effect.
            start.direction = {};
            if (mesh) start.position = mesh->GetPoint(meshPlace, random);
            break;
    }
    start.position = start.position * scale;
    return start;
}

}  // namespace Engine
