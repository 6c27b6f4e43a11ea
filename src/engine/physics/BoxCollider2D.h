#pragma once

#include "engine/physics/Collider2D.h"

namespace Engine {

class BoxCollider2D : public Collider2D {
public:
    DESIGNED Vector2 GetSize() const { return _size; }
    void SetSize(Vector2 size) {
        _size = size;
        Reshape();
    }
    // Kept for saves; without effect.
    DESIGNED bool usedByComposite = false;
    DESIGNED bool autoTiling = false;

protected:
    void MakeShape(const AffineTransform& toWorld, Shape& shape) const override {
        shape.push_back(MakeBox(GetOffset(), _size, GetEdgeRadius(), toWorld));
    }

private:
    Vector2 _size{1, 1};
};

}  // namespace Engine
