/*
 * Holds the settings of a surface effector as designed fields with default values; the class
 * declares no methods of its own that would use them.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/physics/Layers.h"

namespace Engine {

/// Kept for saves; without effect.
class SurfaceEffector2D : public Behaviour {
public:
    DESIGNED bool useColliderMask = true;
    DESIGNED LayerMask colliderMask = LayerMask::All();
    DESIGNED float speed = 1;
    DESIGNED float speedVariation = 0;
    DESIGNED float forceScale = 0.1f;
    DESIGNED bool useContactForce = false;
    DESIGNED bool useFriction = true;
    DESIGNED bool useBounce = true;
};

}  // namespace Engine
