#include "menus/ContextMenuClickable.h"

namespace Framework::Custom {

void ContextMenuClickable::Init() {
    if (inited) return;
    clickable = GetComponent<Clickable>();
    if (!clickable) return;
    clickable->onPointerDown.Add(this, &ContextMenuClickable::Tap);
    inited = true;
}

Bounds ContextMenuClickable::GetBounds() const {
    return clickable && clickable->clickableCollider ? clickable->clickableCollider->GetBounds() : Bounds();
}

void ContextMenuClickable::SetActive(bool active) {
    Init();
    if (clickable) clickable->SetEnabled(active);
}

}  // namespace Framework::Custom
