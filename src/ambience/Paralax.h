#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Moves layers sideways as the device is tilted, each a little further than the one before.
class Paralax : public Behaviour {
public:
    /// From the one that stays to the nearest.
    std::vector<Ref<GameObject>> layers;

    void OnUpdate() override;

private:
    float _acceleration = 0;
};

}  // namespace Framework::Custom
