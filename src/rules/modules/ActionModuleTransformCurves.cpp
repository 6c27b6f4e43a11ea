#include "rules/modules/ActionModuleTransformCurves.h"

#include "engine/math/Numbers.h"

namespace Framework::ActionModules {

void ActionModuleTransformCurves::Execute(Transform* target, const ActionBasicProperty& property) {
    ActionModule::Execute(target, property);
    if (target) Play(*target, property, true);
}

void ActionModuleTransformCurves::Revert(Transform* target, const ActionBasicProperty& property) {
    ActionModule::Revert(target, property);
    if (Transform* changed = target ? target : lastTarget.Get()) Play(*changed, property, false);
}

void ActionModuleTransformCurves::Play(Transform& target, const ActionBasicProperty& property, bool isForward) {
    _target = &target;
    const float delay = isForward ? property.inDelay : property.outDelay;
    for (Module& module : modules)
        if (module.enabled) PlayChannel(module, target, property.duration, wasPaused ? 0 : delay, isForward);
    if (modules.empty() || !modules[0].enabled) return;
    using Self = ActionModuleTransformCurves;
    const Tween first = modules[0]._y.IsActive() ? modules[0]._y : modules[0]._x;
    WhenComplete(first, isForward ? &Self::ExecuteEnd : &Self::RevertEnd);
}

void ActionModuleTransformCurves::PlayChannel(Module& module, Transform& target, float duration, float delay,
                                              bool isForward) {
    module._x.Kill();
    module._y.Kill();
    module._x = module._y = {};
    const Curves& curves = !isForward && module.separateSets ? module.curveRevert : module.curveExecute;
    const Vector2 end = isForward ? module.value : module.origin;
    const float progress = IsResuming() ? module.savedProgress : 0;
    module.savedProgress = 0;
    if (!ApproximatelyEqual(progress, 0)) Place(module, target, isForward ? module.origin : module.value);

    switch (module.type) {
        case AnimationType::Position:
            module._x = TweenX(target, end.x, duration);
            module._y = TweenY(target, end.y, duration);
            break;
        case AnimationType::LocalPosition:
            module._x = TweenLocalX(target, end.x, duration);
            module._y = TweenLocalY(target, end.y, duration);
            break;
        case AnimationType::Rotation:
            module._x = TweenRotation(target, {0, 0, -end.x}, duration, module.rotateMode);
            break;
        case AnimationType::LocalRotation:
            module._x = TweenLocalRotation(target, {0, 0, -end.x}, duration, module.rotateMode);
            break;
        case AnimationType::UniformScale:
            module._x = TweenScale(target, isForward ? module.value.x : 1, duration);
            break;
        case AnimationType::FreeScale:
            module._x = TweenScaleX(target, isForward ? module.value.x : 1, duration);
            module._y = TweenScaleY(target, isForward ? module.value.y : 1, duration);
            break;
    }
    module._x.SetDelay(delay).SetEase(curves.curveX);
    if (module._y.IsActive()) module._y.SetDelay(delay).SetEase(curves.curveY);
    if (!ApproximatelyEqual(progress, 0)) {
        module._x.JumpTo(progress);
        module._y.JumpTo(progress);
    }
    wasPaused = false;
}

void ActionModuleTransformCurves::Place(const Module& module, Transform& target, Vector2 start) {
    switch (module.type) {
        case AnimationType::Position:
            return target.SetPosition(start);
        case AnimationType::LocalPosition:
            return target.SetLocalPosition(start);
        case AnimationType::Rotation:
            return target.SetAngle(-start.x);
        case AnimationType::LocalRotation:
            return target.SetLocalAngle(-start.x);
        default:
            return target.SetLocalScale({1, 1, 1});
    }
}

void ActionModuleTransformCurves::Halt(bool finish) {
    wasPaused = true;
    if (_target) KillTweens(*_target, finish ? KillMode::Complete : KillMode::Leave);
    DispatchHaltEvent();
}

void ActionModuleTransformCurves::FinishRevert() {
    if (tweenStartTime >= 0) return;
    // The first channel ends the run, and whoever hears of that may start the next one.
    for (auto module = modules.rbegin(); module != modules.rend(); ++module)
        for (Tween tween : {module->_x, module->_y}) tween.Kill(KillMode::Complete);
}

void ActionModuleTransformCurves::BeforeSave(Rooms::Room* room) {
    ActionModule::BeforeSave(room);
    for (Module& module : modules)
        if (module._x.IsActive()) module.savedProgress = module._x.GetElapsed();
}

}  // namespace Framework::ActionModules
