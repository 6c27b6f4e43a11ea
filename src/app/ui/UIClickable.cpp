#include "app/ui/UIClickable.h"

#include "engine/tween/TransformTweens.h"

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

}  // namespace Framework::UI
