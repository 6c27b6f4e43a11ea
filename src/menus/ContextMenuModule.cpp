#include "menus/ContextMenuModule.h"

#include "engine/math/Numbers.h"
#include "engine/tween/TransformTweens.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {

void ContextMenuModule::FindLooks() {
    if (std::exchange(_looksFound, true)) return;
    for (auto* renderer : interactionBase->GetGameObject().GetComponentsInChildren<SpriteRenderer>(Include::Inactive))
        _renderers.emplace_back(renderer);
    for (auto* image : interactionBase->GetGameObject().GetComponentsInChildren<Image>(Include::Inactive))
        _images.emplace_back(image);
}

void ContextMenuModule::Refresh(bool isActive, Color defaultDisabledTint) {
    if (!interactionBase) return;
    interactionBase->SetActive(isActive);
    FindLooks();
    const Color color = isActive                                  ? Color::white
                        : disabledTintUsage == TintUsage::Default ? defaultDisabledTint
                                                                  : disabledTint;
    for (const Ref<SpriteRenderer>& renderer : Live(_renderers)) SetDayColor(*renderer, color);
    for (const Ref<Image>& image : Live(_images)) image->color = color;
}

Vector3 ContextMenuModule::GetRestPlace(float distance) const {
    return GetOpenPlace() * (1 - Clamp01((1 - originOffset) * distance));
}

void ContextMenuModule::KillOwnTweens() {
    for (const Tween tween : {_positionTweener, _rotationTweener, _scaleTweener}) tween.Kill();
    KillTweens(interactionBase->GetTransform());
}

void ContextMenuModule::Show(float distance, float duration, float delay) {
    if (!interactionBase) return;
    KillOwnTweens();
    GameObject& button = interactionBase->GetGameObject();
    Transform& transform = button.GetTransform();
    if (!button.IsActiveSelf()) transform.SetLocalPosition(GetRestPlace(distance));
    if (enabled || active) button.SetActive(true);
    _positionTweener = TweenLocalPosition(transform, GetOpenPlace(), duration)
                           .SetDelay(delay)
                           .OnComplete(interactionBase.Get(), [tapped = interactionBase] { tapped->SetActive(true); });
    _rotationTweener = TweenLocalRotation(transform, {}, duration).SetDelay(delay);
    _scaleTweener = TweenScale(transform, 1, duration * 3).SetDelay(delay).SetEase(Ease::ElasticOut);
}

static void PutButtonAway(ContextMenuBase& button) {
    button.GetGameObject().SetActive(false);
    button.GetTransform().SetLocalPosition({});
}

void ContextMenuModule::Hide(float distance, float duration, float delay, float spin) {
    if (!interactionBase) return;
    KillOwnTweens();
    interactionBase->SetActive(false);
    Transform& transform = interactionBase->GetTransform();
    if (duration <= 0) {
        transform.SetLocalAngle(spin);
        transform.SetLocalScale({});
        return PutButtonAway(*interactionBase);
    }
    _positionTweener = TweenLocalPosition(transform, GetRestPlace(distance), duration)
                           .SetDelay(delay)
                           .OnComplete(interactionBase.Get(), [button = interactionBase] { PutButtonAway(*button); });
    _rotationTweener = TweenLocalRotation(transform, {0, 0, spin}, duration).SetDelay(delay);
    _scaleTweener = TweenScale(transform, 0, duration).SetDelay(delay);
}

bool ContextMenuModule::ShouldBeFlipped(FlipMode mode) {
    if (!interactionBase || mode == FlipMode::Never) return false;
    if (!cam) cam = Camera::GetMain();
    if (!cam) return false;
    Transform& transform = interactionBase->GetTransform();
    const float side = cam->GetTransform().GetPosition().x - transform.GetPosition().x;
    if (mode != FlipMode::IfOutsideScreen) return mode == FlipMode::IfOnRightSide ? side < 0 : side > 0;

    // Its extent is taken in the middle of the fan, at its full size.
    const Vector3 position = transform.GetLocalPosition(), scale = transform.GetLocalScale();
    const Quaternion rotation = transform.GetLocalRotation();
    transform.SetLocalPosition({});
    transform.SetLocalRotation({});
    transform.SetLocalScale({1, 1, 1});
    const Bounds bounds = interactionBase->GetBounds();
    transform.SetLocalPosition(position);
    transform.SetLocalRotation(rotation);
    transform.SetLocalScale(scale);
    const Rect screen = cam->GetPixelRect();
    return cam->WorldToScreenPoint(bounds.Min() + this->position).x <= screen.x ||
           cam->WorldToScreenPoint(bounds.Max() + this->position).x >= screen.x + screen.width;
}

}  // namespace Framework::Custom
