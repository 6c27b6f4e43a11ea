#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// Remembers how fast the last carried thing came through its trigger, upwards if positive.
class Karrow15CheckDraggableVelocity : public Behaviour {
public:
    float yVelocity = 0;

    void OnTriggerEnter(Collider2D& other) override;
};

}  // namespace Framework::Custom
