#include "app/ui/UICloseButton.h"

#include "framework/core/Debug.h"

namespace Framework::UI {

void UICloseButton::OnPointerClick(const PointerEvent&) {
    OnClick([this] {
        if (Target)
            Target->Hide();
        else
            Debug::LogWarning("### UICloseButton target is null.", this);
    });
}

}  // namespace Framework::UI
