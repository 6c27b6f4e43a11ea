#include "rules/modules/ActionModulePunch.h"

namespace Framework::ActionModules {

void ActionModuleSwing::Execute(Transform* target, const ActionBasicProperty& property) {
    if (target) {
        _tween.Kill();
        _target = target;
        _tween = Swing(*target, property.duration).SetDelay(property.inDelay);
        if (loop)
            _tween.SetLoops(Tween::kEndless);
        else
            WhenComplete(_tween, &ActionModuleSwing::ExecuteEnd);
    }
    ActionModule::Execute(target, property);
}

void ActionModuleSwing::Revert(Transform* target, const ActionBasicProperty& property) {
    Transform* moved = target ? target : lastTarget.Get();
    _tween.Kill();
    if (revertSpeed == 0) {
        Warn(" revert speed can not be 0! Please set an appropiate value.");
    } else if (moved) {
        _target = moved;
        const PunchType type = GetSwingType();
        _tween = type == PunchType::rotation ? TweenRotation(*moved, origin, 0)
                 : type == PunchType::scale  ? TweenScale(*moved, origin, 0)
                                             : TweenPosition(*moved, origin, 0);
        _tween.SetSpeed(revertSpeed);
        WhenComplete(_tween, &ActionModuleSwing::RevertEnd);
    }
    ActionModule::Revert(target, property);
}

void ActionModuleSwing::Halt(bool) {
    if (_target) KillTweens(*_target);
    DispatchHaltEvent();
}

Tween ActionModulePunch::Swing(Transform& target, float seconds) {
    switch (punchType) {
        case PunchType::position:
            return PunchPosition(target, strength, seconds, vibrato, elasticity);
        case PunchType::scale:
            return PunchScale(target, strength, seconds, vibrato, elasticity);
        case PunchType::rotation:
            return PunchRotation(target, {0, 0, strength.x}, seconds, vibrato, elasticity);
    }
    return {};
}

Tween ActionModuleShake::Swing(Transform& target, float seconds) {
    const ShakeFade fade = fadeOut ? ShakeFade::FadeOut : ShakeFade::Steady;
    switch (shakeType) {
        case ShakeType::position:
            return ShakePosition(target, strength, seconds, vibrato, randomness, fade);
        case ShakeType::scale:
            return ShakeScale(target, strength, seconds, vibrato, randomness, fade);
        case ShakeType::rotation:
            return ShakeRotation(target, {0, 0, strength.x}, seconds, vibrato, randomness, fade);
    }
    return {};
}

}  // namespace Framework::ActionModules
