#include "rooms/navigation/NavigatorBase.h"

#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"

namespace Framework::Core::Rooms {

void NavigatorBase::OnCreate() {
    managerRunner = ManagerRunner::FindManagerRunner();
    if (!managerRunner) {
        Debug::LogError(GetType().name + " could not find manager runner on " + GetName() + ". Find a framework dev!",
                        this);
        return;
    }
    GetTransform().SetLocalScale({1, 1, 1});
    _circleTransform = GetTransform().GetChild(0);
    if (_circleTransform) _arrowTransform = _circleTransform->GetChild(0);
}

void NavigatorBase::OnEnable() {
    if (!_circleTransform) return;
    _scaleTweener.Kill(KillMode::Complete);
    _circleTransform->SetLocalScale({});
    _scaleTweener = TweenScale(*_circleTransform, 1, scaleDuration)
                        .SetEase(Ease::ElasticOut)
                        .OnComplete(this, &NavigatorBase::BeginIdleLoop);
}

void NavigatorBase::BeginIdleLoop() {
    if (!doIdleTween || !_circleTransform) return;
    KillTweens();
    Tween sway = TweenLocalX(*_circleTransform, -idleStrength, idleDuration).SetLoops(Tween::kEndless);
    if (!idleCurve.IsEmpty()) sway.SetEase(idleCurve);
    if (!_arrowTransform) return;
    _arrowTransform->SetLocalScale({1, 1, 1});
    Engine::PunchScale(*_arrowTransform, {0.2f, -0.1f, 0}, idleDuration, 1, 1).SetLoops(Tween::kEndless);
}

void NavigatorBase::PunchScale() {
    if (_circleTransform)
        _scaleTweener = Engine::PunchScale(*_circleTransform, {clickScaleMultiplier, clickScaleMultiplier, 0}, 1, 4, 1);
}

void NavigatorBase::KillTweens() {
    _scaleTweener.Kill();
    if (_arrowTransform) Engine::KillTweens(*_arrowTransform);
    if (_circleTransform) Engine::KillTweens(*_circleTransform);
}

void NavigatorBase::OnDisable() {
    KillTweens();
    if (_arrowTransform) _arrowTransform->SetLocalScale({1, 1, 1});
}

}  // namespace Framework::Core::Rooms
