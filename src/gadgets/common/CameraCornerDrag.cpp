#include "gadgets/common/CameraCornerDrag.h"

#include "engine/graphics/RenderTarget.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/tween/TransformTweens.h"
#include "gadgets/common/IRemoteControl.h"
#include "parts/modules/ModuleCameraCapture.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

using Events = MainCameraController::Events;

// What the child holds ------------------------------------------------------------------------------------------------

CameraCornerDrag::HoldingDraggable::HoldingDraggable(Transform& thing, const Camera& camera)
    : place(&thing), pixelPosition(camera.WorldToScreenPoint(thing.GetPosition())) {}

CameraCornerDrag::HoldingDraggable::HoldingDraggable(Draggable& thing, const Camera& camera, bool keepItDisabled)
    : HoldingDraggable(thing.GetTransform(), camera) {
    if (!keepItDisabled) draggable = &thing;
    thing.SetEnabled(false);
    if (thing.draggableRigidbody2D) thing.draggableRigidbody2D->SetSimulated(false);
}

Vector3 CameraCornerDrag::HoldingDraggable::GetWorldPositionOnPlane(const Camera& camera, Vector3 screen, float z) {
    const Ray ray = camera.ScreenPointToRay({screen.x, screen.y});
    return ray.direction.z == 0 ? ray.origin : ray.origin + ray.direction * ((z - ray.origin.z) / ray.direction.z);
}

void CameraCornerDrag::HoldingDraggable::SnapToPosition(const Camera& camera) const {
    if (!place) return;
    const Vector3 there = camera.isOrthographic ? camera.ScreenToWorldPoint({pixelPosition.x, pixelPosition.y, 0})
                                                : GetWorldPositionOnPlane(camera, pixelPosition, 0);
    place->SetPosition({there.x, there.y, 0});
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
    if (!cornerCamera) return;
    cornerCamera->SetEnabled(false);
    // It covers the view, which stays on: others ask it where fingers are.
    if (_defaultCamera) cornerCamera->depth = _defaultCamera->depth + 1;
}

void CameraCornerDrag::OnUpdate() {
    if (isInAnimation || !_roomManager || !_inputManager || !_defaultCamera || !leftTriggerPosition ||
        !rightTriggerPosition || !cornerTransform || !cornerCamera)
        return;
    const float x = _defaultCamera->GetTransform().GetPosition().x, half = GetView().GetCameraSize() / 2;
    if (half > halfBackgroundXScale) return;  // both walls are in view, wherever it is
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

float CameraCornerDrag::GetMiddle(Side side) const {
    const float corner = leftTriggerPosition->GetTransform().GetParent()->GetPosition().x;
    return corner + (side == Side::Left ? -halfBackgroundXScale : halfBackgroundXScale);
}

void CameraCornerDrag::Turn(Side from) {
    isInAnimation = true;
    _from = from;
    GetView().StopTweenCamera();  // something else may have brought it here
    // What was only touched stays where it is, and so does what one finger has put somewhere while another rests on it.
    for (IInput* input : _inputManager->GetInputs())
        if (auto* thing = dynamic_cast<Draggable*>(input); thing && thing->IsInHand() && thing->WasDragged())
            holdingDraggables.emplace_back(*thing, *_defaultCamera, false);
    for (IRemoteControl* remote : World::Get().scenes.FindAll<IRemoteControl>()) {
        Draggable* toy = remote->GetDrivenToy();
        if (!toy) continue;
        holdingDraggables.emplace_back(*toy, *_defaultCamera, true);
        holdingDraggables.emplace_back(dynamic_cast<Component&>(*remote).GetTransform(), *_defaultCamera);
    }
    _inputManager->ToggleInputs(false, true);

    cornerTransform->SetLocalEulerAngles({0, GetAngle(from), 0});
    GetView().TweenCamera(GetMiddle(from), Events::Send, duration).SetEase(Ease::Linear);
    CallLater(&CameraCornerDrag::HandleAnimationComplete, duration);
}

void CameraCornerDrag::HandleAnimationComplete() {
    PhotographWalls();
    cornerCamera->SetEnabled(true);
    GetView().StopTweenCamera();
    const Side to = _from == Side::Left ? Side::Right : Side::Left;
    GetView().MoveCamera(GetMiddle(to), Events::Send);
    TweenLocalRotation(*cornerTransform, {0, GetAngle(to), 0}, rotationDuration).SetEase(Ease::Linear);
    CallLater(&CameraCornerDrag::HandleCornerAnimationComplete, rotationDuration);
}

void CameraCornerDrag::HandleCornerAnimationComplete() {
    cornerCamera->SetEnabled(false);
    GetView()
        .TweenCamera(GetPlaceBehind(_from == Side::Left ? Side::Right : Side::Left), Events::Send, duration)
        .SetEase(Ease::Linear)
        .OnComplete(this, &CameraCornerDrag::EnableInput);
}

// The walls -----------------------------------------------------------------------------------------------------------

void CameraCornerDrag::PhotographWalls() {
    if (!leftWall || !rightWall) return;
    // What the child holds turns with the finger, not with the wall.
    constexpr float kOutOfSight = 1000;
    for (const HoldingDraggable& held : holdingDraggables)
        if (held.place) held.place->SetY(kOutOfSight);
    Photograph(*leftWall, Side::Left);
    Photograph(*rightWall, Side::Right);
    for (const HoldingDraggable& held : holdingDraggables) held.SnapToPosition(*_defaultCamera);
}

void CameraCornerDrag::Photograph(SpriteRenderer& wall, Side side) const {
    Transform& camera = cornerCamera->GetTransform();
    const Vector3 place = camera.GetPosition(), view = _defaultCamera->GetTransform().GetPosition();
    camera.SetPosition({GetMiddle(side), view.y, view.z});
    // It stays on the graphics chip: reading it back would stop the picture for a moment.
    constexpr float kPixels = ModuleCameraCapture::DEFAULT_PIXELS_PER_UNIT;
    RenderTarget* photograph = RenderTarget::Create({static_cast<int>(2 * halfBackgroundXScale * kPixels),
                                                     static_cast<int>(2 * _defaultCamera->orthographicSize * kPixels)},
                                                    "wall");
    if (photograph) {
        cornerCamera->target = photograph;
        cornerCamera->Render();
        cornerCamera->target = nullptr;
        wall.SetSprite(Sprite::Create(photograph, {0.5f, 0.5f}, kPixels));
    }
    camera.SetPosition(place);
}

void CameraCornerDrag::ForgetPhotographs() {
    for (const Ref<SpriteRenderer>& wall : {leftWall, rightWall}) {
        Sprite* picture = wall ? wall->GetSprite().Get() : nullptr;
        if (!picture) continue;
        wall->SetSprite(nullptr);
        DestroyNow(picture->GetTexture());
        DestroyNow(picture);
    }
}

void CameraCornerDrag::OnLateUpdate() {
    if (!isInAnimation) return;
    const Camera& shown = cornerCamera->IsEnabled() ? *cornerCamera : *_defaultCamera;
    for (const HoldingDraggable& held : holdingDraggables) held.SnapToPosition(shown);
}

void CameraCornerDrag::EnableInput() {
    ForgetPhotographs();
    _inputManager->ToggleInputs(true, false);
    isInAnimation = false;
    for (const HoldingDraggable& held : std::exchange(holdingDraggables, {})) held.ReleaseDraggable();
}

void CameraCornerDrag::ComeToRest() {
    if (!isInAnimation) return;
    CancelCalls();
    GetView().StopTweenCamera();
    KillTweens(*cornerTransform);
    cornerCamera->SetEnabled(false);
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
