#include "gadgets/water/FishMovement.h"

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/math/Numbers.h"

namespace Framework::Custom {

namespace {
constexpr float kSecondsBetweenScares = 2;
constexpr float kNearEnough = 0.01f;

float Draw(Vector2 interval) { return World::Get().random.Between(interval.x, interval.y); }
}  // namespace

void FishMovement::OnStart() {
    _lastTime = Time::Now() - kSecondsBetweenScares;
    _lastPosition = GetTransform().GetPosition();
    _spriteRenderer = GetComponentInChildren<SpriteRenderer>(Include::Inactive);
    if (!_zoneCollider && GetTransform().GetParent())
        _zoneCollider = GetTransform().GetParent()->GetComponentInParent<Collider2D>(Include::Inactive);
    if (scareClickable) {
        _touchArea = scareClickable->GetComponent<PolygonCollider2D>();
        // The room may have been left while it fled.
        if (_touchArea) _touchArea->SetEnabled(true);
        scareClickable->onPointerTap.Add(this, &FishMovement::ScareClickable_onPointerTap);
    }
    if (moveOnStart) StartMove();
}

// Its water -----------------------------------------------------------------------------------------------------------

void FishMovement::AddToCollider2D(Collider2D* collider) {
    if (!collider) return;
    _zoneCollider = collider;
    GetTransform().SetParent(&collider->GetTransform());
}

void FishMovement::AddToCollider2D(Collider2D* collider, float x, float y) {
    if (!collider) return;
    AddToCollider2D(collider);
    GetTransform().SetLocalPosition({x, y});
}

bool FishMovement::IsTouchingZone() const {
    if (!HasReferences()) return false;
    if (!checkBounds)
        return std::any_of(myColliders.begin(), myColliders.end(),
                           [&](const auto& own) { return own && own->IsTouching(*_zoneCollider); });
    if (!_spriteRenderer || !_spriteRenderer->GetSprite()) return IsZoneOverlapingMyCenter();
    const Vector2 middle = GetTransform().GetPosition(), half = _spriteRenderer->GetSprite()->GetSize() / 2;
    const Vector2 edges[] = {{half.x, 0}, {-half.x, 0}, {0, half.y}, {0, -half.y}};
    return std::all_of(std::begin(edges), std::end(edges),
                       [&](Vector2 edge) { return _zoneCollider->ContainsPoint(middle + edge); });
}

// Swimming ------------------------------------------------------------------------------------------------------------

void FishMovement::StartMove() { StartRoutine(Movement()); }

void FishMovement::StopMove() {
    _isMoving = false;
    StopAllRoutines();
}

void FishMovement::MoveTo(Vector3 position, float delay) {
    StopMove();
    StartRoutine(MovementTo(position, delay));
}

void FishMovement::TurnTo(Vector2 place) {
    GetTransform().SetAngle(DirectionAngle(place - Vector2(GetTransform().GetPosition())) - 90);
    Flip();
}

void FishMovement::Flip() {
    if (!_spriteRenderer) return;
    const float angle = GetTransform().GetEulerAngles().z;
    const bool isFlipped = angle >= flipRotationIntervall.x && angle <= flipRotationIntervall.y;
    if (flipX) _spriteRenderer->SetFlippedX(isFlipped);
    if (flipY) _spriteRenderer->SetFlippedY(isFlipped);
}

void FishMovement::StepForward(float speed) {
    Transform& place = GetTransform();
    place.SetPosition(place.GetPosition() + place.GetUp() * (Time::Delta() * speed));
}

Routine FishMovement::Movement() {
    if (!HasReferences()) co_return;
    for (_isMoving = true; _isMoving && HasReferences();) {
        const Vector2 start = GetTransform().GetPosition();
        float distance = Draw(moveDistanceInterval);
        const float speed = Draw(speedInterval);
        if (IsTouchingZone()) {
            GetTransform().SetAngle(static_cast<float>(World::Get().random.Integer(0, 359)));
            Flip();
        } else {
            // One that has never been in the water heads for its middle.
            TurnTo(_zoneCollider->ContainsPoint(_lastPosition) ? _lastPosition
                                                               : Vector2(_zoneCollider->GetBounds().center));
            if (useTurnBackDistance) distance = turnBackDistance;
            // Only on the way back: at the edge, one that has just turned round may no longer touch the water.
            while (HasReferences() && !IsTouchingZone()) {
                StepForward(speed);
                co_await NextFrame{};
            }
        }
        while (IsTouchingZone() && Distance(start, Vector2(GetTransform().GetPosition())) < distance) {
            if (IsZoneOverlapingMyCenter()) _lastPosition = GetTransform().GetPosition();
            StepForward(speed);
            co_await NextFrame{};
        }
        co_await Seconds{Draw(stopDurationInterval)};
        if (_touchArea) _touchArea->SetEnabled(true);
    }
}

Routine FishMovement::MovementTo(Vector2 position, float delay) {
    co_await Seconds{delay};
    _isMoving = true;
    const float speed = Draw(speedInterval);
    TurnTo(position);
    // The last step may lead beyond the place.
    while (IsTouchingZone() && Distance(position, Vector2(GetTransform().GetPosition())) >
                                   std::max(kNearEnough, Time::Delta() * speed / 2)) {
        StepForward(speed);
        co_await NextFrame{};
    }
    StartMove();
}

// Fleeing -------------------------------------------------------------------------------------------------------------

void FishMovement::ScareClickable_onPointerTap(UpInputData data) {
    if (!_isMoving || Time::Now() <= _lastTime + kSecondsBetweenScares) return;
    if (_touchArea) _touchArea->SetEnabled(false);
    StopAllRoutines();
    StartRoutine(Scare(data.worldPosition));
}

Routine FishMovement::Scare(Vector2 from) {
    TurnTo(Vector2(GetTransform().GetPosition()) * 2 - from);
    const float endTime = Time::Now() + Draw(scareDurationInterval), speed = Draw(scareSpeedInterval);
    while (IsTouchingZone() && Time::Now() < endTime) {
        StepForward(speed);
        co_await NextFrame{};
    }
    _lastTime = Time::Now();
    StartMove();
}

}  // namespace Framework::Custom
