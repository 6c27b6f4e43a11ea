#pragma once

#include "engine/physics/PolygonCollider2D.h"

namespace Framework::Custom {

/// Gives the particles on its object, or below it, the shape of an area.
class ParticleSystemPolygonShape : public Behaviour {
public:
    Ref<PolygonCollider2D> polygonCollider;
    /// The area is not needed for anything else, and touches nothing any more.
    bool destroyCollider = true;

    void OnStart() override;
};

}  // namespace Framework::Custom
