#include "menus/ContextMenuUIButton.h"

namespace Framework::Custom {

void ContextMenuUIButton::OnCreate() { button = GetComponent<Button>(); }

void ContextMenuUIButton::SetActive(bool active) {
    if (button) button->interactable = active;
}

void ContextMenuUIButton::OnPointerDown(const PointerEvent&) {
    if (button && !(button->IsEnabled() && button->interactable)) return;
    Tap();
    if (coolDown <= 0 || !button) return;
    SetActive(false);
    CallLater(&ContextMenuUIButton::EndCoolDown, coolDown);
}

}  // namespace Framework::Custom
