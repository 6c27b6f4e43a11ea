#include "app/ui/buttons/ButtonEffect.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::UI {

Tween ButtonEffectScaleData::TapEffect(Transform& target) const {
    return TweenScale(target, _tapScale, _tapEffectDuration).SetEase(_tapEffect);
}
Tween ButtonEffectScaleData::TappedEffect(Transform& target) const {
    return TweenScale(target, _tappedScale, _tappedEffectDuration).SetEase(_tappedEffect);
}
Tween ButtonEffectScaleData::TappedFailedEffect(Transform& target) const {
    return TweenScale(target, _failedTapScale, _failedTapEffectDuration).SetEase(_failedTapEffect);
}

void ButtonEffect::OnCreate() {
    ButtonBase::OnCreate();
    if (!effectData) effectData = _ownEffect = &DataAsset::Make<ButtonEffectScaleData>();
}

void ButtonEffect::OnDestroy() {
    ButtonBase::OnDestroy();
    if (_ownEffect) Destroy(_ownEffect.Get());
}

void ButtonEffect::Tap() {
    ButtonBase::Tap();
    DoEffect(effectData->TapEffect(GetTransform()), false);
}

void ButtonEffect::Tapped() {
    ButtonBase::Tapped();
    DoEffect(effectData->TappedEffect(GetTransform()), false);
}

void ButtonEffect::FailedTap() {
    ButtonBase::FailedTap();
    DoEffect(effectData->TappedFailedEffect(GetTransform()), true);
}

void ButtonEffect::CancelButtonPress(bool checkExternalCall) {
    _tween.Kill();
    ButtonBase::CancelButtonPress(checkExternalCall);
    FailedTap();
}

void ButtonEffect::OnFocus(bool hasFocus) {
    if (!hasFocus) CancelButtonPress(false);
}

void ButtonEffect::DoEffect(Tween effect, bool force) {
    _hasEffect = true;
    if (!force && _tween.IsPlaying()) {
        _tween.Completed().Clear();
        _tween.OnComplete(this, [this, effect] {
            _tween = effect;
            _hasEffect = false;
        });
        return;
    }
    _tween.Kill();
    _tween = effect;
}

}  // namespace Framework::UI
