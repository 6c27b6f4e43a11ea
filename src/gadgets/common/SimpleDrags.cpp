#include "gadgets/common/SimpleDrags.h"

#include "engine/core/Time.h"
#include "engine/math/Numbers.h"
#include "engine/tween/TransformTweens.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/managers/ManagerRunner.h"
#include "framework/sound/SoundManager.h"

namespace Framework::Custom {

// ObjectDrag ----------------------------------------------------------------------------------------------------------

constexpr float kCameraStep = 0.16f;  // in a thirtieth of a second

void ObjectDrag::OnStart() {
    _roomManager = FindManager<RoomManager>();
    if (movingSound)
        if (auto* sounds = FindManager<SoundManager>()) {
            _sound = sounds->Allocate(movingSound.Get(), true, true, &GetTransform());
            if (_sound) _sound->SetLoop(true);
        }
    if (!click) return;
    click->onPointerDown.Add(this, &ObjectDrag::HandleDown);
    click->onPointerHold.Add(this, &ObjectDrag::HandleHold);
    click->onPointerUp.Add(this, &ObjectDrag::HandleUp);
}

void ObjectDrag::OnDestroy() {
    if (_sound) Destroy(&_sound->GetGameObject());
}

void ObjectDrag::HandleDown(DownInputData) { _halfWidth = GetPhysicsBounds(*this).extents.x; }
void ObjectDrag::HandleUp(UpInputData) { ToggleSound(false); }

void ObjectDrag::ToggleSound(bool isOn) {
    if (!_sound || _sound->IsPlaying() == isOn) return;
    if (isOn)
        _sound->Play();
    else
        _sound->Stop();
}

Vector2 ObjectDrag::Clamp(Vector2 finger) const {
    const Vector2 place = click->GetTransform().GetPosition();
    if (ClampSetup == ClmapTypes::NoClamp) return finger;
    if (ClampSetup == ClmapTypes::Circle) {
        const Vector2 middle = Anchor ? Vector2(Anchor->GetPosition()) : place;
        const Vector2 way = finger - middle;
        const float length = way.Length();
        return length > RotationClampDistance ? middle + way * (RotationClampDistance / length) : finger;
    }
    const auto limit = [&](float Vector2::*axis) {
        float value = finger.*axis;
        if (maxPoint) value = std::min(value, Vector2(maxPoint->GetPosition()).*axis);
        if (minPoint) value = std::max(value, Vector2(minPoint->GetPosition()).*axis);
        return value;
    };
    return {moveX ? limit(&Vector2::x) : place.x, moveY ? limit(&Vector2::y) : place.y};
}

void ObjectDrag::ResetIfOutOfBound(bool) {
    if (click) MoveTo(Clamp(click->GetTransform().GetPosition()));
}

void ObjectDrag::MoveTo(Vector2 place) {
    click->GetTransform().SetX(place.x);
    click->GetTransform().SetY(place.y);
}

void ObjectDrag::HandleHold(HoldInputData data) {
    const Vector2 finger = data.worldPosition;
    const float ownX = GetTransform().GetPosition().x;
    if (shouldFlip && finger.x != ownX) GetTransform().SetLocalScale({finger.x < ownX ? 1.f : -1.f, 1, 1});

    const Vector2 way = finger - Vector2(click->GetTransform().GetPosition());
    const float moved = std::max(moveX ? std::abs(way.x) : 0, moveY ? std::abs(way.y) : 0);
    const float smallest = moveX && moveY ? 0 : 0.07f;  // one axis alone trembles
    if (moveX || moveY) {
        if (moved == 0)
            ToggleSound(false);
        else if (moved > smallest)
            ToggleSound(true);
    }
    MoveTo(Clamp(finger));
    MoveCamera();
}

void ObjectDrag::MoveCamera() {
    const Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    if (!room) return;
    const Rect view = CalculateMainCameraBounds();
    const float x = GetTransform().GetPosition().x, step = kCameraStep * Time::Delta() * 30;
    const float way = x + _halfWidth >= view.x + view.width ? step : x - _halfWidth <= view.x ? -step : 0;
    if (way != 0)
        _roomManager->GetGameCameraController().MoveCamera(view.Center().x + way, MainCameraController::Events::Send);
}

// Vyx5SimpleDraggable -------------------------------------------------------------------------------------------------

void Vyx5SimpleDraggable::OnStart() {
    if (!clickable) return;
    clickable->onPointerHold.Add(this, &Vyx5SimpleDraggable::HandleHold);
    clickable->onPointerUp.Add(this, &Vyx5SimpleDraggable::HandleUp);
}

void Vyx5SimpleDraggable::HandleHold(HoldInputData data) {
    if (!draggableTransform || !draggableRigidbody) return;
    const Vector2 way = data.worldPosition - Vector2(draggableTransform->GetPosition());
    if (way.Length() > maxDistance)
        Stop();
    else
        draggableRigidbody->SetVelocity(way * dragSpeed);
}

void Vyx5SimpleDraggable::Stop() {
    for (const Ref<Rigidbody2D>& body : {draggableRigidbody, colliderRigidbody})
        if (body) body->SetVelocity({});
}

// Magnets -------------------------------------------------------------------------------------------------------------

void Magnets::OnStart() {
    if (auto* clickable = GetComponent<Clickable>()) clickable->onPointerHold.Add(this, &Magnets::HandleHold);
}

void Magnets::HandleHold(HoldInputData data) {
    if (!min || !max) return;
    const Vector2 finger = data.worldPosition;
    const Vector3 low = min->GetPosition(), high = max->GetPosition();
    const auto limit = [](float value, float a, float b) { return std::max(a, std::min(value, b)); };
    GetTransform().SetPosition(
        {limit(finger.x, low.x, high.x), limit(finger.y, low.y, high.y), GetTransform().GetPosition().z});
}

// LookClickRotation ---------------------------------------------------------------------------------------------------

void LookClickRotation::OnStart() {
    if (!target) target = &GetTransform();
    _initialRotation = constantStartAngle ? Vector3(0, 0, startAngle) : target->GetEulerAngles();
    ResetRotation();
    SetClickablesEnabled(true);
    for (const Ref<Clickable>& clickable : clickables)
        if (clickable) clickable->onPointerTap.Add(this, &LookClickRotation::HandleTap);
}

void LookClickRotation::ResetRotation() {
    if (target) TweenRotation(*target, _initialRotation, rotationTime);
}

void LookClickRotation::SetClickablesEnabled(bool enabled) {
    for (const Ref<Clickable>& clickable : clickables)
        if (clickable) clickable->SetEnabled(enabled);
}

void LookClickRotation::HandleTap(UpInputData data) {
    const auto* tapped = dynamic_cast<Component*>(data.target);
    if (!tapped || !target) return;
    if (deactivateClickables) SetClickablesEnabled(false);
    onRotationStart.Invoke();
    const Vector2 way = tapped->GetTransform().GetPosition() - target->GetPosition();
    TweenRotation(*target, {0, 0, WrapAngle(DirectionAngle(way) - 90)}, rotationTime);
    CancelCalls(&LookClickRotation::CallStopRotationEvent);
    CallLater(&LookClickRotation::CallStopRotationEvent, rotationTime);
}

void LookClickRotation::CallStopRotationEvent() {
    SetClickablesEnabled(true);
    onRotationStop.Invoke();
}

}  // namespace Framework::Custom
