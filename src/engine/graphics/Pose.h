#pragma once

#include <span>

#include "engine/core/Component.h"
#include "engine/graphics/gpu/Batcher.h"

namespace Engine {

/// Bends what is drawn of its object and of everything below: places, colliders and saves know nothing of it. A pose
/// below another one is bent by both. Kinds of poses say how. One that lies still costs nothing.
class Pose : public Behaviour {
public:
    bool IsBent() const { return _isBent || (_outer && _outer->IsBent()); }
    /// Moves what was drawn below it to where it is seen.
    void Apply(std::span<QuadVertex> vertices) const;

    void OnEnable() override;
    void OnDisable() override;

protected:
    /// From now on `Move` is asked before each frame is drawn, until it answers that all is at rest.
    void Wake();
    virtual bool Move(float seconds) = 0;
    /// Whether the poses above bend it too.
    virtual bool FollowsOthers() const { return true; }

    /// Where a step to the right and one upwards lead, seen from a point that stays in its place or moves by the way.
    void Bend(Vector2 pivot, Vector2 right, Vector2 up, Vector2 way = {});
    void Straighten() { _isBent = false; }

private:
    friend class DrawOrder;
    friend class RenderSystem;
    bool _isBent = false, _isMoving = false;
    Vector2 _right{1, 0}, _up{0, 1}, _origin;
    const Pose* _outer = nullptr;  // kept by the draw order
};

}  // namespace Engine
