#pragma once

#include "app/ui/buttons/ButtonEffect.h"
#include "engine/math/AnimationCurve.h"

namespace Framework::UI {

/// A movement of a button that designers call for.
class ButtonCustomAnimation : public Behaviour {
public:
    Ref<ButtonEffect> _button;
    Vector3 _scale;
    float _duration = 0.3f;
    AnimationCurve _effect;
    /// Also below a finger.
    bool overrideButtonAnimation = false;
    FrameworkEvent _onComplete, _onPlayed;

    WIRED void PlayButtonCustomEffect();
};

}  // namespace Framework::UI
