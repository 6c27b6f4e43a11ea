#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Turns its object like a wheel when it moves sideways: the picture of a ball, the wheels of a car.
class Rolling : public Behaviour {
public:
    float radius = 0.36f;

    void OnEnable() override;
    void OnLateUpdate() override;

private:
    float _lastX = 0;
};

}  // namespace Framework::Custom
