#include "gadgets/common/RoomVerticalSlider.h"

#include "framework/extensions/ComponentExtensions.h"
#include "framework/managers/PhoneSystemManagerBase.h"
#include "framework/managers/SlideManager.h"
#include "lighting/FlatLightStatic.h"
#include "rooms/MainCameraController.h"
#include "rooms/RoomManager.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float kFadeSeconds = 0.5f;
constexpr float kCenterWidth = 5;  // to each side of the trigger

void RoomVerticalSlider::OnCreate() {
    _roomManager = FindManager<RoomManager>();
    _gameCamera = Camera::GetMain();
    if (!_roomManager) return;
    MainCameraController& view = _roomManager->GetGameCameraController();
    view.OnCameraMoved.Add(this, &RoomVerticalSlider::HandleCameraMoved);
    view.OnCameraMovedToInitialPosition.Add(this, &RoomVerticalSlider::HandleCameraMoved);
    _roomManager->OnRoomLoaded.Add(this, &RoomVerticalSlider::HandleRoomLoaded);
    if (auto* phone = FindManager<Managers::PhoneSystemManagerBase>())
        phone->OnVehicleMovedToInitialPosition.Add(this, &RoomVerticalSlider::NoteThatItIsDown);
    _roomToChangeValue = _roomManager->GetCurrentRoom();
    _originalDisableSlideValue = _roomToChangeValue && _roomToChangeValue->disableSlide;
    _movementModule.emplace(_roomManager.Get(), _gameCamera.Get(), ignoreRoomLimits);
    _movementModule->OnMoveEnded.Add(this, &RoomVerticalSlider::HandleArrived);
    for (const Ref<GameObject>& button : {upButton, downButton})
        if (auto* clickable = button ? button->GetComponent<Clickable>() : nullptr)
            clickable->onPointerDown.Add(this, &RoomVerticalSlider::HandleTap);
    Fade(downButton, false);
}

/// The room's own setting outlives the room's objects.
void RoomVerticalSlider::OnDestroy() {
    if (_isUp) SetSwipeLock(_originalDisableSlideValue);
}

void RoomVerticalSlider::SetSwipeLock(bool isLocked) {
    if (disableSlideOnToggle && _roomToChangeValue) _roomToChangeValue->disableSlide = isLocked;
}

// The buttons ---------------------------------------------------------------------------------------------------------

/// A button that cannot be seen takes no taps.
void RoomVerticalSlider::Fade(const Ref<GameObject>& button, bool fadeIn) {
    if (!button) return;
    if (auto* clickable = button->GetComponent<Clickable>()) clickable->SetEnabled(fadeIn);
    if (auto* picture = button->GetComponentInChildren<SpriteRenderer>())
        FlatLight::TweenDayAlpha(*picture, fadeIn ? 1 : 0, kFadeSeconds);
}

bool RoomVerticalSlider::CheckCameraPosition(float x) const {
    switch (position) {
        case Position::Left:
            return std::trunc(x) <= std::trunc(xTrigger);
        case Position::Right:
            return std::trunc(x) >= std::trunc(xTrigger);
        default:
            return std::abs(xTrigger - x) < kCenterWidth;
    }
}

void RoomVerticalSlider::HandleCameraMoved(float x) {
    if (_fading || _isUp || !upButton) return;
    const auto* clickable = upButton->GetComponent<Clickable>();
    const bool isHere = CheckCameraPosition(x);
    if (!clickable || clickable->IsEnabled() == isHere) return;
    _fading = true;
    CallLater(&RoomVerticalSlider::EndFading, kFadeSeconds);
    Fade(upButton, isHere);
}

void RoomVerticalSlider::EndFading() {
    _fading = false;
    // Meanwhile the view may have moved on.
    if (_gameCamera) HandleCameraMoved(_gameCamera->GetTransform().GetPosition().x);
}

void RoomVerticalSlider::HandleRoomLoaded(Room*) {
    if (_gameCamera) Fade(upButton, !_isUp && CheckCameraPosition(_gameCamera->GetTransform().GetPosition().x));
}

// The way -------------------------------------------------------------------------------------------------------------

void RoomVerticalSlider::HandleTap(DownInputData) {
    if (!_roomManager->IsLoadingRoom()) ToggleCamera(1);
}

void RoomVerticalSlider::ToggleCamera(float duration) {
    if (!_movementModule || _movementModule->IsMoving()) return;
    const float x = _isUp ? originalX : gotoX, y = _isUp ? originalY : goToY;
    if (gotoX > 0 && goToY > 0)
        _movementModule->MoveCameraXY(x, y, duration);
    else if (gotoX > 0 && goToY == 0)
        _movementModule->MoveCameraX(x, duration);
    else if (gotoX == 0 && goToY > 0)
        _movementModule->MoveCameraY(y, duration);
    if (auto* slide = FindManager<Managers::SlideManager>()) slide->Stop();
    _isUp = !_isUp;
    SetSwipeLock(_isUp || _originalDisableSlideValue);
    Fade(upButton, !_isUp);
    Fade(downButton, _isUp);
}

/// Nothing pans up there. What was let go on the way would lie beside the view for good.
void RoomVerticalSlider::HandleArrived() {
    if (!_isUp || !disableSlideOnToggle || !_gameCamera) return;
    const Rect view = CalculateMainCameraBounds();
    for (Draggable* thing : World::Get().scenes.FindAll<Draggable>()) {
        // What stands on a board stays there, and what a finger carries comes along.
        const Transform* parent = thing->GetTransform().GetParent();
        const bool isLoose = parent ? parent->GetGameObject().GetLayer() == Layers::Floor : !thing->IsInHand();
        const float y = thing->GetTransform().GetPosition().y;
        if (isLoose && y >= view.y && y < view.Max().y) thing->BringIntoView();
    }
}

void RoomVerticalSlider::ComeToRest() {
    if (!_isUp && !(_movementModule && _movementModule->IsMoving())) return;
    _movementModule->StopCameraTween();
    if (_movementModule->IsMoving()) _movementModule->Camera_TweenComplete();
    if (_gameCamera)
        _roomManager->GetGameCameraController().FreeMoveCamera(_gameCamera->GetTransform().GetPosition().x, originalY);
    NoteThatItIsDown();
}

void RoomVerticalSlider::NoteThatItIsDown() {
    _isUp = false;
    SetSwipeLock(_originalDisableSlideValue);
    Fade(upButton, true);
    Fade(downButton, false);
}

}  // namespace Framework::Custom
