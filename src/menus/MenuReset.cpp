#include "menus/MenuReset.h"

#include "engine/particles/ParticleSystem.h"
#include "engine/tween/TweenTrack.h"
#include "framework/core/Debug.h"
#include "framework/sound/SoundManager.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void MenuReset::SetHoldLength(float seconds) {
    if (seconds > 0)
        _holdLength = seconds;
    else
        Debug::LogError("MenuReset has to be held for some time: a holdLength of 0 would reset the town at a touch",
                        this);
}

void MenuReset::OnStart() {
    for (const Transform* child : GetTransform().GetChildren())
        if (!_resetProgressImage) _resetProgressImage = child->GetComponentInChildren<Image>(Include::Inactive);
    if (!_resetProgressImage) {
        Debug::LogError("MenuReset needs a UI.Image on one of its children to make the progress bar!", this);
        GetGameObject().SetActive(false);
        return;
    }
    _resetProgressImage->takesTouches = false;
    _resetProgressImage->type = ImageType::Filled;
    _resetProgressImage->fillAmount = 0;
    _resetButton = GetComponentInChildren<MenuResetButton>();
    if (_resetButton) _resetButton->duration = _holdLength;
    OnResetInterrupted();
}

void MenuReset::OnPointerDown(const PointerEvent&) {
    if (_hold.IsActive() || !_resetProgressImage) return;
    if (_resetButton) _resetButton->BeginPress();
    _audioController = PlayEverywhere(audioClip, audioVolume);
    for (ParticleSystem* particles : GetGameObject().GetComponentsInChildren<ParticleSystem>()) particles->Play();
    _hold = TweenValue(
                *_resetProgressImage, [](const Image&) { return 0.f; },
                [](Image& ring, float progress) { ring.fillAmount = progress; }, 1.f, _holdLength)
                .SetEase(Ease::Linear)
                .OnComplete(this, &MenuReset::ResetAllRooms);
    OnResetBegin();
}

void MenuReset::OnPointerUp(const PointerEvent&) { EndPress(); }

void MenuReset::OnFocus(bool hasFocus) {
    if (!hasFocus) EndPress();
}

void MenuReset::EndPress() {
    if (!_resetProgressImage || (!_hold.IsActive() && _resetProgressImage->fillAmount == 0)) return;
    _hold.Kill();
    _resetProgressImage->fillAmount = 0;
    if (_resetButton) _resetButton->EndPress();
    if (_audioController) _audioController->Stop();
    _audioController = nullptr;
    for (ParticleSystem* particles : GetGameObject().GetComponentsInChildren<ParticleSystem>()) particles->Stop();
    OnResetInterrupted();
}

void MenuReset::ResetAllRooms() {
    OnResetEnd();
    auto* rooms = FindManager<RoomManager>();
    if (!rooms) return;
    EndPress();
    rooms->ResetAllRooms();
    rooms->SaveUnloadAndGoToMainMenu();
}

}  // namespace Framework::Custom
