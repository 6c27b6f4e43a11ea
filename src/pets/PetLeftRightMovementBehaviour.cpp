#include "pets/PetLeftRightMovementBehaviour.h"

#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "framework/extensions/ComponentExtensions.h"
#include "touch/Draggable.h"
#include "touch/RoomsOfDraggables.h"

namespace Framework::Custom {

PetLeftRightMovementBehaviour::PetLeftRightMovementBehaviour(PetBase& pet, float speed)
    : PetBehaviour(pet),
      _transform(pet.GetTransform()),
      _goingLeft(IsBodyMirrored()),
      _speed(speed),
      _previousFlipPosition(_transform.GetPosition()) {}

bool PetLeftRightMovementBehaviour::IsBodyMirrored() const {
    const Transform* body = _transform.GetChild(0);
    return body && body->GetLocalScale().x < 0;
}

void PetLeftRightMovementBehaviour::Move() {
    if (_hasMoved)
        Flip(!_lastDirectionWasLeft);
    else
        _goingLeft = IsBodyMirrored();
    _isMoving = true;
    _hasMoved = _shouldMove = true;
    _lastDirectionWasLeft = _goingLeft;
    StartRoutine(_walk, Walk());
    OnMoveStarted();
}

void PetLeftRightMovementBehaviour::Move(PlacementCollider* surface) {
    _currentPlacement = surface;
    _currentCollision.reset();
    Move();
}

void PetLeftRightMovementBehaviour::Move(const Collision2D& ground) {
    _currentCollision = ground;
    _currentPlacement = nullptr;
    Move();
}

Routine PetLeftRightMovementBehaviour::Walk() {
    while (_shouldMove) {
        _shouldMove = HasGround();
        const float step = _speed * Time::Delta() * 30;
        _transform.SetPosition(_transform.GetPosition() + _transform.GetRight() * (_goingLeft ? -step : step));
        co_await NextFrame{};
    }
    // Wherever that was, fingers must reach it there.
    if (auto* thing = pet.GetComponent<Draggable>()) thing->EndUpInRoom();
    pet.StopMovement();  // and this routine with it
}

/// On a roof above the room the view stays where it is, and nobody could follow.
static bool LeavesView(const PetBase& pet, bool isGoingLeft) {
    auto* thing = pet.GetComponent<Draggable>();
    const auto* rooms = thing ? thing->GetRoomManager() : nullptr;
    if (!rooms || !thing->draggableCollider || !Camera::GetMain()) return false;
    const Rect room = rooms->GetRoomArea(), view = CalculateMainCameraBounds();
    const Bounds body = thing->draggableCollider->GetBounds();
    if (room.width <= 0 || body.Min().y <= room.Max().y) return false;
    return isGoingLeft ? body.Min().x < view.x : body.Max().x > view.Max().x;
}

bool PetLeftRightMovementBehaviour::HasGround() {
    const Vector2 ahead =
        pet.GetCollisionDetector() ? pet.GetCollisionDetector()->GetPosition() : _transform.GetPosition();
    if (LeavesView(pet, _goingLeft)) return false;
    if (_currentCollision) {
        if (!_currentCollision->collider) return false;
        Bounds ground = _currentCollision->collider->GetBounds();
        // The edge of a floor goes on behind the walls of the room. Where things can be set down, it doesn't.
        std::vector<Collider2D*> areas;
        _currentCollision->collider->GetGameObject().GetComponents(areas);
        for (const Collider2D* area : areas)
            if (area->IsTrigger()) ground = area->GetBounds();
        return _goingLeft ? ahead.x >= ground.Min().x : ahead.x <= ground.Max().x;
    }
    if (!_currentPlacement) return _currentPlacement.IsEmpty();  // nobody has said where it ends
    std::vector<Collider2D*> areas;
    _currentPlacement->GetGameObject().GetComponents(areas);
    // Things are set down on trigger areas. The edge that they fall onto contains no point.
    return std::ranges::any_of(areas, [=](auto* area) { return area->IsTrigger() && area->ContainsPoint(ahead); });
}

void PetLeftRightMovementBehaviour::Stop() {
    _isMoving = _shouldMove = false;
    StopRoutine(_walk);
    OnMoveStopped();
    pet.StopMovementAnimation();
}

void PetLeftRightMovementBehaviour::Flip(bool left) {
    if (Transform* body = _transform.GetChild(0)) body->SetLocalScale({left ? -1.f : 1.f, 1, 1});
    _goingLeft = left;
    _previousFlipPosition = _transform.GetPosition();
}

void PetLeftRightMovementBehaviour::CheckPositionAndFlip() {
    const float way = _transform.GetPosition().x - _previousFlipPosition.x;
    if (std::abs(way) >= MOVE_TOLERANCE) Flip(way < 0);
}

}  // namespace Framework::Custom
