#pragma once

#include "engine/physics/Collider2D.h"

namespace Engine {

/// Stays round under any scale: it takes the larger one.
class CircleCollider2D : public Collider2D {
public:
    DESIGNED float GetRadius() const { return _radius; }
    void SetRadius(float radius) {
        _radius = radius;
        Reshape();
    }

protected:
    void MakeShape(const AffineTransform& toWorld, Shape& shape) const override {
        shape.push_back(MakeCircle(GetOffset(), _radius, toWorld));
    }

private:
    float _radius = 0.5f;
};

}  // namespace Engine
