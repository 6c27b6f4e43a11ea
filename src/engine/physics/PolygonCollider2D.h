#pragma once

#include "engine/physics/Collider2D.h"

namespace Engine {

/// The area inside an outline, which may bend inwards.
class PolygonCollider2D : public Collider2D {
public:
    DESIGNED const std::vector<Vector2>& GetPoints() const { return _points; }
    void SetPoints(std::vector<Vector2> points);
    // Kept for saves; without effect.
    DESIGNED bool usedByComposite = false;
    DESIGNED bool autoTiling = false;

protected:
    void MakeShape(const AffineTransform& toWorld, Shape& shape) const override;

private:
    std::vector<Vector2> _points;
    std::vector<std::vector<Vector2>> _pieces;  // the same area, cut into convex parts
};

}  // namespace Engine
