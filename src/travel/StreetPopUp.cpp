/*
 * Runs one pop-up window from its copy to its end. A caller creates it, sets it up and animates
 * it; from then on a routine grows it, waits, shrinks it and destroys it. The button cuts that
 * short by putting the shrinking routine in place of the running one, under the same handle. Each
 * way to close ends in TellHidden, which empties the callback as it calls it.
 */
#include "travel/StreetPopUp.h"

#include "engine/core/Copy.h"
#include "engine/graphics/Camera.h"
#include "engine/math/Numbers.h"
#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

// Its place ----------------------------------------------------------------------------------------------------------

StreetPopUp* StreetPopUp::Create(const GameObject& popUpWindow, const Canvas& canvas, Vector2 touched) {
    GameObject& window = Copy(popUpWindow, canvas.GetTransform());
    window.GetTransform().SetPosition(touched + Vector2(0, 1));
    return window.GetComponent<StreetPopUp>();
}

void StreetPopUp::ClampInCamera(const PopupAnimationProperties& properties) {
    const Camera* camera = Camera::GetMain();
    if (!camera) return;
    const Vector2 middle = camera->GetTransform().GetPosition(), wanted = GetTransform().GetPosition();
    const float height = camera->orthographicSize;
    // How far the window's middle may lie from the camera's. With a half height of 5, an aspect of
    // 1.6 and offsets of 2.5 and 1.25 that is 5.5 across and 3.75 up or down, so a window wanted 7
    // to the right ends at 5.5.
    const Vector2 reach = Vector2(height * camera->GetAspect(), height) - properties.offsetFromCameraBounds;
    // Where the view is too small for both edges, the lower one counts.
    const Vector2 place(std::max(std::min(wanted.x, middle.x + reach.x), middle.x - reach.x),
                        std::max(std::min(wanted.y, middle.y + reach.y), middle.y - reach.y));
    GetTransform().SetPosition(place);
    // A coordinate within reach comes through min and max unchanged, so a window that wasn't moved
    // compares equal and keeps its tail.
    if (Tail) Tail->SetActive(place == wanted);
}

// What it shows ------------------------------------------------------------------------------------------------------

void StreetPopUp::Sign::SetPosition(Vector2 position) const {
    if (auto* rect = GameObject ? GameObject->GetComponent<RectTransform>() : nullptr)
        rect->SetAnchoredPosition(position);
}

void StreetPopUp::Setup(AppNavigationController* controller, const PopupAnimationProperties& properties) {
    Setup(static_cast<AppStatusController*>(controller), properties);
}

void StreetPopUp::Setup(AppStatusController* controller, const PopupAnimationProperties& properties) {
    const auto info = controller ? controller->GetInfoForPopup() : AppStatusController::PopupInfo();
    // Without a controller the town counts as not published, and the window says that it is still
    // to come.
    Setup(info.icon.Get(), info.sampleImages, controller && controller->IsAppPublished(), properties);
    if (controller) SetIcon(*controller);
}

void StreetPopUp::Setup(Sprite* icon, const std::vector<Ref<Sprite>>& sampleImages, bool isPublished,
                        const PopupAnimationProperties& properties) {
    _properties = properties;
    SetIcon(icon);
    SetComingSoonText(isPublished);
    SetSampleImages(sampleImages);
    if (OkButton) OkButton->OnClick.Add(this, &StreetPopUp::Hide);
}

void StreetPopUp::SetIcon(Sprite* icon) {
    if (Icon && icon) Icon->sprite = icon;
}
void StreetPopUp::SetIcon(AppStatusController& controller) { App::ShowIcon(Icon, controller.LoadIconAsync()); }

void StreetPopUp::SetComingSoonText(bool isPublished) {
    KarrowSign.SetPosition({0, isPublished ? -4.f : 0.f});
    if (!GameName) return;
    GameName->SetKey(isPublished ? "" : "coming_soon");
    GameName->GetGameObject().SetActive(!isPublished);
}

void StreetPopUp::SetSampleImages(const std::vector<Ref<Sprite>>& pictures) {
    // Goes as far as the shorter list: spare frames keep the template's picture, spare pictures
    // are left out.
    for (size_t i = 0; i < std::min(pictures.size(), SampleImages.size()); ++i)
        if (SampleImages[i]) SampleImages[i]->sprite = pictures[i];
}

// Coming and going ---------------------------------------------------------------------------------------------------

void StreetPopUp::Animate(const PopupAnimationProperties& properties) {
    _properties = properties;
    _coroutineShow = StartRoutine(IE_Show());
}

void StreetPopUp::Scale(Vector2 scale, Ease ease) {
    TweenScaleX(GetTransform(), scale.x, _properties.AnimationDuration).SetEase(ease);
    TweenScaleY(GetTransform(), scale.y, _properties.AnimationDuration).SetEase(ease);
}

Routine StreetPopUp::IE_Show() {
    Scale(_properties.EndScale, Ease::BounceOut);
    // The wait begins when the growing ends. With the default values that is 2 seconds here and 1
    // more to shrink.
    co_await Seconds{_properties.AnimationDuration + _properties.WaitTime};
    co_await IE_Hide();
}

Routine StreetPopUp::IE_Hide() {
    // The button may be touched while the window still grows; two tweens would then pull at the
    // same scale.
    KillTweens(GetTransform());
    Scale({}, Ease::BounceIn);
    co_await Seconds{_properties.AnimationDuration};
    DestroyMe();
    TellHidden();
}

/// At a touch of the tick, which counts once.
void StreetPopUp::Hide() {
    // Otherwise IE_Show would go on waiting and start a second IE_Hide.
    StopRoutine(_coroutineShow);
    // The button exists here, as its own click is what leads to this method.
    OkButton->interactable = false;
    _coroutineShow = StartRoutine(IE_Hide());
}

void StreetPopUp::Stop() {
    // When the routine has run out, IE_Hide has already told the listeners.
    if (!_coroutineShow.IsRunning()) return;
    StopRoutine(_coroutineShow);
    TellHidden();
}

void StreetPopUp::DestroyMe() { Object::Destroy(&GetGameObject()); }

// The callback is emptied before it runs, so OnDestroy, which follows IE_Hide or Stop, doesn't
// tell the same listeners again.
void StreetPopUp::TellHidden() { std::exchange(OnHideCallback, {})(); }

}  // namespace Framework::Custom
