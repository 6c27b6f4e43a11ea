#include "gadgets/common/CameraCornerDrag.h"

#include "engine/tween/TransformTweens.h"

namespace Framework::Custom {

using Events = MainCameraController::Events;

// What the child holds ------------------------------------------------------------------------------------------------

CameraCornerDrag::HoldingDraggable::HoldingDraggable(Draggable& thing, const Camera& camera)
    : draggable(&thing), pixelPosition(camera.WorldToScreenPoint(thing.GetTransform().GetPosition())) {
    thing.SetEnabled(false);
    if (thing.draggableRigidbody2D) thing.draggableRigidbody2D->SetSimulated(false);
}

Vector3 CameraCornerDrag::HoldingDraggable::GetWorldPositionOnPlane(const Camera& camera, Vector3 screen, float z) {
    const Ray ray = camera.ScreenPointToRay({screen.x, screen.y});
    return ray.direction.z == 0 ? ray.origin : ray.origin + ray.direction * ((z - ray.origin.z) / ray.direction.z);
}

void CameraCornerDrag::HoldingDraggable::SnapToPosition(const Camera& camera) const {
    if (!draggable) return;
    const Vector3 place = camera.isOrthographic ? camera.ScreenToWorldPoint({pixelPosition.x, pixelPosition.y, 0})
                                                : GetWorldPositionOnPlane(camera, pixelPosition, 0);
    draggable->GetTransform().SetPosition({place.x, place.y, 0});
}

void CameraCornerDrag::HoldingDraggable::ReleaseDraggable() const {
    if (!draggable) return;
    draggable->SetEnabled(true);
    if (draggable->draggableRigidbody2D) draggable->draggableRigidbody2D->SetSimulated(true);
    draggable->BeginFall();
}

// Coming to the corner ------------------------------------------------------------------------------------------------

void CameraCornerDrag::OnStart() {
    _roomManager = FindManager<RoomManager>();
    _inputManager = FindManager<InputManager>();
    _defaultCamera = Camera::GetMain();
    if (_inputManager) _inputManager->ToggleInputs(true, false);
    if (cornerCamera) cornerCamera->SetEnabled(false);
}

void CameraCornerDrag::OnUpdate() {
    if (isInAnimation || !_roomManager || !_inputManager || !_defaultCamera || !leftTriggerPosition ||
        !rightTriggerPosition || !cornerTransform || !cornerCamera)
        return;
    const float x = _defaultCamera->GetTransform().GetPosition().x, half = GetView().GetCameraSize() / 2;
    const float left = leftTriggerPosition->GetTransform().GetPosition().x;
    const float right = rightTriggerPosition->GetTransform().GetPosition().x;
    if (x < left && x + half > left + 1)
        Turn(Side::Left);
    else if (x > right && x - half < right - 1)
        Turn(Side::Right);
}

float CameraCornerDrag::GetPlaceBehind(Side side) const {
    return side == Side::Left ? leftTriggerPosition->GetTransform().GetPosition().x - halfBackgroundXScale
                              : rightTriggerPosition->GetTransform().GetPosition().x + halfBackgroundXScale;
}

void CameraCornerDrag::Turn(Side from) {
    isInAnimation = true;
    _from = from;
    for (IInput* input : _inputManager->GetInputs())
        if (auto* thing = dynamic_cast<Draggable*>(input)) holdingDraggables.emplace_back(*thing, *_defaultCamera);
    _inputManager->ToggleInputs(false, true);

    cornerTransform->SetLocalEulerAngles({0, GetAngle(from), 0});
    const float wall = leftTriggerPosition->GetTransform().GetParent()->GetPosition().x;
    GetView()
        .TweenCamera(wall + (from == Side::Left ? -halfBackgroundXScale : halfBackgroundXScale), Events::Send, duration)
        .SetEase(Ease::Linear);
    CallLater(&CameraCornerDrag::HandleAnimationComplete, duration);
}

void CameraCornerDrag::HandleAnimationComplete() {
    ShowCorner(true);
    GetView().StopTweenCamera();
    const Side to = _from == Side::Left ? Side::Right : Side::Left;
    const float wall = leftTriggerPosition->GetTransform().GetParent()->GetPosition().x;
    GetView().MoveCamera(wall + (to == Side::Left ? -halfBackgroundXScale : halfBackgroundXScale), Events::Send);
    TweenLocalRotation(*cornerTransform, {0, GetAngle(to), 0}, rotationDuration).SetEase(Ease::Linear);
    CallLater(&CameraCornerDrag::HandleCornerAnimationComplete, rotationDuration);
}

void CameraCornerDrag::HandleCornerAnimationComplete() {
    ShowCorner(false);
    GetView()
        .TweenCamera(GetPlaceBehind(_from == Side::Left ? Side::Right : Side::Left), Events::Send, duration)
        .SetEase(Ease::Linear)
        .OnComplete(this, &CameraCornerDrag::EnableInput);
}

void CameraCornerDrag::ShowCorner(bool isShown) {
    if (_defaultCamera) _defaultCamera->SetEnabled(!isShown);
    cornerCamera->SetEnabled(isShown);
}

void CameraCornerDrag::OnLateUpdate() {
    if (!isInAnimation) return;
    const Camera& shown = cornerCamera->IsEnabled() ? *cornerCamera : *_defaultCamera;
    for (const HoldingDraggable& held : holdingDraggables) held.SnapToPosition(shown);
}

void CameraCornerDrag::EnableInput() {
    _inputManager->ToggleInputs(true, false);
    isInAnimation = false;
    for (const HoldingDraggable& held : std::exchange(holdingDraggables, {})) held.ReleaseDraggable();
}

void CameraCornerDrag::ComeToRest() {
    if (!isInAnimation) return;
    CancelCalls();
    GetView().StopTweenCamera();
    KillTweens(*cornerTransform);
    ShowCorner(false);
    const Room* room = _roomManager->GetCurrentRoom();
    const float x = _defaultCamera->GetTransform().GetPosition().x;
    const bool isLeft = !room || x - room->LeftLimit <= room->RightLimit - x;
    const Side side = isLeft ? Side::Left : Side::Right;
    GetView().MoveCamera(GetPlaceBehind(side), Events::Send);
    cornerTransform->SetLocalEulerAngles({0, GetAngle(side), 0});
    for (const HoldingDraggable& held : holdingDraggables) held.SnapToPosition(*_defaultCamera);
    EnableInput();
}

}  // namespace Framework::Custom
