#include "menus/ContextMenuClickable.h"
#include "menus/ContextMenuUIButton.h"

namespace Framework::Custom {

void ContextMenuBase::Tap() {
    tapped.Invoke();
    OnTap(this, index);
}

void ContextMenuClickable::Init() {
    if (inited) return;
    clickable = GetComponent<Clickable>();
    if (!clickable) return;
    clickable->onPointerDown.Add(this, &ContextMenuClickable::Pressed);
    inited = true;
}

Bounds ContextMenuClickable::GetBounds() const {
    return clickable && clickable->clickableCollider ? clickable->clickableCollider->GetBounds() : Bounds();
}

void ContextMenuClickable::SetActive(bool active) {
    Init();
    if (clickable) clickable->SetEnabled(active);
}

void ContextMenuUIButton::OnCreate() { button = GetComponent<Button>(); }

void ContextMenuUIButton::SetActive(bool active) {
    if (button) button->interactable = active;
}

void ContextMenuUIButton::OnPointerDown(const PointerEvent&) {
    if (button && !button->interactable) return;
    Tap();
    if (coolDown <= 0 || !button) return;
    SetActive(false);
    CallLater(&ContextMenuUIButton::EndCoolDown, coolDown);
}

}  // namespace Framework::Custom
