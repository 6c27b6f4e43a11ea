#pragma once

#include "engine/core/Object.h"

namespace Engine {

/// How a surface rubs and bounces. An asset that colliders and bodies share.
class PhysicsMaterial2D : public Object {
public:
    static constexpr float kUsualFriction = 0.4f;

    /// 0 falls dead, 1 comes back as fast as it hit.
    DESIGNED float bounciness = 0;
    DESIGNED float friction = kUsualFriction;
};

}  // namespace Engine
