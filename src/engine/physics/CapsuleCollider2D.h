#pragma once

#include "engine/physics/Collider2D.h"

namespace Engine {

/// A box whose two ends along its direction are half circles.
class CapsuleCollider2D : public Collider2D {
public:
    DESIGNED Vector2 GetSize() const { return _size; }
    void SetSize(Vector2 size) {
        _size = size;
        Reshape();
    }
    DESIGNED CapsuleDirection GetDirection() const { return _direction; }
    void SetDirection(CapsuleDirection direction) {
        _direction = direction;
        Reshape();
    }

protected:
    void MakeShape(const AffineTransform& toWorld, Shape& shape) const override {
        shape.push_back(MakeCapsule(GetOffset(), _size, _direction, toWorld));
    }

private:
    Vector2 _size{1, 2};
    CapsuleDirection _direction = CapsuleDirection::Vertical;
};

}  // namespace Engine
