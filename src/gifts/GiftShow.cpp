#include "gifts/GiftShow.h"

#include "engine/tween/TransformTweens.h"
#include "engine/tween/TweenTrack.h"
#include "engine/ui/WidgetTweens.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

constexpr float kBackgroundAlpha = 0.5f, kFadeSeconds = 1;
constexpr Vector2 kMiddle{0.5f, 0.5f};

void GiftShow::Rotator::Rotate(float showoffTime, const AnimationCurve& scaleCurve) const {
    if (!transform) return;
    transform->SetLocalScale({0, 0, 0});
    TweenScale(*transform, 1, showoffTime).SetEase(scaleCurve);
    TweenLocalRotation(*transform, {0, 0, 360}, duration, TurnMode::AddAboutObject)
        .SetEase(Ease::Linear)
        .SetLoops(Tween::kEndless);
}
void GiftShow::Rotator::Stop() const {
    if (transform) KillTweens(*transform);
}

Image* GiftShow::GetDarkBackground() const { return darkBG ? darkBG.Get() : GetComponentInChildren<Image>(); }

void GiftShow::Play(RectTransform& item, Vector3 position, float endScale, bool landsOnPivot) {
    if (isPlaying) return;
    isPlaying = true;
    GetGameObject().SetActive(true);
    if (Image* background = GetDarkBackground()) TweenAlpha(*background, kBackgroundAlpha, kFadeSeconds);
    for (const Rotator& rays : rotators) rays.Rotate(showoffTime, scaleCurveRay);
    if (enterEffect) enterEffect->SetLocalScale({0, 0, 0});

    _item = &item;
    _endPivot = landsOnPivot ? item.GetPivot() : kMiddle;
    _start = GetTransform().InverseTransformPoint(itemParent->GetPosition());
    _effectPosition = GetTransform().InverseTransformPoint(position);
    item.SetParent(itemParent.Get());
    item.SetLocalScale({1, 1, 1});
    itemParent->SetLocalScale({0, 0, 0});
    AnimationCurve growth = scaleCurveItem;
    if (!growth.IsEmpty()) growth.keys.back().value = endScale;
    TweenScale(*itemParent, 1, showoffTime).SetEase(growth);
    Fly(0);
    TweenNumber(*this, 0, 1, showoffTime, &GiftShow::Fly).SetEase(positionCurve).OnComplete(this, &GiftShow::EndEffect);

    PlayEverywhere(audioClip);
    onShow();
}

void GiftShow::Fly(float share) {
    if (!_item) return;
    _item->SetPivot(Blend(kMiddle, _endPivot, share));
    _item->SetPosition(GetTransform().TransformPoint(Blend(_start, _effectPosition, share)));
}

void GiftShow::EndEffect() {
    std::vector<Image*> fading;
    if (_item) _item->GetGameObject().GetComponentsInChildren(fading);
    if (Image* background = GetDarkBackground()) fading.push_back(background);
    for (Image* image : fading) TweenAlpha(*image, 0, kFadeSeconds);
    if (!enterEffect) return CallLater(&GiftShow::Stop, kFadeSeconds);

    enterEffect->SetPosition(GetTransform().TransformPoint(_effectPosition));
    enterEffect->SetLocalScale({1, 1, 1});
    TweenScale(*enterEffect, 2, showoffTime).OnComplete(this, &GiftShow::Stop);
    for (Image* image : enterEffect->GetGameObject().GetComponentsInChildren<Image>()) {
        image->color = Color::white;
        TweenAlpha(*image, 0, showoffTime);
    }
}

void GiftShow::Stop() {
    if (_item) Object::Destroy(&_item->GetGameObject());
    for (const Rotator& rays : rotators) rays.Stop();
    isPlaying = false;
    onHide();
    GetGameObject().SetActive(false);
}

}  // namespace Framework::Custom
