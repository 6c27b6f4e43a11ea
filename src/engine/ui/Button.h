#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/WiredCall.h"

namespace Engine {

/// Something to press. A click runs what scenes have wired, then what code has subscribed.
class Button : public Selectable, public IPointerClickHandler {
public:
    WiredCalls clickCalls;
    /// Clearing it leaves the wired calls in place.
    Event<> OnClick;

    void OnPointerClick(const PointerEvent& event) override;
    /// As a finger does, whether or not it is interactable.
    WIRED void Click();
};

}  // namespace Engine
