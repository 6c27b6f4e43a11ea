#include "rooms/MainCameraController.h"

#include "engine/graphics/Screen.h"
#include "engine/math/Numbers.h"
#include "engine/tween/TransformTweens.h"
#include "rooms/Room.h"
#include "rooms/RoomManager.h"

namespace Framework::Core::Rooms {

MainCameraController::MainCameraController(RoomManager& roomManager) : _roomManager(roomManager) {}

Camera* MainCameraController::GetCamera() const {
    // The managers are awake before the camera is.
    if (!_gameCamera) _gameCamera = Camera::GetMain();
    return _gameCamera.Get();
}

float MainCameraController::GetCameraSize() const {
    return GetCamera() ? 2 * GetCamera()->orthographicSize * GetCamera()->GetAspect() : 0;
}
float MainCameraController::GetOrtographicSize() const { return GetCamera() ? GetCamera()->orthographicSize : 0; }
Vector2 MainCameraController::GetWorldPosition() const {
    return GetCamera() ? Vector2(GetCamera()->GetTransform().GetPosition()) : Vector2();
}

Vector2 MainCameraController::Clamp(const Room& room, Vector2 place) const {
    const float half = GetCameraSize() / 2, height = GetOrtographicSize();
    // In a room that is narrower than the view, the left or lower limit wins.
    if (place.x < room.LeftLimit + half)
        place.x = room.LeftLimit + half;
    else if (place.x > room.RightLimit - half)
        place.x = room.RightLimit - half;
    if (place.y < room.LowerLimit + height)
        place.y = room.LowerLimit + height;
    else if (place.y > room.UpperLimit - height)
        place.y = room.UpperLimit - height;
    return place;
}

Vector2 MainCameraController::GetAppliedOffset() const {
    if (!isCameraTweening) return _appliedOffset;
    const Vector2 way = _tweenEnd - _tweenStart, gone = GetWorldPosition() - _tweenStart;
    const float length = way.x * way.x + way.y * way.y;
    const float share = length > 0 ? Clamp01((way.x * gone.x + way.y * gone.y) / length) : 1;
    return _offsetAtStart + (_appliedOffset - _offsetAtStart) * share;
}

void MainCameraController::Place(Vector2 place) {
    Transform& camera = GetCamera()->GetTransform();
    camera.SetPosition({place.x, place.y, camera.GetPosition().z});
}

void MainCameraController::PlaceOnCurve(const Room& room, float x) {
    const float half = GetCameraSize() / 2;
    const float first = room.LeftLimit + half, last = room.RightLimit - half;
    const float time = first == last ? 0 : Clamp01((CameraMovementOffset.x + x - first) / (last - first));
    const float height = room.cameraMoveCurve.Evaluate(time);
    Place({CameraMovementOffset.x + x, GetOrtographicSize() + height * room.UpperLimit});
    _appliedOffset = {CameraMovementOffset.x, 0};
}

// At once -----------------------------------------------------------------------------------------------------------

void MainCameraController::MoveCamera(float x, Events events, Limits limits) {
    MoveCamera(x, GetPositionWithoutOffset().y, events, limits);
}

void MainCameraController::MoveCamera(float x, float y, Events events, Limits limits) {
    const Room* room = _roomManager.GetCurrentRoom();
    if (!room || !GetCamera()) return;
    Vector2 place = limits == Limits::Keep ? Clamp(*room, {x, y}) : Vector2(x, y);
    if (room->useCurvesForCameraMovement) {
        PlaceOnCurve(*room, place.x);
    } else {
        if (!room->enableVerticalSlide) place.y = GetPositionWithoutOffset().y;
        Place(place + CameraMovementOffset);
        _appliedOffset = CameraMovementOffset;
    }
    if (events == Events::Send) OnCameraMoved(place.x);
}

void MainCameraController::FreeMoveCamera(float x, float y) {
    if (GetCamera()) Place({x, y});
    _appliedOffset = {};
}

void MainCameraController::MoveCameraToInitialPosition(Room* room, float startLocationPercentage) {
    if (room && startLocationPercentage >= 0)
        startLocationPercentage = room->CalculateRealPositionPercentage(startLocationPercentage);
    _cameraTween.Kill();
    isCameraTweening = false;
    if (!room || !GetCamera()) return;
    RecalculateAspectForRoom(GetCamera(), room);
    if (!(startLocationPercentage >= 0)) startLocationPercentage = room->CameraPositionInRoom;
    const float x = room->LeftLimit + (room->RightLimit - room->LeftLimit) * startLocationPercentage;
    const Vector2 place{Clamp(*room, {x, 0}).x, GetOrtographicSize()};
    if (room->useCurvesForCameraMovement) {
        PlaceOnCurve(*room, place.x);
    } else {
        Place(place);
        _appliedOffset = {};
    }
    OnCameraMovedToInitialPosition(place.x);
}

// Over some time ----------------------------------------------------------------------------------------------------

Tween MainCameraController::TweenCamera(float x, Events events, float duration, Limits limits) {
    return TweenCamera(x, GetPositionWithoutOffset().y, events, duration, limits);
}

Tween MainCameraController::TweenCamera(float x, float y, Events events, float duration, Limits limits) {
    const Room* room = _roomManager.GetCurrentRoom();
    if (!room || !GetCamera()) return {};
    Vector2 place = limits == Limits::Keep ? Clamp(*room, {x, y}) : Vector2(x, y);
    if (!room->enableVerticalSlide) place.y = GetPositionWithoutOffset().y;
    _offsetAtStart = GetAppliedOffset();
    _appliedOffset = CameraMovementOffset;
    _tweenStart = GetWorldPosition();
    _tweenEnd = place + CameraMovementOffset;
    FreeTweenCamera(_tweenEnd.x, _tweenEnd.y, duration);
    isCameraTweening = true;
    _cameraTween.OnComplete(&_roomManager, [this, events, own = ++_tweenCount] {
        if (own == _tweenCount) isCameraTweening = false;  // one that began meanwhile still moves the view
        if (events == Events::Send) OnCameraTweenEnded();
    });
    if (events == Events::Send) OnCameraTweenStarted(place.x);
    return _cameraTween;
}

Tween MainCameraController::FreeTweenCamera(float x, float y, float duration) {
    if (!GetCamera()) return {};
    Transform& camera = GetCamera()->GetTransform();
    _cameraTween = TweenPosition(camera, {x, y, camera.GetPosition().z}, duration);
    _hasTween = true;
    return _cameraTween;
}

void MainCameraController::StopTweenCamera() {
    if (!_hasTween) return;
    _appliedOffset = GetAppliedOffset();
    isCameraTweening = false;
    OnCameraTweenEnded();
    _cameraTween.Kill();
    if (GetCamera()) KillTweens(GetCamera()->GetTransform());  // an older one would take the view on
}

void MainCameraController::FollowScreen() {
    const Room* room = _roomManager.GetCurrentRoom();
    const Vector2Int before = std::exchange(_screen, Screen::Get().size);
    if (before == _screen || before == Vector2Int() || !room || !GetCamera()) return;
    RecalculateAspectForRoom(GetCamera(), room);
    if (isCameraTweening)
        _screen = {-1, -1};  // where it arrives may be beyond the edge by now
    else
        MoveCamera(GetPositionWithoutOffset().x, Events::Send);
}

void MainCameraController::RecalculateAspectForRoom(Camera* camera, const Room* room) {
    if (!camera || !room) return;
    const Vector2Int screen = Screen::Get().size;
    const float ofScreen = static_cast<float>(screen.x) / static_cast<float>(screen.y);
    const float ofRoom = (room->RightLimit - room->LeftLimit) / (2 * camera->orthographicSize);
    if (ofScreen < ofRoom)
        camera->viewport = {0, 0, 1, 1};
    else if (ofScreen > ofRoom)
        camera->viewport = {(1 - ofRoom / ofScreen) * 0.5f, 0, ofRoom / ofScreen, 1};
}

}  // namespace Framework::Core::Rooms
