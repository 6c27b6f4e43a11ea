#include "parts/modules/ModuleCameraMovement.h"

#include "framework/core/Debug.h"
#include "rooms/MainCameraController.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

Vector2 ModuleCameraMovement::GetPlace() const {
    const Vector3 place = _gameCamera ? _gameCamera->GetTransform().GetPosition() : Vector3();
    return {place.x, place.y};
}
void ModuleCameraMovement::MoveCameraX(float x, float duration) { MoveCameraXY(x, GetPlace().y, duration); }
void ModuleCameraMovement::MoveCameraY(float y, float duration) { MoveCameraXY(GetPlace().x, y, duration); }

void ModuleCameraMovement::MoveCameraXY(float x, float y, float duration) {
    if (!_roomManager) {
        Debug::LogWarning("Framework.Custom.ModuleCameraMovement no room manager found!");
        return;
    }
    if (_isMoving) return;
    DispatchStartedEvents();
    MainCameraController& view = _roomManager->GetGameCameraController();
    if (duration == 0) {
        using Limits = MainCameraController::Limits;
        view.MoveCamera(x, y, MainCameraController::Events::Silent, _ignoreRoomLimits ? Limits::Ignore : Limits::Keep);
        DispatchEndedEvents();
    } else {
        _tween = view.FreeTweenCamera(x, y, duration);
        _arrival = _tween.Completed().Add([this] { Camera_TweenComplete(); });
    }
}

void ModuleCameraMovement::StopCameraTween() {
    if (_roomManager) _roomManager->GetGameCameraController().StopTweenCamera();
    _tween.Kill();
}

void ModuleCameraMovement::DispatchStartedEvents() {
    _isMoving = true;
    OnMoveStarted();
}
void ModuleCameraMovement::DispatchEndedEvents() {
    _isMoving = false;
    OnMoveEnded();
}
void ModuleCameraMovement::Camera_TweenComplete() { DispatchEndedEvents(); }

}  // namespace Framework::Custom
