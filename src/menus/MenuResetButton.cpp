#include "menus/MenuResetButton.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

constexpr float kSpringBackTime = 0.1f;

Transform* MenuResetButton::GetArrow() const { return GetTransform().GetChild(0); }

void MenuResetButton::BeginPress() {
    if (Transform* arrow = GetArrow()) {
        KillTweens(*arrow);
        TweenLocalRotation(*arrow, {0, 0, -360}, duration, TurnMode::FullWay).SetEase(Ease::CircIn);
    }
}

void MenuResetButton::EndPress() {
    if (Transform* arrow = GetArrow()) {
        KillTweens(*arrow);
        TweenLocalRotation(*arrow, {}, kSpringBackTime).SetEase(Ease::BounceOut);
    }
}

}  // namespace Framework::Custom
