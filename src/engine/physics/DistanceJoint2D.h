#pragma once

#include "engine/physics/AnchoredJoint2D.h"

namespace Engine {

/// Kept for saves; without effect.
class DistanceJoint2D : public AnchoredJoint2D {
public:
    DESIGNED bool autoConfigureDistance = true;
    DESIGNED float distance = 0;
    DESIGNED bool maxDistanceOnly = false;
};

}  // namespace Engine
