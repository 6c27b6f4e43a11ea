#pragma once

#include "engine/core/Component.h"
#include "engine/math/Rect.h"
#include "engine/physics/PhysicsMaterial2D.h"
#include "engine/physics/Shape.h"

namespace Engine {

class Rigidbody2D;
struct ColliderEntry;

/// Gives an object a shape that others bump into, or, as a trigger, one that only notices them. It belongs to the
/// nearest body at or above it; without one it stands still as a part of the room.
///
/// All answers come from the transforms as they stand at this moment, also while the collider is switched off.
class Collider2D : public Behaviour {
public:
    DESIGNED bool IsTrigger() const { return _isTrigger; }
    void SetTrigger(bool isTrigger);
    DESIGNED Vector2 GetOffset() const { return _offset; }
    void SetOffset(Vector2 offset);
    /// None takes the body's.
    DESIGNED const Ref<PhysicsMaterial2D>& GetMaterial() const { return _material; }
    void SetMaterial(Ref<PhysicsMaterial2D> material);
    /// Lets an effector on the same object act on what it meets.
    DESIGNED bool usedByEffector = false;

    /// The nearest body at or above its object, or none.
    Rigidbody2D* GetBody() const;

    /// The upright box around it, in the world. Rounded edges stand out of it by GetEdgeRadius.
    Bounds GetBounds() const;
    DESIGNED float GetEdgeRadius() const { return _edgeRadius; }
    void SetEdgeRadius(float radius);
    bool ContainsPoint(Vector2 point) const { return Contains(GetShape(), point); }
    bool IsTouching(const Collider2D& other) const { return Overlap(GetShape(), other.GetShape()); }
    /// How far they are from each other, below 0 when they overlap. This collider is A.
    ShapeDistance GetDistance(const Collider2D& other) const { return Measure(GetShape(), other.GetShape()); }
    /// The shape where it stands in the world.
    const Shape& GetShape() const;

    void OnEnable() override;
    void OnDisable() override;
    /// Physical parts are ready before the scripts beside them wake up.
    int GetHookOrder() const override { return -10000; }

protected:
    /// Adds the convex pieces that it is made of, in the world.
    virtual void MakeShape(const AffineTransform& toWorld, Shape& shape) const = 0;
    /// To be called after each change of what MakeShape reads.
    void Reshape();

private:
    friend class AreaEffector2D;
    friend class PhysicsWorld;

    Vector2 _offset;
    float _edgeRadius = 0;
    bool _isTrigger = false;
    Ref<PhysicsMaterial2D> _material;

    mutable Shape _shape;
    mutable uint32_t _shapeVersion = 0;  // of the transform; 0 when the shape has to be made anew
    ColliderEntry* _entry = nullptr;     // while it takes part in the physical world
};

}  // namespace Engine
