#include "app/ui/UIButton.h"

namespace Framework::UI {

void UIButton::SetInteractable(bool interactable) {
    if (Button) Button->interactable = interactable;
}
void UIButton::OnPointerClick(const PointerEvent&) {
    OnClick([this] { Action.Invoke(); });
}

}  // namespace Framework::UI
