#pragma once

#include "engine/core/Component.h"

namespace Engine {

/// Base of components that give widgets their sizes and places, before each drawing while they are switched on.
class LayoutController : public Behaviour {
public:
    virtual void Arrange() = 0;
    /// Whether another one, further up, arranges this one with its own widgets.
    virtual bool IsArrangedFromAbove() const { return false; }

    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace Engine
