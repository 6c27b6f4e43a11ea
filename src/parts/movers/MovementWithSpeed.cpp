#include "parts/movers/MovementWithSpeed.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

void MovementWithSpeed::OnStart() {
    if (playOnStart || isOn) PlayTween();
}

void MovementWithSpeed::PlayTween() {
    _tween.Kill();
    _tween = TweenLocalPosition(GetTransform(), endValue, 0)
                 .SetSpeed(speed)
                 .SetEase(animationCurve)
                 .OnComplete(this, &MovementWithSpeed::OnComplete);
    isOn = true;
    OnAnimationStarted.Invoke();
}

void MovementWithSpeed::StopTween() {
    _tween.Kill();
    isOn = false;
    OnAnimationStopped.Invoke();
}

void MovementWithSpeed::OnComplete() {
    OnAnimationEnded.Invoke();
    if (restartOnComplete) {
        GetTransform().SetLocalPosition(startValue);
        PlayTween();
    } else {
        isOn = false;
    }
}

}  // namespace Framework::Custom
