#pragma once

#include "app/ui/UIClickable.h"
#include "engine/ui/Button.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::UI {

class UIButton : public UIClickable {
public:
    Ref<Engine::Button> Button;
    FrameworkEvent Action;

    bool IsInteractable() const { return Button && Button->interactable; }
    void SetInteractable(bool interactable);
    void OnPointerClick(const PointerEvent& eventData) override;
};

}  // namespace Framework::UI
