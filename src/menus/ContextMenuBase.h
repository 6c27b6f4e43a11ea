#pragma once

#include "engine/math/Rect.h"
#include "framework/events/FrameworkEvent.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// One button of a fan: something that can be tapped, wherever it lives.
class ContextMenuBase : public Behaviour {
public:
    Event<ContextMenuBase*, int> OnTap;
    FrameworkEvent tapped;
    /// Its place in the fan.
    int32_t index = 0;

    void Init(int newIndex) { index = newIndex; }
    virtual void Tap();
    virtual Bounds GetBounds() const { return {}; }
    /// Whether it can be tapped.
    virtual void SetActive(bool /*active*/) {}
};

}  // namespace Framework::Custom
