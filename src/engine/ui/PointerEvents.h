#pragma once

#include "engine/math/Vector.h"

namespace Engine {

/// What a finger does to a widget. Places are pixels of the screen.
struct PointerEvent {
    int fingerId;  // as the input knows it
    Vector2 position;
    Vector2 delta;  // since the last event of this finger
    Vector2 pressPosition;
};

// Components on a canvas implement what they care for. An event goes to the nearest object at or above the touched
// widget that has an enabled component for it, and to all such components there.

class IPointerDownHandler {
public:
    virtual ~IPointerDownHandler() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};

/// Goes to whoever got the finger's down, wherever the finger is by now. When the finger went on to drag something
/// else, or was taken away by the system, it lifts far outside the screen.
class IPointerUpHandler {
public:
    virtual ~IPointerUpHandler() = default;
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};

/// Down and up on the same widget, and no drag in between.
class IPointerClickHandler {
public:
    virtual ~IPointerClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};

class IDragHandler {
public:
    virtual ~IDragHandler() = default;
    virtual void OnBeginDrag(const PointerEvent& event) = 0;
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnEndDrag(const PointerEvent& event) = 0;
};

}  // namespace Engine
