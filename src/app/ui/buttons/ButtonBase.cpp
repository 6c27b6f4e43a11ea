#include "app/ui/buttons/ButtonBase.h"

#include "engine/ui/Selectable.h"
#include "framework/managers/ManagerBase.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"

namespace Framework::UI {

void ButtonBase::OnCreate() {
    if (_canBeCooldown) buttons.emplace_back(this);
    _image = GetComponent<Image>();
    auto* sounds = _tapSound || _tappedSound ? FindManager<SoundManager>() : nullptr;
    if (sounds && !_audioController)
        _audioController = sounds->Allocate(_tapSound.Get(), lockController, false, &GetTransform());
}

void ButtonBase::OnDestroy() { std::erase(buttons, this); }

void ButtonBase::OnDisable() {
    // It will not hear the finger lift.
    if (std::exchange(_isPressed, false)) FailedTap();
}

std::vector<Image*> ButtonBase::GetChildImages() const {
    std::vector<Image*> images = GetGameObject().GetComponentsInChildren<Image>();
    std::erase(images, _image.Get());
    return images;
}

void ButtonBase::OnPointerDown(const PointerEvent&) {
    const std::vector<Ref<ButtonBase>> all = buttons;
    for (const Ref<ButtonBase>& other : Live(all))
        if (!(other == this)) other->CancelButtonPress(true);
    OnBeforePointerDown(this);
    _isPressed = true;
    Tap();
}

void ButtonBase::OnPointerUp(const PointerEvent& eventData) {
    if (!std::exchange(_isPressed, false)) return;
    if (_image && _image->GetRectTransform().ContainsScreenPoint(eventData.position))
        Tapped();
    else
        FailedTap();
}

void ButtonBase::Tap() {
    OnTap(this);
    PlaySound(_tapSound.Get());
}

void ButtonBase::Tapped() {
    if (!_image || !_image->takesTouches) return;
    PlaySound(_tappedSound.Get());
    _onTap.Invoke();
    OnTapped(this);
    StartCooldown();
}

void ButtonBase::PlaySound(AudioClip* clip) {
    if (!clip || !_audioController) return;
    _audioController->GetSource()->SetClip(clip);
    _audioController->Play();
}

void ButtonBase::CancelButtonPress(bool checkExternalCall) {
    if (auto* button = GetComponent<Selectable>()) button->CancelPress();
    _isPressed = false;
    if (!checkExternalCall || _canCooldownExternal) StartCooldown();
}

void ButtonBase::StartCooldown() {
    SetInteractibility(false);
    CallAnew(&ButtonBase::SetInteractibilityTrue, _cooldown);
}

void ButtonBase::SetInteractibility(bool isInteractible) {
    if (_image) _image->takesTouches = isInteractible;
}

// Several ------------------------------------------------------------------------------------------------------------

}  // namespace Framework::UI
