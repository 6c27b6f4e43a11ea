#include "phone/games/PhoneMiniGameAnimation.h"

#include "engine/tween/TransformTweens.h"
#include "engine/tween/TweenSequence.h"
#include "framework/core/Debug.h"
#include "framework/managers/DailyGiftManagerBase.h"
#include "framework/managers/MenuManagerBase.h"
#include "phone/PhoneSystemManager.h"
#include "phone/PhoneUI.h"
#include "phone/games/PhoneMiniGameUI.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

constexpr float kZoomSeconds = 1;  // for the turn, and as much again for the size
constexpr float kCameraDistance = -10;

void PhoneMiniGameAnimation::OnStart() {
    _inputManager = FindManager<InputManager>();
    if (_inputManager) _inputManager->ToggleInputs(true);
    if (!phoneMiniGameUI) Debug::LogWarning("Please asign a value to the phoneMiniGameUI variable", &GetGameObject());
    const auto* phone = FindManager<PhoneSystemManager>();
    if (phone && phone->GetPhoneUI())
        _uiCanvas = Canvas::FindAbove(*phone->GetPhoneUI());
    else
        Debug::LogWarning("Please asign a value to the phoneUiGameObject variable", &GetGameObject());
    _mainCamera = Camera::GetMain();
}

void PhoneMiniGameAnimation::OnDestroy() {
    if (_isRoomHidden) GiveBackRoom();
}

// The room and the game -----------------------------------------------------------------------------------------------

void PhoneMiniGameAnimation::HideRoomMenus() {
    _isRoomHidden = true;
    if (auto* gifts = FindManager<DailyGiftManagerBase>()) gifts->enableDailyGifts = false;
    if (_uiCanvas) _uiCanvas->SetEnabled(false);
    if (auto* menus = FindManager<MenuManagerBase>()) menus->ChangeToDisabled();
}

void PhoneMiniGameAnimation::GiveBackRoom() {
    _isRoomHidden = false;
    SwitchToMainCamera();
    if (auto* gifts = FindManager<DailyGiftManagerBase>()) gifts->enableDailyGifts = true;
    if (_uiCanvas) _uiCanvas->SetEnabled(true);
    const auto* rooms = FindManager<RoomManager>();
    auto* menus = FindManager<MenuManagerBase>();
    if (!rooms || !menus || !rooms->GetCurrentRoom()) return;
    menus->ChangeMenuToPreset(rooms->GetCurrentRoom()->menuPreset);
    menus->EnablePhoneButton();
}

void PhoneMiniGameAnimation::SwitchToGameCamera() {
    if (_inputManager) _inputManager->ToggleInputs(false);
    if (_mainCamera) _mainCamera->cullingMask = CONST_CULLING_MASK_NOTHING;
    if (!miniGameCamera) return;
    const float height = miniGameCamera->orthographicSize / GetTransform().GetLocalScale().x;
    miniGameCamera->GetTransform().SetLocalPosition({0, height, kCameraDistance});
    miniGameCamera->SetEnabled(true);
}

void PhoneMiniGameAnimation::SwitchToMainCamera() {
    if (_inputManager) _inputManager->ToggleInputs(true);
    if (miniGameCamera) miniGameCamera->SetEnabled(false);
    if (_mainCamera) _mainCamera->cullingMask = CONST_CULLING_MASK_EVERYTHING;
}

/// Otherwise what lies over the game is there.
void PhoneMiniGameAnimation::ShowPhone(bool isShown) {
    if (canvasTransform) canvasTransform->GetGameObject().SetActive(isShown);
    if (phoneMiniGameUI) phoneMiniGameUI->GetGameObject().SetActive(!isShown);
}

// The way -------------------------------------------------------------------------------------------------------------

void PhoneMiniGameAnimation::StartOpening() {
    HideRoomMenus();
    if (!canvasTransform) return FinishOpening();
    canvasTransform->GetGameObject().SetActive(true);
    _sequence.Kill();
    _sequence =
        TweenSequence(*canvasTransform)
            .Then(TweenLocalRotation(*canvasTransform, {0, 0, 90}, kZoomSeconds).SetEase(Ease::SineIn))
            .Then(TweenScale(*canvasTransform, scaledPhoneCanvasUniformScale, kZoomSeconds).SetEase(Ease::SineIn))
            .OnComplete(this, &PhoneMiniGameAnimation::FinishOpening);
}

void PhoneMiniGameAnimation::FinishOpening() {
    SwitchToGameCamera();
    ShowPhone(false);
    OnOpeningAnimationEnded();
}

void PhoneMiniGameAnimation::StartClosing() {
    SwitchToMainCamera();
    ShowPhone(true);
    if (!canvasTransform) return FinishClosing();
    _sequence.Kill();
    _sequence =
        TweenSequence(*canvasTransform)
            .Then(TweenScale(*canvasTransform, originalPhoneCanvasUniformScale, kZoomSeconds).SetEase(Ease::SineIn))
            .Then(TweenLocalRotation(*canvasTransform, {}, kZoomSeconds).SetEase(Ease::SineIn))
            .OnComplete(this, &PhoneMiniGameAnimation::FinishClosing);
}

void PhoneMiniGameAnimation::FinishClosing() {
    if (auto* phone = FindManager<PhoneSystemManager>()) phone->ShowPhoneUI();
    if (canvasTransform) canvasTransform->GetGameObject().SetActive(false);
    GiveBackRoom();
    OnClosingAnimationEnded();
}

void PhoneMiniGameAnimation::ForceCloseMiniGame(const std::string& taskId) {
    _sequence.Kill();
    if (phoneMiniGameUI) phoneMiniGameUI->GetGameObject().SetActive(false);
    if (canvasTransform) {
        canvasTransform->GetGameObject().SetActive(false);
        canvasTransform->SetLocalScale(Vector3::one * originalPhoneCanvasUniformScale);
        canvasTransform->SetLocalRotation({});
    }
    if (auto* phone = FindManager<PhoneSystemManager>()) {
        phone->EndJsonTask(taskId, "");
        if (phone->IsTaskActiveInCurrentGame(taskId)) phone->EndActiveTask();
    }
    GiveBackRoom();
}

}  // namespace Framework::Custom
