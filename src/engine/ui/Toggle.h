#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/WiredCall.h"

namespace Engine {

/// A switch that stays on or off.
class Toggle : public Selectable, public IPointerClickHandler {
public:
    /// Seen only while the toggle is on, such as a tick.
    Ref<Graphic> mark;
    WiredCalls changeCalls;
    /// The new state. Raised only when it differs, whether a finger or code changed it.
    Event<bool> OnChanged;

    DESIGNED bool IsOn() const { return _isOn; }
    WIRED void SetOn(bool isOn);

    void OnPointerClick(const PointerEvent& event) override;
    void OnEnable() override;

private:
    void ShowMark();

    SAVED bool _isOn = false;
};

}  // namespace Engine
