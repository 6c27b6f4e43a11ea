#include "app/ui/UIClickable.h"

#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"

namespace Framework::UI {

void UIClickable::OnClick(std::function<void()> callback) {
    if (!shakeOnTap) return callback();
    _tweener.Kill();
    _tweener = PunchScale(GetTransform(), {ShakeStrenght, ShakeStrenght, ShakeStrenght}, ShakeDuration, 2, 1)
                   .OnComplete(this, [this, callback = std::move(callback)] {
                       GetTransform().SetLocalScale(DefaultScale);
                       callback();
                   });
}

void UIButton::SetInteractable(bool interactable) {
    if (Button) Button->interactable = interactable;
}
void UIButton::OnPointerClick(const PointerEvent&) {
    OnClick([this] { Action.Invoke(); });
}

void UICloseButton::OnPointerClick(const PointerEvent&) {
    OnClick([this] {
        if (Target)
            Target->Hide();
        else
            Debug::LogWarning("### UICloseButton target is null.", this);
    });
}

}  // namespace Framework::UI
