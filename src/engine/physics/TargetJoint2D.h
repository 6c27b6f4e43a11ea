#pragma once

#include "engine/physics/Joint2D.h"

namespace Engine {

/// Kept for saves; without effect.
class TargetJoint2D : public Joint2D {
public:
    DESIGNED Vector2 anchor;
    DESIGNED Vector2 target;
    DESIGNED bool autoConfigureTarget = true;
    DESIGNED float maxForce = 10000;
    DESIGNED float dampingRatio = 1;
    DESIGNED float frequency = 5;
};

}  // namespace Engine
