#include "gadgets/common/DraggableSlideOnCollider.h"

#include "engine/core/Time.h"
#include "engine/physics/AreaEffector2D.h"
#include "touch/Draggable.h"
#include "touch/PlacementCollider.h"

namespace Framework::Custom {

constexpr float kWheelDegreesPerUnit = 100;
constexpr float kSmallestTurn = 0.1f;  // of the way that it is carried

void DraggableSlideOnCollider::OnStart() {
    isSliding = false;
    _draggable = GetComponent<Draggable>();
    _audioController = ReserveSoundAt(*this, slidingSound, true);
    _spritesTransform = GetTransform().GetChild(0);
    _previousPosition = GetTransform().GetPosition();
    if (!_draggable) return;
    _draggable->onPointerDrag.Add(this, &DraggableSlideOnCollider::HandleDrag);
    _draggable->onPointerDown.Add(this, &DraggableSlideOnCollider::HandleDown);
    _draggable->OnPlacedOnGround.Add(this, &DraggableSlideOnCollider::HandlePlaced);
    _draggable->OnFellDown.Add(this, &DraggableSlideOnCollider::HandleFell);
    CallLater(&DraggableSlideOnCollider::ComeOut, 1);  // the room may have been left right after it had stopped
}

void DraggableSlideOnCollider::OnDestroy() {
    if (_audioController) Destroy(&_audioController->GetGameObject());
}

// The way it looks ----------------------------------------------------------------------------------------------------

void DraggableSlideOnCollider::FlipX() {
    const Vector2 place = GetTransform().GetPosition();
    if ((place - _previousPosition).Length() < kSmallestTurn) return;
    if (place.x < _previousPosition.x) {
        ResetScale();
    } else {
        if (_spritesTransform) _spritesTransform->SetLocalScale({-1, mainScale.y, mainScale.z});
        goingLeft = false;
    }
    _previousPosition = place;
}

void DraggableSlideOnCollider::ResetScale() {
    goingLeft = true;
    if (_spritesTransform) _spritesTransform->SetLocalScale(mainScale);
}

// Rolling -------------------------------------------------------------------------------------------------------------

void DraggableSlideOnCollider::HandleDown() {
    _isUnderEffector = false;
    StopSlide();
    ResetScale();
}

void DraggableSlideOnCollider::HandleDrag() {
    StopSlide();  // it may have landed below the finger
    FlipX();
}

void DraggableSlideOnCollider::HandlePlaced(PlacementCollider* placement) {
    if (!placement || placement->GetGameObject().GetLayer() == Layers::NonFloor) return;
    _surface = placement->GetEventCollider();
    StartSlide();
}

void DraggableSlideOnCollider::HandleFell(const Collision2D& collision, DraggableBase*) {
    if (!collision.collider || collision.collider->GetGameObject().GetLayer() == Layers::NonFloor) return;
    // Edges go on beyond the room, and the area around them does not.
    auto* placement = collision.collider->GetComponent<PlacementCollider>();
    _surface = placement && placement->GetEventCollider() ? placement->GetEventCollider() : collision.collider.Get();
    StartSlide();
}

void DraggableSlideOnCollider::StartSlide() {
    if (isSliding || _isUnderEffector) return;
    isSliding = true;
    SlideStarted.Invoke();
    OnSlideStarted();
    StopRoutine(_slide);
    _slide = StartRoutine(Slide());
}

Vector2 DraggableSlideOnCollider::GetEnds() const {
    const Bounds surface = _surface->GetBounds();
    Vector2 ends(surface.Min().x, surface.Max().x);
    // A street may go on beyond what is open of it. On the very edge it would count as lost, come down from above, and
    // roll there again for ever.
    const RoomsOfDraggables* rooms = _draggable ? _draggable->GetRoomManager() : nullptr;
    const Rect room = rooms ? rooms->GetRoomArea() : Rect();
    if (room.width <= 0) return ends;
    const float half = _draggable->draggableCollider ? _draggable->draggableCollider->GetBounds().extents.x : 0;
    return {std::max(ends.x, room.x + half), std::min(ends.y, room.Max().x - half)};
}

bool DraggableSlideOnCollider::IsOnSurface() const {
    if (!_surface) return false;
    const float x = (detection ? *detection : GetTransform()).GetPosition().x;
    return goingLeft ? x > GetEnds().x : x < GetEnds().y;
}

Routine DraggableSlideOnCollider::Slide() {
    ToggleSound(true);
    for (bool isOnSurface = true; isOnSurface;) {
        isOnSurface = IsOnSurface();
        if (!isOnSurface) ToggleSound(false);
        const float way = speed * Time::Delta() * 30;
        Transform& transform = GetTransform();
        Vector3 place = transform.GetPosition() + transform.GetRight() * (goingLeft ? -way : way);
        if (_surface) place.x = std::max(GetEnds().x, std::min(place.x, GetEnds().y));
        transform.SetPosition(place);
        for (const Ref<Transform>& wheel : Live(wheels))
            wheel->SetLocalAngle(wheel->GetLocalEulerAngles().z + way * kWheelDegreesPerUnit);
        co_await NextFrame{};
    }
    StopSlide();
}

void DraggableSlideOnCollider::StopSlide() {
    if (!isSliding) return;
    isSliding = false;
    StopRoutine(_slide);
    ToggleSound(false);
    SlideStopped.Invoke();
    OnSlideStopped();
    CallLater(&DraggableSlideOnCollider::ComeOut, 0.3f);
}

void DraggableSlideOnCollider::ComeOut() {
    // What a finger carries, what falls and what stands on a board has not rolled there.
    const Transform* floor = GetTransform().GetParent();
    if (!_draggable || isSliding || _draggable->IsInHand() || !floor) return;
    if (floor->GetGameObject().GetLayer() != Layers::Floor) return;
    // Where nothing pans, as on a roof, nobody could go after it.
    if (const auto* rooms = _draggable->GetRoomManager(); rooms && rooms->IsSlideDisabled())
        _draggable->BringIntoView();
    _draggable->EndUpInRoom();
}

void DraggableSlideOnCollider::ToggleSound(bool turnOn) {
    if (!_audioController || turnOn == _audioController->IsPlaying()) return;
    if (turnOn)
        _audioController->Play();
    else
        _audioController->Stop();
}

// Wind and currents ---------------------------------------------------------------------------------------------------

void DraggableSlideOnCollider::OnTriggerEnter(Collider2D& other) {
    if (!other.GetComponent<AreaEffector2D>()) return;
    _isUnderEffector = true;
    StopSlide();
}

void DraggableSlideOnCollider::OnTriggerExit(Collider2D& other) {
    if (other.GetComponent<AreaEffector2D>()) _isUnderEffector = false;
}

}  // namespace Framework::Custom
