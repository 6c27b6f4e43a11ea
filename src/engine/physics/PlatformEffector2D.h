/*
 * Holds plain public fields with default values and no methods of its own, so nothing here checks
 * a value or reacts when one is set.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/physics/Layers.h"

namespace Engine {

/// Kept for saves; without effect.
class PlatformEffector2D : public Behaviour {
public:
    DESIGNED bool useColliderMask = true;
    DESIGNED LayerMask colliderMask = LayerMask::All();
    DESIGNED float rotationalOffset = 0;
    DESIGNED bool useOneWay = true;
    DESIGNED bool useOneWayGrouping = false;
    DESIGNED float surfaceArc = 180;
    DESIGNED bool useSideFriction = false;
    DESIGNED bool useSideBounce = false;
    DESIGNED float sideArc = 1;
};

}  // namespace Engine
