#pragma once

#include "engine/core/Component.h"
#include "engine/math/AnimationCurve.h"
#include "engine/tween/Tween.h"
#include "framework/events/FrameworkEvent.h"

namespace Framework::Custom {

/// Moves its object along a line at a steady speed, and from the beginning again: a snail on a wall, an ant on its way.
class MovementWithSpeed : public Behaviour {
public:
    // Relative to the parent.
    Vector2 startValue, endValue;
    float speed = 1;
    AnimationCurve animationCurve;
    bool playOnStart = true;
    bool restartOnComplete = true;
    FrameworkEvent OnAnimationStarted, OnAnimationEnded, OnAnimationStopped;
    bool isOn = false;

    /// From where it is.
    WIRED void PlayTween();
    /// It stays where it is.
    WIRED void StopTween();

    void OnStart() override;

private:
    void OnComplete();

    Tween _tween;
};

}  // namespace Framework::Custom
