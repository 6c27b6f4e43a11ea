#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// A basketball that hits it flies no further.
class ColliderSetBallVelocityZero : public Behaviour {
public:
    void OnCollisionEnter(const Collision2D& collision) override;
};

}  // namespace Framework::Custom
