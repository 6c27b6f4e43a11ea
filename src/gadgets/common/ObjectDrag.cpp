#include "gadgets/common/ObjectDrag.h"

#include "engine/core/Time.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/sound/SoundManager.h"
#include "rooms/MainCameraController.h"
#include "rooms/Room.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

constexpr float kCameraStep = 0.16f;  // in a thirtieth of a second

void ObjectDrag::OnStart() {
    _roomManager = FindManager<RoomManager>();
    _sound = ReserveSoundAt(*this, movingSound, true);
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

}  // namespace Framework::Custom
