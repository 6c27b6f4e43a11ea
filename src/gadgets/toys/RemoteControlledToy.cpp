/*
 * Switches a toy between being carried and being driven. A tap opens the remote, which calls Lift;
 * its buttons then call StartMoving and StopMoving, OnUpdate moves the toy a step each frame
 * within the room's limits, and closing the remote calls Drop. Drop gives back the physics and the
 * dragging that Lift took away, so the two have to come in pairs.
 */
#include "gadgets/toys/RemoteControlledToy.h"

#include "framework/core/Debug.h"
#include "framework/extensions/ComponentExtensions.h"
#include "gadgets/toys/RemoteControl.h"
#include "touch/Draggable.h"
#include "touch/sockets/DraggableSocketHandler.h"

namespace Framework::Custom {

using Events = MainCameraController::Events;

constexpr int kAboveAll = 32000;

void RemoteControlledToy::OnStart() {
    _draggable = GetComponent<Draggable>();
    _remoteControl = GetComponentInChildren<RemoteControl>(Include::Inactive);
    if (!_draggable || !_remoteControl)
        return Debug::LogWarning(GetType().fullName + " has no accessible remote. It will act as a simple draggable.",
                                 this);
    _roomManager = FindManager<RoomManager>();
    // Taps are heard only when both parts were found, so OnPointerTap and Lift use them without a
    // check.
    _draggable->onPointerTap.Add(this, &RemoteControlledToy::OnPointerTap);
    _remoteControl->Initialize(*this);
    _engine = ReserveSoundAt(*this, audioClip, loopAudio);
}

/// The open remote control is no part of it.
void RemoteControlledToy::OnDestroy() {
    // While open it hangs below the camera, so it would outlive the toy.
    if (_remoteControl && _remoteControl->IsOpen()) Destroy(&_remoteControl->GetGameObject());
}

void RemoteControlledToy::ComeToRest() {
    if (_remoteControl) _remoteControl->Toggle(false);
}

void RemoteControlledToy::OnPointerTap(UpInputData) {
    if (IsEnabled()) _remoteControl->Toggle(true);
}

void RemoteControlledToy::Lift() {
    // Whatever else could move the toy ends first: its socket, a fall, a running transform. Only
    // then are parent, angle and scale set.
    if (auto* handler = GetComponent<DraggableSocketHandler>()) handler->DiscardFromCurrentSocket(false);
    _draggable->EndFall();
    _draggable->CancelReceivingTransforms();
    GetTransform().SetParent(nullptr);
    GetTransform().SetLocalAngle(0);
    GetTransform().SetLocalScale(Vector3::one);
    if (_draggable->sortingGroup) _draggable->sortingGroup->SetSortingOrder(kAboveAll);
    if (_draggable->draggableRigidbody2D) _draggable->draggableRigidbody2D->SetSimulated(false);
    _draggable->SetEnabled(false);
    const Vector3 place = GetTransform().GetPosition();
    if (_roomManager && !_roomManager->IsSlideDisabled())
        _roomManager->GetGameCameraController().MoveCamera(place.x, place.y, Events::Send);
}

void RemoteControlledToy::Drop() {
    // Comes first, so that lean and sound are gone before the toy falls.
    StopMoving();
    if (_draggable->draggableRigidbody2D) _draggable->draggableRigidbody2D->SetSimulated(true);
    _draggable->SetEnabled(true);
    _draggable->BeginFall();
}

// Driving -------------------------------------------------------------------------------------------------------------

void RemoteControlledToy::StartMoving(Directions direction) {
    if (!IsEnabled() || !_remoteControl->IsOpen()) return;
    _currentDirection = direction;
    _isMoving = true;
    if (_engine && !_engine->IsPlaying()) _engine->Play();
}

void RemoteControlledToy::StopMoving() {
    // Letting go of a button while nothing moves leaves the angle alone.
    if (!std::exchange(_isMoving, false)) return;
    GetTransform().SetLocalAngle(0);
    if (_engine) _engine->Stop();
}

void RemoteControlledToy::Face(bool left) {
    GetTransform().SetLocalAngle(left ? zRotationOnMove : -zRotationOnMove);
    // The first child is mirrored to look right. Driving up or down does not come here, so lean
    // and mirroring stay as they were.
    if (Transform* look = GetTransform().GetChild(0)) look->SetLocalScale({left ? 1.f : -1.f, 1, 1});
}

Rect RemoteControlledToy::GetArea(const Room& room) const {
    Rect area(room.LeftLimit, 0, room.RightLimit - room.LeftLimit, maxY);
    // Where nothing pans, it must not drive out of sight.
    if (room.disableSlide) area = Extensions::CalculateMainCameraBounds();
    // Room limits of 0 and 20 with the default offset and maxY give x from 1 to 19 and y from 1 to
    // 6.5.
    return {area.x + roomLimitOffset, area.y + roomLimitOffset, area.width - 2 * roomLimitOffset,
            area.height - 2 * roomLimitOffset};
}

void RemoteControlledToy::OnUpdate() {
    if (!_isMoving) return;
    // The default 0.25 gives 0.25 * 0.25 * 30 = 1.875 units a second. From 1 upwards the second
    // factor stays 1, so 2 gives 60; a negative speed gives no movement.
    const float step = speed * std::clamp(speed, 0.f, 1.f) * 30 * Time::Delta();
    Vector2 next = GetTransform().GetPosition();
    if (_currentDirection == Directions::Left || _currentDirection == Directions::Right) {
        const bool isLeft = _currentDirection == Directions::Left;
        Face(isLeft);
        next.x += isLeft ? -step : step;
    } else {
        next.y += _currentDirection == Directions::Up ? step : -step;
    }
    const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    if (!room) return;
    const Rect area = GetArea(*room);
    const Vector2 low = area.Min(), high = area.Max();
    // It may come from beyond an end, and must find the way back.
    const bool isAllowed[] = {low.x < next.x, next.x < high.x, next.y < high.y, low.y < next.y};
    // The array has the order of Directions. Only the end ahead is tested: at x = 25 with a high
    // end of 19, left is allowed and right is not.
    if (!isAllowed[static_cast<int>(_currentDirection)]) return;
    GetTransform().SetPosition(next);
    if (!_roomManager->IsSlideDisabled()) _roomManager->GetGameCameraController().MoveCamera(next.x, Events::Send);
}

}  // namespace Framework::Custom
