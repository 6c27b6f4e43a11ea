#include "engine/ui/Button.h"

namespace Engine {

void Button::OnPointerClick(const PointerEvent&) {
    if (interactable && !IsPressCancelled()) Click();
}

void Button::Click() {
    const Ref<Button> self = this;
    WiredCall::RunAll(clickCalls);
    if (self) OnClick();
}

}  // namespace Engine
