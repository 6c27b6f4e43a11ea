#pragma once

#include "engine/physics/Collider2D.h"

namespace Engine {

/// A line through some points, open at both ends.
class EdgeCollider2D : public Collider2D {
public:
    DESIGNED const std::vector<Vector2>& GetPoints() const { return _points; }
    void SetPoints(std::vector<Vector2> points) {
        _points = std::move(points);
        Reshape();
    }

protected:
    void MakeShape(const AffineTransform& toWorld, Shape& shape) const override {
        MakeEdges(_points, GetOffset(), GetEdgeRadius(), toWorld, shape);
    }

private:
    std::vector<Vector2> _points{{-0.5f, 0}, {0.5f, 0}};
};

}  // namespace Engine
