#pragma once

#include <memory>
#include <vector>

#include "engine/Marks.h"
#include "engine/math/Random.h"
#include "engine/math/Vector.h"

namespace Engine {

/// Where a shape lets particles begin. The numbers are stored.
enum class ParticleShapeType {
    Sphere = 0,  // a disc; outward
    Cone = 1,    // a line, as long as the disc is wide; upward, spread by the angle
    Circle = 2,  // the part of a disc that the arc covers, from the right against the clock; outward
    Box = 3,     // one unit wide and high, or as the scale says; upward
    Donut = 4,   // a ring as thick as its own radius says; out of the ring's middle
    Mesh = 6,    // resting on a mesh
};

/// Where on a mesh. The numbers are stored.
enum class ParticleMeshPlace { Vertex = 0, Edge = 1, Triangle = 2 };

/// A flat shape made of triangles, such as the outline of a picture: foam lies on all of it alike.
class ParticleMesh {
public:
    /// Three indices for each triangle.
    ParticleMesh(std::vector<Vector3> vertices, std::vector<uint16_t> triangles);

    const std::vector<Vector3>& GetVertices() const { return _vertices; }
    const std::vector<uint16_t>& GetTriangles() const { return _triangles; }
    Vector3 GetPoint(ParticleMeshPlace place, Random& random) const;

private:
    std::vector<Vector3> _vertices;
    std::vector<uint16_t> _triangles;
    std::vector<float> _areas;  // of each triangle and all before it
};

/// Where particles begin and which way they set off, in the plane of the picture.
struct RECORD ParticleShape {
    /// Off: all begin in the middle and go up.
    bool isOn = true;
    ParticleShapeType type = ParticleShapeType::Sphere;
    float radius = 1;
    /// The share of the radius that is used, from the rim inward: 0 the rim alone, 1 everything.
    float radiusThickness = 1;
    float donutRadius = 0.5f;
    float arc = 360;   // degrees
    float angle = 25;  // degrees to each side
    Vector3 scale{1, 1, 1};
    ParticleMeshPlace meshPlace = ParticleMeshPlace::Triangle;
    UNSAVED std::shared_ptr<const ParticleMesh> mesh;

    struct Start {
        Vector3 position, direction;
    };
    Start Draw(Random& random) const;
};

}  // namespace Engine
