#pragma once

#include "app/ui/buttons/ButtonBase.h"
#include "engine/core/DataAsset.h"
#include "engine/math/AnimationCurve.h"
#include "engine/tween/Tween.h"

namespace Framework::UI {

/// How buttons move when they are pressed, tapped, and let go without a tap. This one keeps them still.
class ButtonEffectBaseData : public DataAsset {
public:
    virtual Tween TapEffect(Transform& /*target*/) const { return {}; }
    virtual Tween TappedEffect(Transform& /*target*/) const { return {}; }
    virtual Tween TappedFailedEffect(Transform& /*target*/) const { return {}; }
};

/// They shrink below the finger and spring back. Without a curve the movement is the usual one.
class ButtonEffectScaleData : public ButtonEffectBaseData {
public:
    AnimationCurve _tapEffect, _tappedEffect, _failedTapEffect;
    float _tapEffectDuration = 0.1f, _tappedEffectDuration = 0.1f, _failedTapEffectDuration = 0.1f;
    Vector3 _tapScale{0.7f, 0.7f, 0.7f}, _tappedScale{1, 1, 1}, _failedTapScale{1, 1, 1};

    Tween TapEffect(Transform& target) const override;
    Tween TappedEffect(Transform& target) const override;
    Tween TappedFailedEffect(Transform& target) const override;
};

/// A button that moves below the finger.
class ButtonEffect : public ButtonBase {
public:
    /// None: it shrinks a little.
    Ref<ButtonEffectBaseData> effectData;

    const Tween& GetTween() const { return _tween; }
    /// Follows on the movement that runs, or takes its place.
    void DoEffect(Tween effect, bool force);

    void CancelButtonPress(bool checkExternalCall) override;
    void OnCreate() override;
    void OnDestroy() override;
    void OnFocus(bool hasFocus) override;

protected:
    void Tap() override;
    void Tapped() override;
    void FailedTap() override;

private:
    Ref<ButtonEffectBaseData> _ownEffect;
    Tween _tween;
};

}  // namespace Framework::UI
