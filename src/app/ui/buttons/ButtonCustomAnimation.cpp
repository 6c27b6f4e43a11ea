#include "app/ui/buttons/ButtonCustomAnimation.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::UI {

void ButtonCustomAnimation::PlayButtonCustomEffect() {
    if (!_button || (!overrideButtonAnimation && _button->IsPressed())) return;
    _onPlayed.Invoke();
    _button->DoEffect(TweenScale(_button->GetTransform(), _scale, _duration)
                          .SetEase(_effect)
                          .OnComplete(this, [this] { _onComplete.Invoke(); }),
                      false);
}

}  // namespace Framework::UI
